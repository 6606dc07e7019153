/*
 * Turns text into textured quads, one for each letter that has a texture, plus strokes under or
 * through letters. Print lays a line out from x = 0, and EndLine then shifts that line's vertices
 * for the alignment and moves the baseline down. Positions are in units with y pointing up, while
 * glyph sizes are in pixels and are divided by pixelsPerUnit.
 */
#include "Engine/Ui/TextPrinter.h"

#include "Engine/Draw/Font.h"

#include <algorithm>
#include <cmath>

// Letters begin at whole pixels: between two they would blur.
static float ToPixel(float units)
{
    // At 1.5 pixels per unit, 10.4 units are 15.6 pixels, rounded to 16, which is 10.67 units.
    const float scale = TextLayout::state.pixelsPerUnit;
    return std::round(units * scale) / scale;
}

static const Glyph& GlyphOf(char32_t letter)
{
    const auto& state = TextLayout::state;
    return state.font->Get(letter, int(std::lround(float(state.fontSize) * state.pixelsPerUnit)), false);
}

// Letters stand in the middle of the line's height: between capitals and Hangul, which reaches lower.
static float FirstBaseline()
{
    const auto middle = [](char32_t letter) { return GlyphOf(letter).offset.y + GlyphOf(letter).size.y / 2; };
    // If the letters' middle is 6 units above the baseline at size 16, the baseline lies at -(8 +
    // 6) = -14 and the middle at -8, half way down the first line.
    const float letters = (middle('H') + middle(U'가')) / 2 / TextLayout::state.pixelsPerUnit;
    return -ToPixel(float(TextLayout::state.fontSize) / 2 + letters);
}

// The geometry may already hold other quads. Starting behind them keeps EndLine from shifting
// them.
TextPrinter::TextPrinter(UIGeometry& geometry, int visibleChars, const TextRules& rules)
    : _geometry(geometry),
      _visibleChars(visibleChars),
      _rules(rules),
      _baseline(FirstBaseline()),
      _lineStart(geometry.vertices.size())
{
}

void TextPrinter::Print(std::string_view text)
{
    using Kind = TextReader::Kind;
    const bool runsOn = _rules.wordBreak == QvWordBreak::AllLangBreakNoShrink;
    TextReader reader(text);
    for (Kind kind = reader.Next(); kind != Kind::End; kind = reader.Next()) {
        // Only a letter can start a new line, so a blank may stick out. A letter wider than the
        // whole line is still drawn, as _x is 0 then.
        const bool isTooLong = kind == Kind::Letter && _x > 0 && _x + reader.width > TextLayout::state.width + 1;
        if (kind == Kind::LineBreak || (isTooLong && !runsOn))
            EndLine();
        if (kind == Kind::Letter && reader.glyph->texture)
            AddLetter(reader);
        _x += reader.width;
    }
    // The last line has no break behind it but needs its alignment too.
    EndLine();
}

TextPrinter::Ink TextPrinter::FindInk(const TextReader& reader) const
{
    const auto& state = TextLayout::state;
    const bool isColored = reader.glyph->isColored;
    Color color = isColored ? Color{1, 1, 1, state.color.a} : state.color;
    // A marked colour replaces the label's, but both alphas multiply: 0.5 in the mark and 0.5 in
    // the label give 0.25.
    if (const Color* marked = reader.marks.GetColor(); marked && !isColored)
        color = marked->WithAlpha(marked->a * state.color.a);
    const TextureRef& texture = reader.glyph->texture;
    if (isColored || !state.hasGradient)
        return {ForTexture(color, texture), ForTexture(color, texture)};
    return {ForTexture(color * state.gradientBottom, texture), ForTexture(color * state.gradientTop, texture)};
}

void TextPrinter::AddLetter(const TextReader& reader)
{
    const Glyph& glyph = *reader.glyph;
    const float unit = 1 / TextLayout::state.pixelsPerUnit, size = float(TextLayout::state.fontSize);
    // At size 20 a low letter sinks by 2 units and a high one rises by 7.
    const float shift = reader.marks.isLow ? -0.1f * size : reader.marks.isHigh ? 0.35f * size : 0;
    const float left = ToPixel(_x) + glyph.offset.x * unit, right = left + glyph.size.x * unit;
    const float bottom = _baseline + ToPixel(shift) + glyph.offset.y * unit, top = bottom + glyph.size.y * unit;
    const float lean = reader.marks.isItalic ? 0.2f * (top - bottom) : 0;
    const Ink ink = FindInk(reader);

    _geometry.UseTexture(glyph.texture);
    const size_t first = _geometry.vertices.size();
    _geometry.AddQuad(left, bottom, right, top, glyph.uv, ink.bottom);
    // Relies on AddQuad putting the two upper corners second and third. Moving only these slants
    // the letter, by 3 units for a height of 15.
    for (const size_t upper : {first + 1, first + 2}) {
        _geometry.vertices[upper].x += lean;
        _geometry.colors[upper] = ink.top;
    }
    // With visibleChars 3 the fourth letter is the first to collapse. Its quad stays in the
    // geometry, but it gets no stroke.
    if (_visibleChars != -1 && _count >= _visibleChars)
        std::fill_n(_geometry.vertices.begin() + ptrdiff_t(first), 4, Vec3{});
    else if (reader.marks.isUnderlined)
        AddStroke(reader, -0.12f);
    else if (reader.marks.isStruck)
        AddStroke(reader, 0.3f);
    _count++;
}

// Made from the middle of a dash.
void TextPrinter::AddStroke(const TextReader& reader, float height)
{
    const Glyph& dash = GlyphOf('-');
    // An area without size takes one spot of the dash, so the stroke can have any length without
    // stretched ends.
    const Rect ink{dash.uv.x + dash.uv.width / 2, dash.uv.y + dash.uv.height / 2, 0, 0};
    const float size = float(TextLayout::state.fontSize), bottom = _baseline + ToPixel(height * size);
    _geometry.UseTexture(dash.texture);
    // Spans the full advance with its spacing, so the strokes of neighbouring letters meet.
    _geometry.AddQuad(_x, bottom, _x + reader.width, bottom + ToPixel(std::max(1.f, size / 16)), ink, FindInk(reader).bottom);
}

void TextPrinter::EndLine()
{
    const auto& state = TextLayout::state;
    // With width 100 and 60 used, right alignment moves the line by 40 and centring by 20. A line
    // that is too long gives a negative shift.
    const float free = state.width - _x;
    const float shift = state.alignment == TextAlignment::Right ? free : state.alignment == TextAlignment::Center ? free / 2 : 0;
    for (size_t i = _lineStart; i < _geometry.vertices.size(); i++)
        _geometry.vertices[i].x += ToPixel(shift);
    _lineStart = _geometry.vertices.size();
    _x = 0;
    _baseline -= TextLayout::GetLineHeight();
}
