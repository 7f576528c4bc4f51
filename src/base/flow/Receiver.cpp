#include "base/flow/Receiver.h"

#include "base/Log.h"
#include "base/TypeName.h"

namespace Engine::Detail {

std::string DescribeOwner(const Destroyable* life, const std::type_info& type) {
    return life ? life->Describe() : TypeName(type);
}

void LogFailureOf(const std::string& receiver) {
    WriteLog(LogLevel::Error, "receiver of " + receiver + ": " + Describe(std::current_exception()));
}

}  // namespace Engine::Detail
