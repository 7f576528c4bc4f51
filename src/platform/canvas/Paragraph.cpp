#include "platform/canvas/Paragraph.h"

#include <unicode/brkiter.h>
#include <unicode/uchar.h>

#include "base/Singletons.h"

namespace Engine {

namespace {

// Knows where letters and lines may be parted. Making these takes long, so there is one of each.
struct Breaks {
    std::unique_ptr<icu::BreakIterator> Letters = Make(icu::BreakIterator::createCharacterInstance);
    std::unique_ptr<icu::BreakIterator> Lines = Make(icu::BreakIterator::createLineInstance);

    static std::unique_ptr<icu::BreakIterator> Make(icu::BreakIterator* (*create)(const icu::Locale&, UErrorCode&)) {
        UErrorCode error = U_ZERO_ERROR;
        std::unique_ptr<icu::BreakIterator> made(create(icu::Locale::getRoot(), error));
        if (U_FAILURE(error)) throw std::runtime_error(std::string("no text rules: ") + u_errorName(error));
        return made;
    }
};

struct Tag {
    size_t Length = 0;  // 0: there is none
    std::optional<Color> Tint;
};

Tag TagAt(std::string_view text) {
    constexpr std::string_view Start = "<color=";
    constexpr std::string_view End = "</color>";
    if (text.starts_with(End)) return {End.size(), std::nullopt};
    const size_t close = text.find('>');
    if (!text.starts_with(Start) || close == std::string_view::npos) return {};
    try {
        return {close + 1, ParseColor(text.substr(Start.size(), close - Start.size()))};
    } catch (const FieldError&) {
        return {};  // drawn as it stands
    }
}

// A text with a colour for each of its letters.
struct Colored {
    icu::UnicodeString Text;
    std::vector<std::optional<Color>> Tints;

    void Add(const std::string& text, const std::optional<Color>& tint) {
        Text.append(icu::UnicodeString::fromUTF8(text));
        Tints.resize(Text.length(), tint);
    }
};

Colored WithoutTags(const std::string& text) {
    Colored colored;
    std::optional<Color> tint;
    size_t start = 0;
    for (size_t at = text.find('<'); at != std::string::npos; at = text.find('<', at)) {
        const Tag tag = TagAt(std::string_view(text).substr(at));
        if (tag.Length == 0) {
            ++at;
            continue;
        }
        colored.Add(text.substr(start, at - start), tint);
        tint = tag.Tint;
        start = at += tag.Length;
    }
    colored.Add(text.substr(start), tint);
    return colored;
}

FontFace FaceOf(const icu::UnicodeString& letter, FontFace face) {
    constexpr UChar32 AsEmoji = 0xFE0F;
    constexpr UChar32 Keycap = 0x20E3;
    const UChar32 first = letter.char32At(0);
    const bool isEmoji = u_hasBinaryProperty(first, UCHAR_EMOJI_PRESENTATION) || letter.indexOf(AsEmoji) >= 0 ||
                         letter.indexOf(Keycap) >= 0;
    auto& fonts = Fonts::Instance();
    if (isEmoji) return FontFace::Emoji;
    if (u_isUWhiteSpace(first) || fonts.HasLetter(face, first)) return face;
    for (const FontFace other : {FontFace::OtherLetters, FontFace::Symbols, FontFace::Arrows, FontFace::Emoji})
        if (fonts.HasLetter(other, first)) return other;
    return face;
}

std::string ToUtf8(const icu::UnicodeString& text) {
    std::string utf8;
    text.toUTF8String(utf8);
    return utf8;
}

std::string WithoutBlanksBehind(const std::string& text) { return text.substr(0, text.find_last_not_of(' ') + 1); }

void Append(std::vector<Paragraph::Run>& runs, const Paragraph::Run& more) {
    const bool belongsToLast = !runs.empty() && runs.back().Face == more.Face && runs.back().Tint == more.Tint;
    if (belongsToLast)
        runs.back().Text += more.Text;
    else
        runs.push_back(more);
}

float Measure(std::vector<Paragraph::Run>& runs) {
    float sum = 0;
    for (auto& run : runs) sum += run.Width = Fonts::Instance().Measure(run.Face, run.Text);
    return sum;
}

}  // namespace

std::vector<int> LetterBounds(const std::string& text) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UText, decltype(&utext_close)> source(
        utext_openUTF8(nullptr, text.data(), int64_t(text.size()), &error), utext_close);
    auto& letters = *Singletons::Get<Breaks>().Letters;
    letters.setText(source.get(), error);
    if (U_FAILURE(error)) throw std::runtime_error(std::string("no letters: ") + u_errorName(error));
    std::vector<int> bounds{letters.first()};
    while (letters.next() != icu::BreakIterator::DONE) bounds.push_back(letters.current());
    return bounds;
}

Paragraph::Paragraph(const std::string& text, bool isBold, bool hasTags) {
    Colored colored;
    if (hasTags)
        colored = WithoutTags(text);
    else
        colored.Add(text, std::nullopt);
    const FontFace face = isBold ? FontFace::Bold : FontFace::Regular;

    auto& breaks = Singletons::Get<Breaks>();
    breaks.Letters->setText(colored.Text);
    breaks.Lines->setText(colored.Text);
    int letterStart = breaks.Letters->first();
    breaks.Lines->first();
    for (int end = breaks.Lines->next(); end != icu::BreakIterator::DONE; end = breaks.Lines->next()) {
        Word word;
        while (letterStart < end) {
            int letterEnd = breaks.Letters->next();
            if (letterEnd == icu::BreakIterator::DONE) letterEnd = end;
            const auto letter = colored.Text.tempSubStringBetween(letterStart, letterEnd);
            const UChar32 first = letter.char32At(0);
            if (first == '\n' || first == '\r')
                word.EndsLine = true;
            else if (u_iscntrl(first))
                Append(word.Runs, {" ", face, {}});
            else
                Append(word.Runs, {ToUtf8(letter), FaceOf(letter, face), colored.Tints[letterStart]});
            letterStart = letterEnd;
        }
        word.Width = word.VisibleWidth = Measure(word.Runs);
        if (!word.Runs.empty()) {
            const Run& last = word.Runs.back();
            word.VisibleWidth -= last.Width - Fonts::Instance().Measure(last.Face, WithoutBlanksBehind(last.Text));
        }
        _words.push_back(std::move(word));
    }
}

std::vector<Paragraph::Line> Paragraph::Wrap(float width) const {
    constexpr float Tolerance = 0.02f;  // a line as wide as it was measured fits
    std::vector<Line> lines(1);
    float used = 0;
    for (const Word& word : _words) {
        const bool isTooLong = used > 0 && used + word.VisibleWidth > width + Tolerance;
        if (isTooLong) {
            lines.emplace_back();
            used = 0;
        }
        for (const Run& run : word.Runs) Append(lines.back().Runs, run);
        used += word.Width;
        if (word.EndsLine) {
            lines.emplace_back();
            used = 0;
        }
    }
    for (Line& line : lines) {
        if (!line.Runs.empty()) line.Runs.back().Text = WithoutBlanksBehind(line.Runs.back().Text);
        line.Width = Measure(line.Runs);
    }
    return lines;
}

}  // namespace Engine
