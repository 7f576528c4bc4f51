#include "core/TKApplication.h"

#include <typeindex>

#include <boost/core/demangle.hpp>

#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

struct HeldViewModel {
    std::shared_ptr<IViewModel> ViewModel;
    std::vector<const void*> Holders;
};

struct RunningApplication {
    Handle<TKApplicationHandler> Handler;
    std::map<std::type_index, HeldViewModel> ViewModels;
};

RunningApplication& Running() { return Singletons::Get<RunningApplication>(); }

void Warn(const char* problem, const std::type_info& type) {
    Log::PublicWarning(problem + boost::core::demangle(type.name()));
}

}  // namespace

void TKApplicationHandler::OnDestroy() {
    if (App) App->OnDestroy();
}

std::shared_ptr<IApplication> TKApplication::Instance() {
    const auto handler = Handler();
    return handler ? handler->App : nullptr;
}

Handle<TKApplicationHandler> TKApplication::Handler() { return Running().Handler; }

void TKApplication::RequireNone() {
    if (Instance()) throw std::logic_error("Application already initialized!");
}

void TKApplication::Start(std::shared_ptr<IApplication> application) {
    auto& object = Scenes::Instance().CreateRoot("TKApplicationHandler");
    Running().Handler = object.AddComponent<TKApplicationHandler>();
    Running().Handler->App = application;
    application->OnCreate();
}

std::shared_ptr<IViewModel> TKApplication::Hold(const std::type_info& type, const void* instigator,
                                                std::shared_ptr<IViewModel> (*make)()) {
    if (!instigator) {
        Warn("instigator is null: request ", type);
        return nullptr;
    }
    if (!Running().ViewModels.contains(type)) {
        const auto viewModel = make();
        viewModel->OnCreate(Instance().get());
        Running().ViewModels[type] = {viewModel, {}};
    }
    auto& held = Running().ViewModels[type];
    const bool isHolder = std::find(held.Holders.begin(), held.Holders.end(), instigator) != held.Holders.end();
    if (!isHolder) held.Holders.push_back(instigator);
    return held.ViewModel;
}

void TKApplication::Release(const std::type_info& type, const void* instigator) {
    if (!instigator) Warn("instigator is null: release ", type);
    const auto held = Running().ViewModels.find(type);
    if (held == Running().ViewModels.end()) {
        Warn("viewModel is null: release ", type);
        return;
    }
    std::erase(held->second.Holders, instigator);
    if (!held->second.Holders.empty()) return;
    const auto viewModel = held->second.ViewModel;
    Running().ViewModels.erase(held);
    viewModel->OnDestroy();
}

}  // namespace Tavrinomek::Core
