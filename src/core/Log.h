// The log as the game writes it. Most lines are for developers and written only in their builds; the Public ones and
// every exception given to Error are written always. Texts are taken literally, braces included.
#pragma once

#include <exception>
#include <string_view>

namespace Tavrinomek::Core {

class Log {
public:
    static bool IsLoggerActive();

    static void Info(std::string_view message);
    static void Message(std::string_view message);
    static void Warning(std::string_view message);
    static void Warning(const std::exception& exception);
    static void Warning(const std::exception_ptr& exception);
    static void Error(std::string_view message);

    static void Error(const std::exception& exception);
    static void Error(const std::exception_ptr& exception);
    static void PublicInfo(std::string_view message);
    static void PublicWarning(std::string_view message);
    static void PublicWarning(const std::exception& exception);
    static void PublicWarning(const std::exception_ptr& exception);
};

}  // namespace Tavrinomek::Core
