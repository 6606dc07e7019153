/*
 * Turns a text, set directly or looked up by key, into wrapped letters of a fitting size and draws
 * them. Changes to the text or its measures only mark it as old; ProcessText translates, shrinks,
 * wraps and measures when a result is needed, or at once for labels that resize themselves. OnFill
 * prints what it left behind. TextLayout::state is shared by all labels, so UpdateLayoutState must
 * fill it before anything is measured or printed.
 */
#include "Engine/Ui/UILabel.h"

#include "Engine/Draw/Font.h"
#include "Engine/Ui/UIRoot.h"

#include <algorithm>
#include <cmath>

COMPONENT(UILabel)

static constexpr int smallestFontSize = 6;
static constexpr float smallestWhereCut = 0.8f;    // of the font size
static constexpr float endless = 1000000;

// The text and where it comes from

void UILabel::SetText(std::string_view text)
{
    // Stands before the comparison, as even an equal text ends the use of the key; otherwise a
    // later translation could replace it.
    if (mLocalizeOp != LocalizationOp::Never)
        mLocalizeOp = LocalizationOp::FromScript;
    if (text == _text)
        return;
    _text = text;
    if (mQVSymbolEncoding && !text.empty() && texts.interpretSymbols)
        _text = texts.interpretSymbols(_text);
    MarkTextAsChanged();
}

void UILabel::ShowText(std::string_view text)
{
    SetText(text);
    SetActive(!text.empty());
}

std::string UILabel::GetLocalizeKey() const
{
    return mLocalizeOp == LocalizationOp::ByLocalizationKey ? mLocalizeKey : std::string();
}

void UILabel::SetLocalizeKey(std::string_view key)
{
    if (mLocalizeOp != LocalizationOp::Never)
        mLocalizeOp = key.empty() ? LocalizationOp::Undefined : LocalizationOp::ByLocalizationKey;
    mLocalizeKey = key;
    _isTextOld = true;
}

std::string UILabel::TranslateKey() const
{
    if (EnumOf(mLocalDBType).NameOf(int64_t(mLocalDBType)).empty())
        return _text;    // no table has that number
    // Without a translator the key itself is shown. Nothing is stored here, so GetNaturalSize can
    // measure a translation without changing the label.
    const std::string text = texts.translate ? texts.translate(mLocalDBType, mLocalizeKey) : mLocalizeKey;
    return mQVSymbolEncoding && texts.interpretSymbols ? texts.interpretSymbols(text) : text;
}

void UILabel::LocalizeText()
{
    _text = TranslateKey();
    mIsLocalized = true;
}

bool UILabel::NeedsLocalizing() const
{
    return mLocalizeOp == LocalizationOp::ByLocalizationKey && !mIsLocalized && !mLocalizeKey.empty();
}

void UILabel::ReTranslate()
{
    // Does not ask mIsLocalized, unlike NeedsLocalizing, so a label that is translated already is
    // looked up again.
    if (mLocalizeOp != LocalizationOp::ByLocalizationKey || mLocalizeKey.empty())
        return;
    LocalizeText();
    MarkTextAsChanged();
}

bool UILabel::IsLocalizeKeyValid()
{
    // -1 means not asked yet. The answer is kept until ProcessText resets it.
    if (_isLocalizeKeyValid == -1)
        _isLocalizeKeyValid = texts.hasKey && texts.hasKey(mLocalDBType, mLocalizeKey);
    return _isLocalizeKeyValid == 1;
}

UntranslatedTextMarkType UILabel::GetMarkUntranslatedText() const
{
    return texts.marksTranslated && mLocalizeOp != LocalizationOp::Never ? UntranslatedTextMarkType::NeedCheck
                                                                         : UntranslatedTextMarkType::Never;
}

// Looks

void UILabel::SetFontSizeType(FontSizeType type)
{
    if (type == mFontSizeType)
        return;
    mFontSizeType = type;
    // None keeps the size that was set last.
    if (type != FontSizeType::None)
        SetFontSize(FontSizeMap::GetFontSize(type));
}

void UILabel::SetFontSize(int size)
{
    size = std::clamp(size, 0, 256);
    if (size == _fontSize)
        return;
    _fontSize = size;
    MarkTextAsChanged();
}

int UILabel::GetFinalFontSize()
{
    // The size may have been shrunk to fit, which is known only after processing.
    ProcessText();
    return _finalFontSize;
}

void UILabel::SetOverflow(LabelOverflow overflow)
{
    _overflow = overflow;
    MarkTextAsChanged();
}

void UILabel::SetMaxLineCount(int count)
{
    _maxLineCount = count;
    MarkTextAsChanged();
}

void UILabel::SetAlignment(TextAlignment alignment)
{
    _alignment = alignment;
    // Alignment does not alter where lines break, so the text need not be wrapped again.
    MarkAsChanged();
}

void UILabel::SetEffect(LabelEffect effect, Color color, float distance)
{
    _effect = effect;
    _effectColor = color;
    _effectDistance = distance;
    MarkAsChanged();
}

void UILabel::SetEffectColor(Color color) { SetEffect(_effect, color, _effectDistance); }

void UILabel::SetGradient(Color top, Color bottom)
{
    _hasGradient = true;
    _gradientTop = top;
    _gradientBottom = bottom;
    MarkAsChanged();
}

void UILabel::ClearGradient()
{
    _hasGradient = false;
    MarkAsChanged();
}

void UILabel::SetHasSymbols(bool hasSymbols)
{
    _hasSymbols = hasSymbols;
    MarkTextAsChanged();
}

void UILabel::SetVisibleChars(int count)
{
    if (count == mVisibleChars)
        return;
    mVisibleChars = count;
    // Only printing stops at the count. The whole text stays wrapped, so letters keep their lines
    // while more of them appear.
    MarkAsChanged();
}

int UILabel::CountLetters()
{
    ProcessText();
    // ProcessText may have returned at once and left another label's settings in the shared state.
    UpdateLayoutState();
    return TextLayout::CalcPrintCharCnt(_processedText);
}

void UILabel::SetSize(int width, int height)
{
    // Another size can break lines elsewhere, so the text has to be processed again.
    if (width != GetWidth() || height != GetHeight())
        _isTextOld = true;
    UIWidget::SetSize(width, height);
}

// Layout

// What would begin another line, becomes a blank.
static std::string OnOneLine(std::string text, bool hasSymbols)
{
    // The longest break comes first, or a lone "\r" would remain of "\r\n". A written backslash
    // with n counts only where symbols are on.
    for (const std::string_view lineBreak : {"\r\n", "\n", "\\n"})
        if (lineBreak != "\\n" || hasSymbols)
            for (size_t at = 0; (at = text.find(lineBreak, at)) != text.npos;)
                text.replace(at, lineBreak.size(), " ");
    return text;
}

void UILabel::UpdateLayoutState() const
{
    static constexpr TextAlignment byPivot[] = {TextAlignment::Left, TextAlignment::Center, TextAlignment::Right};
    const bool isFree = _overflow == LabelOverflow::ResizeFreely;
    auto& state = TextLayout::state;
    state.font = &Font::Default();
    state.fontSize = _finalFontSize;
    state.pixelsPerUnit = UIRoot::GetPixelsPerUnit();
    state.spacingX = _spacingX;
    state.spacingY = _spacingY;
    state.width = isFree ? endless : float(GetWidth());
    state.height = isFree || _overflow == LabelOverflow::ResizeHeight ? endless : float(GetHeight());
    state.maxLineCount = _maxLineCount;
    state.hasSymbols = _hasSymbols;
    // The pivot's number modulo 3 gives the side: 5 % 3 = 2 is Right.
    state.alignment = _alignment == TextAlignment::Automatic ? byPivot[int(GetPivot()) % 3] : _alignment;
    state.hasGradient = _hasGradient;
    state.gradientTop = _gradientTop;
    state.gradientBottom = _gradientBottom;
}

void UILabel::MarkTextAsChanged()
{
    _isTextOld = true;
    MarkAsChanged();
    // Compares by order, so the position of a new LabelOverflow value decides whether it is
    // processed at once.
    if (_overflow >= LabelOverflow::ResizeFreely)    // whoever asks for its size next must get the new one
        ProcessText();
}

static int GetSmallestFontSize(LabelOverflow overflow, int fontSize)
{
    // A font already below the smallest size keeps its own: size 4 gives 4, size 20 gives 6.
    // Clamped text of size 22 may go down to 18, as 17.6 is rounded up. All others return the full
    // size and so never shrink.
    if (overflow == LabelOverflow::ShrinkContent)
        return std::min(smallestFontSize, fontSize);
    return overflow == LabelOverflow::ClampContent ? int(std::ceil(float(fontSize) * smallestWhereCut)) : fontSize;
}

void UILabel::ProcessText()
{
    // Another scale of the screen also calls for new measuring, even when the text is the same.
    if (!_isTextOld && _pixelsPerUnit == UIRoot::GetPixelsPerUnit())
        return;
    _isTextOld = false;
    _isLocalizeKeyValid = -1;
    if (NeedsLocalizing())
        LocalizeText();
    MarkAsChanged();

    const TextRules rules = GetRules();
    const int smallest = GetSmallestFontSize(_overflow, _fontSize);
    _pixelsPerUnit = UIRoot::GetPixelsPerUnit();
    // Each run starts again from the wanted size, so a text that became shorter can grow back. It
    // must be set before UpdateLayoutState, which copies it.
    _finalFontSize = _fontSize;
    UpdateLayoutState();
    const std::string text = _maxLineCount == 1 ? OnOneLine(_text, _hasSymbols) : _text;
    const WrapOptions options{.useEllipsis = _overflow == LabelOverflow::ClampContent};
    // Tries one size after another until the text fits or the smallest size is reached; what the
    // last try wrapped is kept even if it does not fit.
    while (!text.empty() && !TextLayout::WrapText(text, _processedText, rules, options) && _finalFontSize > smallest)
        TextLayout::state.fontSize = --_finalFontSize;
    // The loop above does not run for an empty text and would leave the former letters standing.
    if (_text.empty())
        _processedText.clear();
    _printedSize = TextLayout::CalculatePrintedSize(_processedText, {{}, false, rules.wordBreak});
    FitWidget();
}

void UILabel::FitWidget()
{
    const int width = int(std::ceil(_printedSize.x)), height = int(std::ceil(_printedSize.y));
    // Calls the base class on purpose: UILabel::SetSize would mark the text as old again and have
    // it processed once more.
    if (_overflow == LabelOverflow::ResizeFreely)
        UIWidget::SetSize(width, height);
    else if (_overflow == LabelOverflow::ResizeHeight)
        UIWidget::SetSize(GetWidth(), height);
}

Vec2 UILabel::GetPrintedSize()
{
    ProcessText();
    return _printedSize;
}

Vec2 UILabel::GetNaturalSize()
{
    UpdateLayoutState();
    // Measures at the wanted size and without a limit to the width, not at the size that shrinking
    // has left.
    TextLayout::state.fontSize = _fontSize;
    TextLayout::state.width = endless;
    const Vec2 size = TextLayout::CalculatePrintedSize(NeedsLocalizing() ? TranslateKey() : _text, GetRules());
    return {std::ceil(size.x), std::ceil(size.y)};
}

bool UILabel::Wrap(std::string_view text, std::string& final, UntranslatedTextMarkType markUntranslatedText) const
{
    return Wrap(text, final, int(endless), markUntranslatedText);
}

bool UILabel::Wrap(std::string_view text, std::string& final, int height, UntranslatedTextMarkType markUntranslatedText) const
{
    UpdateLayoutState();
    // Replaces the endless width that UpdateLayoutState gives a freely resizing label: here lines
    // break at the widget's present width.
    TextLayout::state.width = float(GetWidth());
    TextLayout::state.height = float(height);
    return TextLayout::WrapText(text, final, {markUntranslatedText, mCustomBold, mQvWordBreak});
}

Vec3 UILabel::FindPlaceBehind(std::string_view beginning) const
{
    std::string wrapped;
    Wrap(beginning, wrapped, UntranslatedTextMarkType::Never);
    const std::string_view lastLine = std::string_view(wrapped).substr(wrapped.rfind('\n') + 1);
    // At least one line high, so that an empty beginning has a place, too.
    const float height = std::max(TextLayout::CalculatePrintedSize(wrapped).y, float(_finalFontSize));
    const float x = TextLayout::CalculatePrintedSize(lastLine).x;
    // From the top-left corner down to the middle of the last line: two lines of 20, printed 40
    // high, give 10 - 40 = -30. The corner is that of the whole text, so the caret stays on its
    // line. _printedSize and _finalFontSize are those of the last ProcessText.
    return GetTextCorner(std::max(height, _printedSize.y)) + Vec3{x, float(_finalFontSize) / 2 - height};
}

// Drawing

// The top-left corner of the text, which stands in its widget as the pivot says.
Vec3 UILabel::GetTextCorner(float printedHeight) const
{
    const Rect rect = GetDrawingRect();
    // In a rect 100 high with 40 printed, a pivot offset of 1 leaves the text at the top, 0.5
    // moves it down by 30 and 0 by 60.
    return {rect.x, rect.y + rect.height - std::round((rect.height - printedHeight) * (1 - GetPivotOffset().y))};
}

// Letters blur when they begin between two pixels of the screen.
Vec3 UILabel::ToPixel(Vec3 local) const
{
    const Ref<UIRoot> root = UIRoot::First();
    if (!root || !GetObject().IsBelow(root->GetObject()))
        return local;
    const UIPlace place = UIPlace::In(&root->GetObject(), GetObject());
    const Vec3 at = place.Point(local);
    // The shift is measured in the root's space but added in the label's own. That agrees only
    // where the label is neither turned nor scaled against the root; others stay as they are.
    return place.right == Vec3{1, 0, 0} ? local + UIRoot::ToPixel(at) - at : local;
}

void UILabel::OnFill(UIGeometry& geometry)
{
    ProcessText();
    if (_processedText.empty())
        return;
    UpdateLayoutState();
    TextLayout::state.color = GetDrawColor();
    // Letters are aligned within this width. In the endless one, centred or right-aligned text
    // would land far outside the widget.
    TextLayout::state.width = _overflow == LabelOverflow::ResizeFreely ? _printedSize.x : float(GetWidth());
    const size_t first = geometry.vertices.size();
    TextLayout::Print(_processedText, geometry, mVisibleChars, {{}, false, mQvWordBreak});

    const Vec3 corner = ToPixel(GetTextCorner(_printedSize.y));
    // Printing places letters relative to the text's corner; only those added just now are moved
    // there.
    for (size_t i = first; i < geometry.vertices.size(); i++)
        geometry.vertices[i] += corner;
    if (_effect != LabelEffect::None)
        AddEffect(geometry);
}

// Copies of all letters in another colour stand behind them.
void UILabel::AddEffect(UIGeometry& geometry) const
{
    // The first eight serve thin outlines; thick ones show gaps between them.
    static constexpr Vec2 offsets[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1.4f, 0}, {-1.4f, 0}, {0, 1.4f}, {0, -1.4f},
        {1.3f, 0.54f}, {0.54f, 1.3f}, {-0.54f, 1.3f}, {-1.3f, 0.54f}, {-1.3f, -0.54f}, {-0.54f, -1.3f}, {0.54f, -1.3f},
        {1.3f, -0.54f}};
    constexpr float thick = 3;
    // Static, so its vectors keep their memory between calls; labels must therefore be filled one
    // at a time.
    static UIGeometry letters;
    letters = geometry;
    geometry.Clear();
    const Color color = ForTexture(_effectColor.WithAlpha(_effectColor.a * GetFinalAlpha()), letters.runs.back().texture);
    // A distance of 2 makes 8 copies, a distance of 3 makes 16.
    const size_t outline = _effectDistance < thick ? 8 : std::size(offsets);
    const size_t copyCount = _effect == LabelEffect::Shadow ? 1 : outline;
    // One pass more than there are copies: the last adds the letters themselves, unmoved and in
    // their own colours, after everything that stands behind them.
    for (size_t copy = 0; copy <= copyCount; copy++) {
        const size_t start = geometry.vertices.size();
        // Runs count vertices from the start of the geometry: with 12 vertices a copy, a run at 4
        // begins at 16 in the second.
        for (const UIGeometry::Run& run : letters.runs)
            geometry.runs.push_back({start + run.start, run.texture});
        geometry.vertices.insert(geometry.vertices.end(), letters.vertices.begin(), letters.vertices.end());
        geometry.uvs.insert(geometry.uvs.end(), letters.uvs.begin(), letters.uvs.end());
        geometry.colors.insert(geometry.colors.end(), letters.colors.begin(), letters.colors.end());
        if (copy == copyCount)
            break;
        for (size_t i = start; i < geometry.vertices.size(); i++) {
            geometry.vertices[i] += Vec3{offsets[copy].x, offsets[copy].y} * _effectDistance;
            geometry.colors[i] = color;
        }
    }
}

void UILabel::OnUpdateWidget() { ProcessText(); }

void UILabel::OnCreated()
{
    // A size type overrules the stored font size before anything is measured.
    if (mFontSizeType != FontSizeType::None)
        _fontSize = FontSizeMap::GetFontSize(mFontSizeType);
}

void UILabel::OnFirstFrame()
{
    // ProcessText may have translated already if somebody asked for the size before the first
    // frame.
    if (!NeedsLocalizing())
        return;
    LocalizeText();
    MarkTextAsChanged();
}
