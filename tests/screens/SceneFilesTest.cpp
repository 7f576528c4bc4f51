#include <gtest/gtest.h>

#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"

namespace Engine {
namespace {

TEST(SceneFiles, AreWithoutFaults) {
    for (const auto& name : Resources::Instance().Names(ResourceKind::Scene))
        for (const auto& fault : SceneFile::Check(name)) ADD_FAILURE() << fault;
}

}  // namespace
}  // namespace Engine
