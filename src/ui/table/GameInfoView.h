// What is played: the game's name, the round, and how many tiles are left in the boneyard. All of it fades in when the
// first round is known.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "platform/canvas/Label.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class GameInfoView : public View {
public:
    void SetGameName(const std::string& game) { _textGame->SetText(game); }
    void SetRound(int round);
    void SetBoneyard(int dicesCount) { _textBoneyard->SetText(std::to_string(dicesCount)); }

    void SetGameVisible(bool isVisible) { _textGame->Object().SetActive(isVisible); }
    void SetRoundVisible(bool isVisible) { _textRound->Object().SetActive(isVisible); }
    void SetBoneyardVisible(bool isVisible) { _boneyard->SetActive(isVisible); }

private:
    Handle<Label> _textGame;
    Handle<Label> _textRound;
    Handle<Label> _textBoneyard;
    Handle<SceneObject> _boneyard;
    Handle<AbstractAnimation> _enterAnimation;

    BOOST_DESCRIBE_CLASS(GameInfoView, (View), (), (),
                         (_textGame, _textRound, _textBoneyard, _boneyard, _enterAnimation))
};

}  // namespace Tavrinomek::Common
