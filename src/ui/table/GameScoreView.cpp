#include "ui/table/GameScoreView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameScoreView)

namespace {

std::string HexOf(Color color) {
    const auto byte = [](float part) { return int(std::lround(Clamp01(part) * 255)); };
    return fmt::format("{:02X}{:02X}{:02X}{:02X}", byte(color.R), byte(color.G), byte(color.B), byte(color.A));
}

}  // namespace

void GameScoreView::SetScore(int score) {
    _currentScore = score;
    const std::string digits = score > 0 ? std::to_string(score) : "";
    const size_t length = _maxScore > 0 ? std::to_string(_maxScore).size() : 0;
    const std::string zeros(std::max(length, digits.size()) - digits.size(), '0');
    _target->SetText(fmt::format("<color=#{}>{}</color>{}", HexOf(_placeholderColor), zeros, digits));
}

void GameScoreView::SetMaxScore(int maxScore) {
    _maxScore = maxScore;
    SetScore(_currentScore);
}

void GameScoreView::SetPlaceholderColor(Color color) {
    _placeholderColor = color;
    SetScore(_currentScore);
}

}  // namespace Tavrinomek::Common
