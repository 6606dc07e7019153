/*
 * Copies a text piece by piece into _out and breaks it where the next letter would not fit. The
 * word being read is already in the output, so it moves to the next line by a break inserted at
 * _wordStart. When no line is left the text is cut, on request with dots. The counters are never
 * reset, so one object wraps one text.
 */
#include "Engine/Ui/TextWrapper.h"

// Letters from here on may stand at the end and at the beginning of any line.
static constexpr char32_t firstEasternLetter = 0x3000;

// The rules are kept by reference and must outlive the wrapper.
TextWrapper::TextWrapper(const TextRules& rules, WrapOptions options) : _rules(rules), _options(options) {}

bool TextWrapper::Wrap(std::string_view text, std::string& finalText)
{
    using Kind = TextReader::Kind;
    const bool runsOn = _rules.wordBreak == QvWordBreak::AllLangBreakNoShrink;
    TextReader reader(text);
    reader.marks.isBold = _rules.customBold;
    // Takes over the caller's buffer and empties it, so `text` must not point into finalText.
    _out.swap(finalText);
    _out.clear();
    bool isCut = false;
    for (Kind kind = reader.Next(); kind != Kind::End; kind = reader.Next()) {
        if (kind == Kind::Letter) {
            if (AddLetter(reader))
                continue;
            isCut = true;
            break;
        }
        if (kind == Kind::LineBreak) {
            if (!runsOn && _lineCount == _lineLimit) {
                isCut = true;
                break;
            }
            _lineCount++;
        }
        _out += reader.piece;
        // Only colour marks have 8 bytes or more; "[/sub]", the longest style mark, has 6. The
        // stored views point into the text being wrapped.
        if (kind == Kind::Silent) {
            if (_options.wrapLineColors && reader.piece == "[-]" && !_colors.empty())
                _colors.pop_back();
            else if (_options.wrapLineColors && reader.piece.size() >= 8)
                _colors.push_back(reader.piece);
            continue;
        }
        EndWord();
        _filledWidth = kind == Kind::LineBreak ? 0 : _filledWidth + reader.width;    // the last word stays on the line before
    }
    if (isCut && _options.useEllipsis)
        CutWithEllipsis();
    _out.swap(finalText);
    return _fits && !isCut;
}

// Called once a blank is in the output or before a new letter goes in, so _wordStart is where the
// next word begins.
void TextWrapper::EndWord()
{
    _filledWidth += _wordWidth;
    _wordWidth = 0;
    _wordStart = _out.size();
    _wasEastern = false;
}

bool TextWrapper::AddLetter(const TextReader& reader)
{
    const bool breaksEastern = _rules.wordBreak == QvWordBreak::None || _rules.wordBreak == QvWordBreak::LongWords;
    const bool isEastern = breaksEastern && reader.letter >= firstEasternLetter;
    // An eastern letter is a word of its own, so a line may break before and after it.
    if ((isEastern || _wasEastern) && _wordWidth > 0)
        EndWord();
    _wasEastern = isEastern;

    const bool runsOn = _rules.wordBreak == QvWordBreak::AllLangBreakNoShrink;
    const auto isTooLong = [&] { return _filledWidth + _wordWidth + reader.width > _lineWidth + 0.01f; };
    // First the whole word moves down. On a line of 100 with 80 filled, a word of 15 and a letter
    // of 10 make 105; after the break only 25 are used.
    if (isTooLong() && _filledWidth > 0 && !StartLine(_wordStart))
        return false;
    // Breaking inside a word counts as fitting only for LongWords. A single letter that is too
    // wide is put in anyway.
    if (isTooLong() && _wordWidth > 0 && !runsOn) {    // one word is longer than the line: it is cut
        _fits = _fits && _rules.wordBreak == QvWordBreak::LongWords;
        if (!StartLine(_out.size()))
            return false;
        _wordWidth = 0;
    }
    _out += reader.piece;
    _wordWidth += reader.width;
    return true;
}

// Breaks the line at that place of the output. A blank there becomes the line break.
bool TextWrapper::StartLine(size_t at)
{
    // With a limit of 2 the first break raises the count to 2 and the second finds no line left.
    // The output then ends at `at`, without the word that should have moved.
    if (_rules.wordBreak != QvWordBreak::AllLangBreakNoShrink && _lineCount++ == _lineLimit) {
        _out.resize(at);
        return false;
    }
    std::string lineBreak = "\n";
    // With ffcc66 open the break becomes "[-]", the line break and "[ffcc66]", so each line can
    // stand alone.
    if (!_colors.empty()) {
        std::string closing;
        for (const std::string_view color : _colors) {
            closing += "[-]";
            lineBreak += color;
        }
        lineBreak = closing + lineBreak;
    }
    // "ab cd" becomes "ab", break, "cd". With keepCharCount the blank stays before the break.
    const bool takesBlank = !_options.keepCharCount && at > 0 && _out[at - 1] == ' ';
    _out.replace(at - takesBlank, takesBlank, lineBreak);
    _wordStart = at - takesBlank + lineBreak.size();
    _filledWidth = 0;
    return true;
}

// Takes off a whole mark or a whole UTF-8 letter, going back over its continuation bytes. The text
// must not be empty.
static void RemoveLastLetter(std::string& text)
{
    size_t last = text.size() - 1;
    if (const size_t mark = text.rfind('['); mark != text.npos && mark + TextMarks::LengthAt(text, mark) == text.size())
        last = mark;
    while (last > 0 && (uint8_t(text[last]) & 0xc0) == 0x80)
        last--;
    text.resize(last);
}

// Letters at the end make room for the dots.
void TextWrapper::CutWithEllipsis()
{
    // Measured without breaking, or a line that is too long would be folded and seem to fit. If
    // nothing fits, the line is left with the dots alone.
    const TextRules onOneLine{.wordBreak = QvWordBreak::AllLangBreakNoShrink};
    const size_t lineStart = _out.rfind('\n') + 1;
    const auto width = [&] { return TextLayout::CalculatePrintedSize(_out.substr(lineStart) + "...", onOneLine).x; };
    while (_out.size() > lineStart && width() > _lineWidth)
        RemoveLastLetter(_out);
    _out += "...";
}
