/*
 * Sends every line to WriteLog() with its level, either directly or through a filter that lets it
 * pass in development builds only. Exceptions are turned into text by Describe() first, so both
 * ways handle them like messages.
 */
#include "core/Log.h"

#include "base/Log.h"

namespace Tavrinomek::Core {
namespace {

// A template, so that it takes both messages and whatever Describe() returns. The argument is made
// before the check: an exception is described even when nothing gets written.
template <class Text>
void WriteForDevelopers(LogLevel level, const Text& text) {
    if (Log::IsLoggerActive()) WriteLog(level, text);
}

}  // namespace

bool Log::IsLoggerActive() { return IsDevelopmentBuild(); }

void Log::Info(std::string_view message) { WriteForDevelopers(LogLevel::Info, message); }
void Log::Message(std::string_view message) { WriteForDevelopers(LogLevel::Info, message); }
void Log::Warning(std::string_view message) { WriteForDevelopers(LogLevel::Warning, message); }
void Log::Warning(const std::exception& exception) { WriteForDevelopers(LogLevel::Warning, Describe(exception)); }
void Log::Warning(const std::exception_ptr& exception) { WriteForDevelopers(LogLevel::Warning, Describe(exception)); }
void Log::Error(std::string_view message) { WriteForDevelopers(LogLevel::Error, message); }

// From here on the filter is bypassed. A new overload belongs on this side if its lines must also
// appear outside development builds.
void Log::Error(const std::exception& exception) { WriteLog(LogLevel::Error, Describe(exception)); }
void Log::Error(const std::exception_ptr& exception) { WriteLog(LogLevel::Error, Describe(exception)); }
void Log::PublicInfo(std::string_view message) { WriteLog(LogLevel::Info, message); }
void Log::PublicWarning(std::string_view message) { WriteLog(LogLevel::Warning, message); }
void Log::PublicWarning(const std::exception& exception) { WriteLog(LogLevel::Warning, Describe(exception)); }
void Log::PublicWarning(const std::exception_ptr& exception) { WriteLog(LogLevel::Warning, Describe(exception)); }

}  // namespace Tavrinomek::Core
