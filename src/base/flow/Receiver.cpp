/*
 * Words the log entry for a receiver that threw; LogFailure must run inside a catch block, where
 * the current exception exists.
 */
#include "base/flow/Receiver.h"

#include "base/Log.h"
#include "base/TypeName.h"

namespace Engine {

std::string Detail::DescribeOwner(const Destroyable* life, const std::type_info& type) {
    return life ? life->Describe() : TypeName(type);
}

void AnyReceiver::LogFailure() const {
    WriteLog(LogLevel::Error, "receiver of " + Describe() + ": " + Engine::Describe(std::current_exception()));
}

}  // namespace Engine
