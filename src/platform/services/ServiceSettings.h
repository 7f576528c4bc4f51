// Phones have services of other companies: ads, analytics and the like. Here each one has a stand-in of our own. What
// it does is written in assets/libraries/Services.json, so that every trouble which the real ones make can be tried
// out: one that refuses, fails, is slow, or reports from another thread.
#pragma once

#include <functional>

#include "base/Json.h"
#include "base/Task.h"

namespace Engine {

struct ServiceBehaviour {
    bool Refuses = false;
    bool Fails = false;
    double AnswersAfter = 0;  // so many seconds; in the next frame at the earliest
    bool AnswersFromAnotherThread = false;

    // What every answer begins with and ends with.
    Task<> Work() const;
    void Report(const std::function<void()>& answer) const;
};
BOOST_DESCRIBE_STRUCT(ServiceBehaviour, (), (Refuses, Fails, AnswersAfter, AnswersFromAnotherThread))

// The part of the file that is about this service; empty when there is none.
boost::json::value FindServiceSettings(const std::string& service);

template <class Settings>
Settings ReadServiceSettings(const std::string& service) {
    return FromJson<Settings>(FindServiceSettings(service));
}

}  // namespace Engine
