#include "storage/stores/RuntimeConfig.h"

#include <charconv>

#include "base/Json.h"
#include "base/Singletons.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

// Blanks around the number don't matter; what is no number counts as 0.
int32_t ParseNumber(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
    if (first == std::string_view::npos) return 0;
    text = text.substr(first, last + 1 - first);
    if (text.starts_with('+')) text.remove_prefix(1);
    int32_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

int32_t ParseGameMode(const std::string& text) { return text == "online-offline" ? 0 : text == "online" ? 1 : -1; }

// A text as the value is kept.
void Keep(const Preference<std::string>& value, const std::string& text) { value.Set(text); }
void Keep(const Preference<int32_t>& value, const std::string& text) { value.Set(ParseNumber(text)); }
void Keep(const Preference<bool>& value, const std::string& text) { value.Set(text == "1"); }

}  // namespace

std::string RuntimeConfigValues::AllMenuWords() {
    return fmt::format("{}", fmt::join(MapTo(DominoesVariants(), &DominoesVariant::MenuWord), "|"));
}

Preference<int32_t> RuntimeConfigValues::WinScoreOf(GameId game) {
    const auto& variant = VariantOf(game);
    return Preference<int32_t>(fmt::format("grca-c-win-score-{}", variant.WinScoreWord), variant.WinScore);
}

std::vector<int32_t> RuntimeConfigValues::RewardCoinValues() const {
    const auto stored = PreferencesPlus::GetIntList("dca-c-reward-coin-values");
    return stored.size() == 4 ? stored : std::vector<int32_t>{150, 200, 250, 500};
}

void RuntimeConfigValues::Save(const std::map<std::string, std::string>& fetched) const {
    if (fetched.empty()) return Log::PublicWarning("RemoteConfigValues: Save() called with empty args!");

    const auto apply = [&](const std::string& key, auto keep) {
        const auto found = fetched.find(key);
        if (found == fetched.end()) return;
        try {
            keep(found->second);
        } catch (const std::exception& failure) {
            Log::PublicWarning(fmt::format("The remote value of {} can't be read: {}", key, failure.what()));
        }
    };
    const auto take = [&](const std::string& key, const auto& value) {
        apply(key, [&](const std::string& text) { Keep(value, text); });
    };
    const auto takeUnlessEmpty = [&](const char* key, const Preference<std::string>& value) {
        apply(key, [&](const std::string& text) {
            if (!text.empty()) value.Set(text);
        });
    };

    takeUnlessEmpty("cloud_host", CloudHost);
    takeUnlessEmpty("main_menu_items", MainMenuItems);
    if (!CohortName.Exists()) takeUnlessEmpty("cohort_name", CohortName);
    take("config_version", ConfigVersion);
    take("game_starts_to_score_multiplier", GameStartsToScoreMultiplier);
    take("turn_time", TurnTime);
    take("ai_turn_time", AITurnTime);
    take("max_doubles_count", MaxDoublesCount);
    for (const auto& variant : DominoesVariants())
        take(fmt::format("win_score_{}", variant.MenuWord), WinScoreOf(variant.Game));
    take("game_price", GamePrice);
    take("wins_threshold_to_app_review", WinsThresholdToAppReview);
    take("wins_period_to_app_review", WinsPeriodToAppReview);
    take("app_default_pins_enabled", ShowingPins);
    take("app_default_sound_enabled", SoundsEnabled);
    take("app_default_music_enabled", MusicEnabled);
    take("app_default_vibro_enabled", VibrationEnabled);
    take("app_default_scoring_hints_enabled", ShowingScoringHints);
    take("app_default_action_hints_enabled", ShowingActionHints);
    take("app_default_matching_hints_enabled", ShowingMathingTiles);
    take("app_default_spinner_light_enabled", ShowingSpinnerHints);
    take("app_default_game_info_enabled", ShowingGameInfoHints);
    take("app_default_app_style", ApplicationStyle);
    take("app_default_dices_style", DicesStyle);
    apply("app_default_game_mode", [&](const std::string& text) { GameMode.Set(ParseGameMode(text)); });
    apply("app_version_info", [&](const std::string& text) {
        if (!text.empty()) RemoteAppVersion.Set(ToJson(FromJson<AppVersionInfo>(text)));
    });
}

RuntimeConfig::RuntimeConfig(std::shared_ptr<IRemoteConfigProvider> configProvider)
    : _configProvider(std::move(configProvider)) {}

void RuntimeConfig::Create(std::shared_ptr<IRemoteConfigProvider> configProvider) {
    if (!Instance()) Singletons::Set(std::make_shared<RuntimeConfig>(std::move(configProvider)));
}

std::shared_ptr<RuntimeConfig> RuntimeConfig::Instance() { return Singletons::Find<RuntimeConfig>(); }

Task<> RuntimeConfig::Initialize() {
    if (_initialized) {
        Log::Warning("RuntimeConfig already initialized!");
        co_return;
    }
    try {
        RuntimeConfigValues().Save(co_await _configProvider->GetRemoteConfig());
    } catch (...) {
        Log::Error(std::current_exception());
    }
    _initialized = true;
}

}  // namespace Tavrinomek::Common
