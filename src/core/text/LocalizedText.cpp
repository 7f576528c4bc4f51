#include "core/text/LocalizedText.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/text/Texts.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(LocalizedText)

void LocalizedText::SetLocalizedText(StringId text) {
    _text = text;
    InvalidateText();
}

void LocalizedText::SetLocalizedText(std::string text) {
    _text = StringId::NoText;
    _customText = std::move(text);
    SetText(_customText);
}

void LocalizedText::OnCreate() {
    Label::OnCreate();
    _subscriptions.Add(
        LocalizationSystem::Instance().OnLocalizationChanged().Subscribe(Bind(this, &LocalizedText::InvalidateText)));
    if (_text == StringId::NoText)
        SetText(_customText);
    else
        InvalidateText();
}

void LocalizedText::OnDestroy() {
    _subscriptions.Dispose();
    Label::OnDestroy();
}

void LocalizedText::InvalidateText() {
    const std::string text = ToText(_text);
    if (!text.empty()) SetText(GetFormattedText(text));
}

std::string LocalizedText::GetFormattedText(const std::string& input) const {
    const std::string text = _prefix + input + _postfix;
    switch (_mode) {
        case TextMode::UpperCase: return ToUpper(text);
        case TextMode::LowerCase: return ToLower(text);
        default: return text;
    }
}

}  // namespace Tavrinomek::Core
