// The engine's log: where every line of the program ends up. It may be written from any thread. Texts are taken
// literally, braces included.
#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel Level;
    std::string Text;
};

void WriteLog(LogLevel level, std::string_view text);

// What an exception says, with the name of its type.
std::string Describe(const std::exception_ptr& failure);
std::string Describe(const std::exception& failure);

// True in builds made for developers; lines that only they need are written only there.
bool IsDevelopmentBuild();
void SetDevelopmentBuild(bool isDevelopment);

// Keeps the lines written while it lives, in place of printing them. For tests.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<LogLine> Lines() const;
    bool Contains(std::string_view text) const;
    int Count(LogLevel level) const;

private:
    LogCapture* _previous;
    std::vector<LogLine> _lines;

    friend void WriteLog(LogLevel level, std::string_view text);
};

}  // namespace Engine
