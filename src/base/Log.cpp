#include "base/Log.h"

#include <cstdio>
#include <mutex>

#include <boost/core/demangle.hpp>

namespace Engine {

namespace {

std::mutex s_lock;
LogCapture* s_capture = nullptr;

#ifdef NDEBUG
bool s_isDevelopment = false;
#else
bool s_isDevelopment = true;
#endif

// A terminal obeys control characters, and some texts come from other players.
std::string WithoutControls(std::string_view text) {
    std::string plain;
    plain.reserve(text.size());
    for (const char letter : text) {
        const auto code = uint8_t(letter);
        const bool isLongOne = plain.ends_with('\xC2') && code >= 0x80 && code < 0xA0;
        const bool isShortOne = (code < ' ' && letter != '\n' && letter != '\t') || code == 0x7F;
        if (isLongOne) plain.pop_back();
        plain += isLongOne || isShortOne ? '?' : letter;
    }
    return plain;
}

}  // namespace

void WriteLog(LogLevel level, std::string_view text) {
    std::string plain = WithoutControls(text);
    const std::lock_guard guard(s_lock);
    if (s_capture) {
        s_capture->_lines.push_back({level, std::move(plain)});
        return;
    }
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%s\n", names[int(level)], plain.c_str());
}

std::string Describe(const std::exception& failure) {
    return boost::core::demangle(typeid(failure).name()) + ": " + failure.what();
}

std::string Describe(const std::exception_ptr& failure) {
    if (!failure) return "no exception";
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& known) {
        return Describe(known);
    } catch (...) {
        return "an exception of unknown type";
    }
}

bool IsDevelopmentBuild() { return s_isDevelopment; }
void SetDevelopmentBuild(bool isDevelopment) { s_isDevelopment = isDevelopment; }

LogCapture::LogCapture() {
    const std::lock_guard guard(s_lock);
    _previous = std::exchange(s_capture, this);
}

LogCapture::~LogCapture() {
    const std::lock_guard guard(s_lock);
    s_capture = _previous;
}

std::vector<LogLine> LogCapture::Lines() const {
    const std::lock_guard guard(s_lock);
    return _lines;
}

bool LogCapture::Contains(std::string_view text) const {
    const auto lines = Lines();
    return std::any_of(lines.begin(), lines.end(),
                       [&](const LogLine& line) { return line.Text.find(text) != std::string::npos; });
}

int LogCapture::Count(LogLevel level) const {
    const auto lines = Lines();
    return int(std::count_if(lines.begin(), lines.end(), [&](const LogLine& line) { return line.Level == level; }));
}

}  // namespace Engine
