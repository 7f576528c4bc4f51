#include "ui/table/GameScoreView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameScoreView)

namespace {

constexpr float CountingDuration = 0.4f;
constexpr float Jump = 0.12f;

std::string HexOf(Color color) {
    const auto byte = [](float part) { return int(std::lround(Clamp01(part) * 255)); };
    return fmt::format("{:02X}{:02X}{:02X}{:02X}", byte(color.R), byte(color.G), byte(color.B), byte(color.A));
}

}  // namespace

void GameScoreView::SetScore(int score) {
    const int start = _shownScore;
    _currentScore = score;
    _counting.Stop();
    if (score <= start) return ShowScore(score);
    _counting = StartContinuesAction(CountingDuration, 0, [this, start, score](float progress) {
        ShowScore(start + int(std::lround(float(score - start) * progress)));
        const float size = 1 + Jump * 4 * progress * (1 - progress);
        Rect().SetLocalScale({size, size, 1});
    });
}

void GameScoreView::ShowScore(int score) {
    _shownScore = score;
    const std::string digits = score > 0 ? std::to_string(score) : "";
    const size_t length = _maxScore > 0 ? std::to_string(_maxScore).size() : 0;
    const std::string zeros(std::max(length, digits.size()) - digits.size(), '0');
    _target->SetText(fmt::format("<color=#{}>{}</color>{}", HexOf(_placeholderColor), zeros, digits));
}

void GameScoreView::SetMaxScore(int maxScore) {
    _maxScore = maxScore;
    ShowScore(_shownScore);
}

void GameScoreView::SetPlaceholderColor(Color color) {
    _placeholderColor = color;
    ShowScore(_shownScore);
}

}  // namespace Tavrinomek::Common
