// A label that says a text in the player's language and follows when another one is chosen. In a scene file:
//
//     <LocalizedText text="App_Header_Overview" mode="UpperCase"/>
#pragma once

#include "base/flow/Disposable.h"
#include "core/text/StringId.h"
#include "platform/canvas/Label.h"

namespace Tavrinomek::Core {

enum class TextMode { Default, UpperCase, LowerCase };
BOOST_DESCRIBE_ENUM(TextMode, Default, UpperCase, LowerCase)

class LocalizedText : public Label {
public:
    // A text that the language lacks leaves the label as it is.
    void SetLocalizedText(StringId text);

    // Shows these words as they are, in every language.
    void SetLocalizedText(std::string text);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void InvalidateText();
    std::string GetFormattedText(const std::string& input) const;

    StringId _text{};  // none: the custom text holds
    std::string _customText;
    TextMode _mode = TextMode::Default;  // prefix and postfix included
    std::string _prefix;
    std::string _postfix;
    CompositeDisposable _subscriptions;

    BOOST_DESCRIBE_CLASS(LocalizedText, (Label), (), (), (_text, _customText, _mode, _prefix, _postfix))
};

}  // namespace Tavrinomek::Core
