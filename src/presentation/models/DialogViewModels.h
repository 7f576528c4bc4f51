// What a screen asks of the dialogs that everybody uses, and what they answer. An answer carries the code of its
// question, by which the presenter that asked knows it again.
#pragma once

#include <limits>
#include <string>
#include <vector>

#include "base/flow/Property.h"
#include "core/Bundle.h"
#include "game/Nullable.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

enum class DialogResultVariant { None = 0, Positive = 1, Negative = 2 };  // none: closed without an answer

// The code of boxes that only tell something.
inline constexpr int NoAnswerExpected = std::numeric_limits<int>::min();

// A title, a message and up to two buttons; a button without a text isn't shown.
struct MessageBoxDialogViewModel {
    std::string Title;
    std::string Message;
    std::string BtnPositive;
    std::string BtnNegative;
    int RequestCode = 0;

    static MessageBoxDialogViewModel CreateChoice(std::string title, std::string message, std::string positiveAction,
                                                  std::string negativeAction, int requestCode) {
        return {std::move(title), std::move(message), std::move(positiveAction), std::move(negativeAction),
                requestCode};
    }
    static MessageBoxDialogViewModel CreatePositive(std::string title, std::string message, std::string positiveAction,
                                                    int requestCode = NoAnswerExpected) {
        return {std::move(title), std::move(message), std::move(positiveAction), "", requestCode};
    }
    static MessageBoxDialogViewModel CreateNegative(std::string title, std::string message, std::string negativeAction,
                                                    int requestCode = NoAnswerExpected) {
        return {std::move(title), std::move(message), "", std::move(negativeAction), requestCode};
    }
};

struct MessageBoxDialogResult {
    DialogResultVariant Variant = DialogResultVariant::None;
    int RequestCode = 0;

    bool IsPositive() const { return Variant == DialogResultVariant::Positive; }
    bool IsNegative() const { return Variant == DialogResultVariant::Negative; }
    bool IsNone() const { return Variant == DialogResultVariant::None; }
};

// One entry of a list to choose from. The id means something to whoever asks.
struct ChoiceViewModel : Nullable {
    int Id = 0;
    std::string Name;

    ChoiceViewModel() = default;
    ChoiceViewModel(int id, std::string name) : Id(id), Name(std::move(name)) {}
    static ChoiceViewModel None() { return MakeNone<ChoiceViewModel>(); }
};

struct ChoicesDialogViewModel {
    std::string Title;
    std::vector<ChoiceViewModel> Choices;
    int SelectedItemId = 0;
    int ReqestCode = 0;
};

struct ChoicesDialogResult {
    ChoiceViewModel Variant = ChoiceViewModel::None();
    int RequestCode = 0;

    bool IsNone() const { return Variant.IsNone(); }
};

struct StartGameDialogResult {
    GameId RequestedGameId = GameId::None;
    DialogResultVariant ResultVariant = DialogResultVariant::None;  // positive: the saved game, negative: a new one
};

struct OpenSettingsDialogViewModel {
    bool IsCloseGameAvailable = false;
};

// What leaving a running game would cost.
struct QuitGameInfoViewModel {
    int LostCurrencyAmount = 0;
    bool IsFreeToLeave = false;
    std::string WhyFree;
};

// The same as it is at the moment: the game goes on below the question.
using QuitGameInfo = std::shared_ptr<const IProperty<QuitGameInfoViewModel>>;

struct ShopDialogViewModel {
    std::string Title;  // empty: the usual one
};

// An advertisement on the way to another screen.
struct InterstitialAdViewModel : Bundle, Nullable {
    std::string AdPlacement;

    InterstitialAdViewModel() = default;
    explicit InterstitialAdViewModel(std::string adPlacement) : AdPlacement(std::move(adPlacement)) {}
    static InterstitialAdViewModel None() { return MakeNone<InterstitialAdViewModel>(); }
};

}  // namespace Tavrinomek::Common
