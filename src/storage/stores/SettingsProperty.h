// A setting that players choose themselves, and whose default the makers of the game can change from afar. Once they
// have chosen, no later default touches their choice.
#pragma once

#include "base/flow/Property.h"
#include "game/records/SettingsValue.h"
#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

template <class T>
class SettingsProperty final : public IMutableProperty<SettingsValue<T>> {
public:
    SettingsProperty(const std::string& key, const T& builtInValue)
        : _chosen(key + "-custom", builtInValue), _default(key + "-default", builtInValue), _current(Load()) {}

    SettingsValue<T> Get() const override { return _current.Get(); }

    // Keeps the player's choice, or a default that holds for those who haven't chosen.
    void Set(SettingsValue<T> value) override {
        (value.IsDefaultValue ? _default : _chosen).Set(value.Value);
        const bool hasChosen = !Get().IsDefaultValue;
        if (!value.IsDefaultValue || !hasChosen) _current.Set(std::move(value));
    }

    // The receiver gets the current value at once.
    Subscription Subscribe(Receiver<SettingsValue<T>> receiver) const override {
        if (receiver) receiver(Get());
        return _current.Subscribe(std::move(receiver));
    }

private:
    SettingsValue<T> Load() const {
        const bool hasChosen = _chosen.Exists();
        return {hasChosen ? _chosen.Get() : _default.Get(), !hasChosen};
    }

    const Preference<T> _chosen;
    const Preference<T> _default;
    PublisherProperty<SettingsValue<T>> _current;
};

}  // namespace Tavrinomek::Common
