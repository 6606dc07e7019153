#pragma once
#include "Engine/Ui/TextReader.h"

// Breaks one text into lines of the layout's width.
class TextWrapper {
public:
    TextWrapper(const TextRules& rules, WrapOptions options);
    bool Wrap(std::string_view text, std::string& finalText);

private:
    bool AddLetter(const TextReader& reader);    // false when there is no line left for it
    bool StartLine(size_t at);
    void EndWord();
    void CutWithEllipsis();

    const TextRules& _rules;
    const WrapOptions _options;
    const float _lineWidth = TextLayout::state.width;
    const int _lineLimit = TextLayout::GetLineLimit();

    std::string _out;
    std::vector<std::string_view> _colors;    // open at the present place
    int _lineCount = 1;
    float _filledWidth = 0, _wordWidth = 0;    // of the line up to the present word, and of that word
    size_t _wordStart = 0;
    bool _wasEastern = false, _fits = true;
};
