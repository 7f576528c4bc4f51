// Two switches for trying out how players sign in. They hold from the next sign-in on.
#pragma once

#include "cloud/ImportDataProvider.h"

namespace Tavrinomek::Common {

class IAuthSettingsRepository {
public:
    virtual ~IAuthSettingsRepository() = default;

    virtual bool IsRandomUserAuthEnabled() const = 0;  // as somebody new every time
    virtual void SetRandomUserAuthEnabled(bool enabled) = 0;
    virtual bool IsIgnorePlayFabAuthEnabled() const = 0;  // without the account of the older game
    virtual void SetIgnorePlayFabAuthEnabled(bool enabled) = 0;
};

class AuthSettingsRepository final : public IAuthSettingsRepository {
public:
    bool IsRandomUserAuthEnabled() const override { return ImportDataProvider::IsPlayFabRandomModeEnabled(); }
    void SetRandomUserAuthEnabled(bool enabled) override { ImportDataProvider::SetPlayFabRandomModeEnabled(enabled); }
    bool IsIgnorePlayFabAuthEnabled() const override { return ImportDataProvider::IsPlayFabIgnoreModeEnabled(); }
    void SetIgnorePlayFabAuthEnabled(bool enabled) override {
        ImportDataProvider::SetPlayFabIgnoreModeEnabled(enabled);
    }
};

}  // namespace Tavrinomek::Common
