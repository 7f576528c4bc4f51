// The one application object of the process. The first scene initialises it; it is told of its end when the engine
// shuts down.
#pragma once

#include <memory>

#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class IApplication {
public:
    virtual ~IApplication() = default;
    virtual void OnCreate() = 0;
    virtual void OnDestroy() = 0;
};

// A model that several holders share while any of them needs it.
class IViewModel {
public:
    virtual ~IViewModel() = default;
    virtual void OnCreate(IApplication* application) = 0;
    virtual void OnDestroy() = 0;
};

// Lives on an object that survives all scenes and ties the application to the engine's end.
class TKApplicationHandler final : public Component {
public:
    std::shared_ptr<IApplication> App;

private:
    void OnDestroy() override;
};

class TKApplication {
public:
    // Makes the application and calls its OnCreate, in which Instance gives it already. Throws the second time.
    template <class Application>
    static void Initialize() {
        RequireNone();
        Start(std::make_shared<Application>());
    }

    // Null before Initialize and after the end.
    static std::shared_ptr<IApplication> Instance();
    static Handle<TKApplicationHandler> Handler();

    // The view model of that class, made for its first holder and destroyed with the release of the last.
    template <class ViewModel>
    static std::shared_ptr<ViewModel> GetViewModel(const void* instigator) {
        return std::static_pointer_cast<ViewModel>(
            Hold(typeid(ViewModel), instigator,
                 []() -> std::shared_ptr<IViewModel> { return std::make_shared<ViewModel>(); }));
    }
    template <class ViewModel>
    static void ReleaseViewModel(const void* instigator) {
        Release(typeid(ViewModel), instigator);
    }

private:
    static void RequireNone();
    static void Start(std::shared_ptr<IApplication> application);
    static std::shared_ptr<IViewModel> Hold(const std::type_info& type, const void* instigator,
                                            std::shared_ptr<IViewModel> (*make)());
    static void Release(const std::type_info& type, const void* instigator);
};

}  // namespace Tavrinomek::Core
