// What the game tells in so many words: messages of the inbox, advice, why a round has ended, that there is nothing
// yet.
#pragma once

#include "core/text/LocalizedText.h"
#include "presentation/models/InboxMessageViewModel.h"
#include "ui/HideableView.h"
#include "ui/lists/ItemsView.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

// The way from one league to another, or the one in which the player stays.
class LeagueResultView : public View {
public:
    void SetModel(const InboxMessageViewModel& message);

private:
    Handle<Label> _label;
    Handle<SceneObject> _change;  // the old league and the way from there
    Handle<LeagueIconView> _prevLeagueIcon;
    Handle<LeagueIconView> _activeLeagueIcon;

    BOOST_DESCRIBE_CLASS(LeagueResultView, (View), (), (), (_label, _change, _prevLeagueIcon, _activeLeagueIcon))
};

class InboxMessageView : public View {
public:
    Listener<> OnBtnContinueClickListener;

    void SetModel(const InboxMessageViewModel& message);
    void GivePrizes();  // they fly to the balance, once

private:
    void OnCreateView() override;

    Handle<Label> _title;
    Handle<Label> _message;
    Handle<AbstractButton> _btnContinue;
    std::vector<Handle<SceneObject>> _headers;  // one for each InboxMessageViewVariant
    Handle<SceneObject> _rewardsContent;
    Handle<ItemsView> _prizesContainer;
    Handle<LeagueResultView> _leagueResult;
    const std::shared_ptr<ModelAdapter<PrizeView, ImageViewModel>> _prizes =
        std::make_shared<ModelAdapter<PrizeView, ImageViewModel>>();
    std::vector<CurrencyAmount> _currencies;

    BOOST_DESCRIBE_CLASS(InboxMessageView, (View), (), (),
                         (_title, _message, _btnContinue, _headers, _rewardsContent, _prizesContainer, _leagueResult))
};

// A friendly word where a list has nothing to show.
class StubView : public HideableView {
public:
    void SetMessage(const std::string& message) { _message->SetLocalizedText(message); }

private:
    Handle<LocalizedText> _message;

    BOOST_DESCRIBE_CLASS(StubView, (HideableView), (), (), (_message))
};

class EndRoundReasonView : public HideableView {
public:
    void SetReason(const std::string& reason) { _reason->SetText(reason); }

    // What lies in that area, in canvas pixels, is still being read while it fades: the words come above or below it,
    // and take their own place a little later.
    void ShowBeside(const Engine::Rect& area);

private:
    Handle<Label> _reason;
    RoutineHandle _way;

    BOOST_DESCRIBE_CLASS(EndRoundReasonView, (HideableView), (), (), (_reason))
};

// Something worth knowing, to pass the time.
class GameAdviceView : public View {
public:
    void SetAdvice(const std::string& title, const std::string& text) {
        _adviceTitle->SetText(title);
        _adviceText->SetText(text);
    }
    AbstractButton& BtnNextAdvice() const { return *_btnNextAdvice; }
    AbstractButton& BtnPrevAdvice() const { return *_btnPrevAdvice; }

private:
    Handle<AbstractButton> _btnNextAdvice;
    Handle<AbstractButton> _btnPrevAdvice;
    Handle<Label> _adviceText;
    Handle<Label> _adviceTitle;

    BOOST_DESCRIBE_CLASS(GameAdviceView, (View), (), (), (_btnNextAdvice, _btnPrevAdvice, _adviceText, _adviceTitle))
};

}  // namespace Tavrinomek::Common
