// Small choices and states that many screens share.
#pragma once

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Common {

// Of a long operation.
enum class OperationState { None = 0, InProgress = 1, Completed = 2 };

// Where data is read from: what is kept on the device, or the cloud first.
enum class LoadingMode { Local = 0, Remote = 1 };

// Settings, which are kept by these names.
enum class OnlineGameMode { None = 0, Online = 1, Offline = 2, OnlineOffline = 3 };
BOOST_DESCRIBE_ENUM(OnlineGameMode, None, Online, Offline, OnlineOffline)
enum class OptionState { None = 0, Enabled = 1, Disabled = 2 };
BOOST_DESCRIBE_ENUM(OptionState, None, Enabled, Disabled)

}  // namespace Tavrinomek::Common
