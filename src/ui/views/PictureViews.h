// Small widgets around a picture: people and countries, prizes, badges.
#pragma once

#include "core/text/Localization.h"
#include "presentation/models/AchievementViewModel.h"
#include "presentation/models/ImageViewModel.h"
#include "ui/buttons/Buttons.h"
#include "ui/views/ImageView.h"

namespace Tavrinomek::Common {

// Somebody's picture or flag in its frame.
class AvatarView : public AbstractButton {
public:
    void SetImage(const std::string& path) { _image->SetImage(path); }

private:
    Handle<ImageView> _image;

    BOOST_DESCRIBE_CLASS(AvatarView, (AbstractButton), (), (), (_image))
};
using CountryView = AvatarView;

// One of the pictures or flags to choose from.
class SelectableImageView : public SelectableView {
public:
    void SetImage(const std::string& path) { _image->SetImage(path); }

private:
    Handle<AvatarView> _image;

    BOOST_DESCRIBE_CLASS(SelectableImageView, (SelectableView), (), (), (_image))
};

// One column of pictures to choose from.
class ResourcesRowItemView : public View {
public:
    SelectableImageView& Top() const { return *_top; }
    SelectableImageView& Bottom() const { return *_bottom; }

private:
    Handle<SelectableImageView> _top;
    Handle<SelectableImageView> _bottom;

    BOOST_DESCRIBE_CLASS(ResourcesRowItemView, (View), (), (), (_top, _bottom))
};

// The stone of a league with the number of its tier.
class LeagueIconView : public ImageView {
public:
    void SetLeague(const std::string& icon, int tier) {  // no number for the tier 0
        SetImage(icon);
        if (_text) _text->SetText(tier == 0 ? "" : std::to_string(tier));
    }

private:
    OptionalHandle<Label> _text;

    BOOST_DESCRIBE_CLASS(LeagueIconView, (ImageView), (), (), (_text))
};

// Something that can be won, and how much of it. Lists show it small, a message shows it large.
class PrizeView : public View {
public:
    void SetImage(const std::string& path) { _icon->SetImage(path); }
    void SetText(const std::string& text) { _label->SetText(text); }
    void SetModel(const ImageViewModel& prize) {
        SetImage(prize.ImagePath);
        SetText(prize.Text);
    }

private:
    Handle<ImageView> _icon;
    Handle<Label> _label;

    BOOST_DESCRIBE_CLASS(PrizeView, (View), (), (), (_icon, _label))
};
using PrizeBigView = PrizeView;

// A badge, and how often the player has earned it. In an album, one that is still missing has its place and its name.
class AchievementItemView : public AbstractButton {
public:
    void SetModel(const AchievementViewModel& achievement) {
        const bool isEarned = !achievement.Id.empty();
        if (_earned) _earned->SetActive(isEarned);
        if (_name && isEarned) _name->SetText(achievement.Name);
        _achievementIcon->SetImage(achievement.ImagePath);
        _amountText->SetText(ToReadableNumber(achievement.Amount));
        _amountPlaceholder->SetActive(achievement.Amount > 1);
    }

private:
    Handle<ImageView> _achievementIcon;
    Handle<Label> _amountText;
    Handle<SceneObject> _amountPlaceholder;
    OptionalHandle<SceneObject> _earned;
    OptionalHandle<Label> _name;

    BOOST_DESCRIBE_CLASS(AchievementItemView, (AbstractButton), (), (),
                         (_achievementIcon, _amountText, _amountPlaceholder, _earned, _name))
};

}  // namespace Tavrinomek::Common
