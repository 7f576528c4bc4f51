/*
 * Splits a text once into words, each made of runs with one face and colour, and measures them;
 * lines for a given width are then put together from these words. The constructor reads the tags,
 * walks the places where lines may break and collects the letters up to each. Wrap cuts words that
 * are too wide, has LineStarts spread them and joins their runs, while EvenWidth only counts
 * lines. Run widths are out of date after Append until Measure has run. The break iterators are
 * shared, so each use has to set its text first, and LetterBounds must not be called while the
 * constructor is walking letters.
 */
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

// How letters look, as far as tags say it.
struct Style {
    std::optional<Color> Tint;
    bool IsBold = false;
};

// The length of the tag with which the text begins, whose meaning goes into the style. 0: there is none.
size_t ReadTag(std::string_view text, Style& style) {
    constexpr std::string_view Color = "<color=";
    // Without a closing bracket find gives npos, and adding 1 makes the length 0, so the tag is
    // empty and matches nothing.
    const size_t length = text.find('>') + 1;
    const std::string_view tag = text.substr(0, length);
    if (tag == "<b>" || tag == "</b>") {
        style.IsBold = tag == "<b>";
    } else if (tag == "</color>") {
        // Colours don't nest: closing one returns to no colour, not to the one around it.
        style.Tint.reset();
    } else if (tag.starts_with(Color)) {
        try {
            // Takes what stands between the equals sign and the bracket: of a tag with 15
            // characters, the 7 from index 7 on. If this throws, the style is still unchanged.
            style.Tint = ParseColor(tag.substr(Color.size(), length - 1 - Color.size()));
        } catch (const FieldError&) {
            return 0;  // drawn as it stands
        }
    } else {
        return 0;
    }
    return length;
}

// A text with a style for each of its letters.
struct Styled {
    icu::UnicodeString Text;
    std::vector<Style> Styles;

    void Add(const std::string& text, const Style& style) {
        Text.append(icu::UnicodeString::fromUTF8(text));
        // Styles are counted in UTF-16 units like the text, so the constructor can look one up by
        // a letter's position. Only the new units get this style.
        Styles.resize(Text.length(), style);
    }
};

Styled ReadTags(const std::string& text) {
    Styled styled;
    Style style;
    size_t start = 0;
    for (size_t at = text.find('<'); at != std::string::npos; at = text.find('<', at)) {
        // ReadTag changes the style at once, but the text in front of the tag still needs the old
        // one.
        const Style before = style;
        const size_t length = ReadTag(std::string_view(text).substr(at), style);
        if (length == 0) {
            // Steps over a bracket that begins no tag. `start` stays, so the bracket is drawn with
            // the text around it.
            ++at;
            continue;
        }
        styled.Add(text.substr(start, at - start), before);
        start = at += length;
    }
    styled.Add(text.substr(start), style);
    return styled;
}

FontFace FaceOf(const icu::UnicodeString& letter, bool isBold) {
    constexpr UChar32 AsEmoji = 0xFE0F;
    constexpr UChar32 Keycap = 0x20E3;
    const UChar32 first = letter.char32At(0);
    // A digit is no emoji by itself, but becomes one through a mark that follows within the same
    // letter, so the whole letter is searched.
    const bool isEmoji = u_hasBinaryProperty(first, UCHAR_EMOJI_PRESENTATION) || letter.indexOf(AsEmoji) >= 0 ||
                         letter.indexOf(Keycap) >= 0;
    if (isEmoji) return {FontFace::Emojis};
    return Fonts::Instance().FaceWith(u_isUWhiteSpace(first) ? ' ' : char32_t(first), isBold);
}

std::string ToUtf8(const icu::UnicodeString& text) {
    std::string utf8;
    text.toUTF8String(utf8);
    return utf8;
}

// For nothing but blanks, npos + 1 is 0 and the result is empty.
std::string WithoutBlanksBehind(const std::string& text) { return text.substr(0, text.find_last_not_of(' ') + 1); }

void Append(std::vector<Paragraph::Run>& runs, const Paragraph::Run& more) {
    const auto continues = [&](const Paragraph::Run& run) { return run.Face == more.Face && run.Tint == more.Tint; };
    // Blanks have the usual face. Between words that run from right to left they would part what belongs together.
    const bool isBehindBlank = runs.size() > 1 && WithoutBlanksBehind(runs.back().Text).empty();
    // The blank moves into the run before it, whose face and colour the new one shares, so that
    // the next step joins all three.
    if (isBehindBlank && more.Face.IsRightToLeft() && continues(runs[runs.size() - 2])) {
        const std::string blank = runs.back().Text;
        runs.pop_back();
        runs.back().Text += blank;
    }
    if (!runs.empty() && continues(runs.back()))
        runs.back().Text += more.Text;
    else
        runs.push_back(more);
}

float Measure(std::vector<Paragraph::Run>& runs) {
    float sum = 0;
    for (auto& run : runs) sum += run.Width = Fonts::Instance().Measure(run.Face, run.Text);
    return sum;
}

// The letter up to which the run fits into the width when it begins with the letter `from`. Few fit of a word without
// end, so that the first ones are tried first.
size_t LastFitting(const Paragraph::Run& run, const std::vector<int>& bounds, size_t from, float width) {
    const auto fits = [&](size_t to) {
        const std::string part = run.Text.substr(bounds[from], bounds[to] - bounds[from]);
        return Fonts::Instance().Measure(run.Face, part) <= width;
    };
    // `fitting` is known to fit, or is `from` itself. The step doubles from 16 to 32 and 64 until
    // something is too wide, then halving closes the gap. The result is `from` if not even one
    // letter fits.
    size_t fitting = from;
    size_t tooMany = from + 16;
    while (tooMany < bounds.size() && fits(tooMany)) {
        fitting = tooMany;
        tooMany += tooMany - from;
    }
    // One past the last bound, so that the whole run can be the answer.
    tooMany = std::min(tooMany, bounds.size());
    while (tooMany - fitting > 1) {
        const size_t middle = (fitting + tooMany) / 2;
        (fits(middle) ? fitting : tooMany) = middle;
    }
    return fitting;
}

}  // namespace

std::vector<int> LetterBounds(const std::string& text) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UText, decltype(&utext_close)> source(
        utext_openUTF8(nullptr, text.data(), int64_t(text.size()), &error), utext_close);
    auto& letters = *Singletons::Get<Breaks>().Letters;
    letters.setText(source.get(), error);
    if (U_FAILURE(error)) throw std::runtime_error(std::string("no letters: ") + u_errorName(error));
    // The positions are bytes of the UTF-8 text and fit substr directly. An empty text gives just
    // 0.
    std::vector<int> bounds{letters.first()};
    while (letters.next() != icu::BreakIterator::DONE) bounds.push_back(letters.current());
    return bounds;
}

std::string AsPlainText(std::string text) {
    constexpr std::string_view Separator = "\u2060";  // can't be seen
    // With the separator behind the bracket ReadTag finds no tag. The constructor leaves it out
    // again, as it can't be seen.
    for (size_t at = text.find('<'); at != std::string::npos; at = text.find('<', at + 1))
        text.insert(at + 1, Separator);
    return text;
}

Paragraph::Paragraph(const std::string& text, bool isBold, bool hasTags) {
    Styled styled;
    if (hasTags)
        styled = ReadTags(text);
    else
        styled.Add(text, {});

    auto& breaks = Singletons::Get<Breaks>();
    // The iterators keep referring to this text, so it must not change while they walk.
    breaks.Letters->setText(styled.Text);
    breaks.Lines->setText(styled.Text);
    int letterStart = breaks.Letters->first();
    breaks.Lines->first();
    for (int end = breaks.Lines->next(); end != icu::BreakIterator::DONE; end = breaks.Lines->next()) {
        Word word;
        while (letterStart < end) {
            int letterEnd = breaks.Letters->next();
            // Makes sure that the inner loop ends when there are no more letters.
            if (letterEnd == icu::BreakIterator::DONE) letterEnd = end;
            const auto letter = styled.Text.tempSubStringBetween(letterStart, letterEnd);
            const Style& style = styled.Styles[letterStart];
            const UChar32 first = letter.char32At(0);
            const bool isInvisible = u_hasBinaryProperty(first, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
            _hasLetters |= bool(u_isalpha(first));
            // A carriage return with its line feed is one letter and ends one line. It gets no
            // run, so an empty line is a word without runs.
            if (first == '\n' || first == '\r')
                word.EndsLine = true;
            else if (!isInvisible)
                Append(word.Runs,
                       {u_iscntrl(first) ? " " : ToUtf8(letter), FaceOf(letter, isBold || style.IsBold), style.Tint});
            letterStart = letterEnd;
        }
        Measure(word);
        _widestWord = std::max(_widestWord, word.VisibleWidth);
        _words.push_back(std::move(word));
    }
}

void Paragraph::Measure(Word& word) {
    word.Width = word.VisibleWidth = Engine::Measure(word.Runs);
    if (word.Runs.empty()) return;
    const Run& last = word.Runs.back();
    // Blanks behind a word count in Width but not in VisibleWidth, so they may hang over the end
    // of a line.
    word.VisibleWidth -= last.Width - Fonts::Instance().Measure(last.Face, WithoutBlanksBehind(last.Text));
}

std::vector<Paragraph::Word> Paragraph::Cut(Word word, float width) {
    // Needs at least one run. The blanks behind are set aside, so that they never take a line of
    // their own, and return to the last piece.
    Run blanks = word.Runs.back();
    word.Runs.back().Text = WithoutBlanksBehind(blanks.Text);
    blanks.Text.erase(0, word.Runs.back().Text.size());

    std::vector<Word> pieces(1);
    float room = width;
    for (const Run& run : word.Runs) {
        const auto bounds = LetterBounds(run.Text);
        for (size_t from = 0; from + 1 < bounds.size();) {
            const bool isAtStart = pieces.back().Runs.empty();
            // An empty piece takes at least one letter even if it is too wide; otherwise the loop
            // would never end. A piece with something in it may take none, and the next one
            // begins.
            const size_t to = std::max(LastFitting(run, bounds, from, room), from + isAtStart);
            Run part{run.Text.substr(bounds[from], bounds[to] - bounds[from]), run.Face, run.Tint};
            if (to > from) pieces.back().Runs.push_back(part);
            room -= Fonts::Instance().Measure(part.Face, part.Text);
            from = to;
            // The run is used up, so the next run goes on in the room that is left.
            if (from + 1 == bounds.size()) break;
            pieces.emplace_back();
            room = width;
        }
    }
    Append(pieces.back().Runs, blanks);
    pieces.back().EndsLine = word.EndsLine;
    for (Word& piece : pieces) Measure(piece);
    return pieces;
}

std::vector<size_t> Paragraph::LineStarts(const std::vector<Word>& words, float width) {
    std::vector<size_t> starts{0};
    float used = 0;
    for (size_t i = 0; i < words.size(); ++i) {
        // With a width of 100 and words of 45 plus a blank of 5, the second fits with 50 + 45, the
        // third doesn't with 100 + 45. A first word is never moved down, which would leave an
        // empty line.
        const bool isTooLong = used > 0 && !Fits(used + words[i].VisibleWidth, width);
        if (isTooLong) {
            starts.push_back(i);
            used = 0;
        }
        used += words[i].Width;
        if (words[i].EndsLine) {
            // After a line end in the last word this is the number of words, which gives an empty
            // last line.
            starts.push_back(i + 1);
            used = 0;
        }
    }
    return starts;
}

std::vector<Paragraph::Line> Paragraph::Wrap(float width) const {
    constexpr float Narrowest = 1;  // whatever is narrower than that hasn't got its size yet
    std::vector<Word> cut;
    if (!Fits(_widestWord, width) && width >= Narrowest) {
        for (const Word& word : _words) {
            const auto pieces = Fits(word.VisibleWidth, width) ? std::vector{word} : Cut(word, width);
            cut.insert(cut.end(), pieces.begin(), pieces.end());
        }
    }
    const std::vector<Word>& words = cut.empty() ? _words : cut;

    auto starts = LineStarts(words, width);
    // The end of the last line, so that each line reaches from its start to the next.
    starts.push_back(words.size());
    std::vector<Line> lines(starts.size() - 1);
    for (size_t i = 0; i < lines.size(); ++i) {
        Line& line = lines[i];
        for (size_t word = starts[i]; word < starts[i + 1]; ++word)
            for (const Run& run : words[word].Runs) Append(line.Runs, run);
        if (!line.Runs.empty()) line.Runs.back().Text = WithoutBlanksBehind(line.Runs.back().Text);
        // Measured anew, since runs of several words have been joined and the last blanks are
        // gone.
        line.Width = Engine::Measure(line.Runs);
    }
    return lines;
}

float Paragraph::EvenWidth(float width) const {
    const size_t lines = LineStarts(_words, width).size();
    // No narrower than the widest word, so that none has to be cut.
    float least = _widestWord;
    float most = width;
    if (lines == 1 || least >= most) return width;
    for (int step = 0; step < 8; ++step) {
        const float middle = (least + most) / 2;
        (LineStarts(_words, middle).size() > lines ? least : most) = middle;
    }
    return most;
}

// Puts dots behind the line without asking whether it would have fitted. The widths of the line
// and its runs must be measured already.
Paragraph::Line Paragraph::Shorten(Line line, float width) {
    if (line.Runs.empty()) return line;
    Run dots{"…", Fonts::Instance().FaceWith(U'…', line.Runs.front().Face.IsBold), line.Runs.back().Tint};
    const float room = width - Fonts::Instance().Measure(dots.Face, dots.Text);
    while (!line.Runs.empty()) {
        Run& last = line.Runs.back();
        line.Width -= last.Width;
        const auto bounds = LetterBounds(last.Text);
        // With room for 90 and runs of 60 and 50, the second gets 30. If the runs before it
        // already fill the room, nothing of it fits, it is dropped and the one before is
        // shortened.
        last.Text = WithoutBlanksBehind(last.Text.substr(0, bounds[LastFitting(last, bounds, 0, room - line.Width)]));
        if (!last.Text.empty()) break;
        line.Runs.pop_back();
    }
    const bool endsAtLeft = !line.Runs.empty() && line.Runs.back().Face.IsRightToLeft();
    // What runs from right to left ends at its left side, so the dots go in front of that run. If
    // nothing fitted, they stand alone.
    line.Runs.insert(line.Runs.end() - endsAtLeft, dots);
    line.Width = Engine::Measure(line.Runs);
    return line;
}

}  // namespace Engine
