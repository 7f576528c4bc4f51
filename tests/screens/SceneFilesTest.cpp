#include <gtest/gtest.h>

#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"

namespace Engine {
namespace {

TEST(SceneFiles, AreWithoutFaults) {
    for (const auto kind : {ResourceKind::Scene, ResourceKind::Widget})
        for (const auto& name : Resources::Instance().Names(kind))
            for (const auto& fault : SceneFile::Check(kind, name)) ADD_FAILURE() << fault;
}

}  // namespace
}  // namespace Engine
