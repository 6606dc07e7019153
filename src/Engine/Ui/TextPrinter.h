#pragma once
#include "Engine/Ui/TextReader.h"

// Turns one text that is already broken into lines into quads.
class TextPrinter {
public:
    TextPrinter(UIGeometry& geometry, int visibleChars, const TextRules& rules);
    void Print(std::string_view text);

private:
    struct Ink {
        Color bottom, top;
    };
    Ink FindInk(const TextReader& reader) const;
    void AddLetter(const TextReader& reader);
    void AddStroke(const TextReader& reader, float height);    // under or through a letter
    void EndLine();

    UIGeometry& _geometry;
    const int _visibleChars;
    const TextRules& _rules;
    int _count = 0;
    float _x = 0, _baseline;
    size_t _lineStart;
};
