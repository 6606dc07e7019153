#pragma once
#include "Engine/Ui/FontSizeMap.h"
#include "Engine/Ui/LocalDBType.h"
#include "Engine/Ui/TextLayout.h"
#include "Engine/Ui/UIWidget.h"

// What happens to a text that is larger than its label: smaller letters; "..." at its end; the label grows.
ENUM(LabelOverflow, uint8_t, ShrinkContent, ClampContent, ResizeFreely, ResizeHeight)
ENUM(LabelEffect, uint8_t, None, Shadow, Outline)

// What the text tables do for labels. The game fills it in when it starts; without it a key shows itself.
struct LabelTexts {
    std::function<std::string(LocalDBType, const std::string& key)> translate;
    std::function<bool(LocalDBType, std::string_view key)> hasKey;
    std::function<std::string(const std::string&)> interpretSymbols;
    bool marksTranslated = false;    // translated texts carry text_markers
};

// A text: written by code, or the text of a key in the player's language.
class UILabel : public UIWidget {
public:
    enum class LocalizationOp : int32_t { Undefined, ByLocalizationKey, FromScript, Never };
    static inline LabelTexts texts;

    const std::string& GetText() const { return _text; }
    void SetText(std::string_view text);
    void ShowText(std::string_view text);         // hides the label when there is none
    std::string GetLocalizeKey() const;           // empty unless the text comes from a key
    void SetLocalizeKey(std::string_view key);    // none: an empty one. Looked up when the text is next needed;
                                                  // where a key showed before, ReTranslate shows the new one
    LocalizationOp GetLocalizeOp() const { return mLocalizeOp; }
    void SetLocalizeOp(LocalizationOp op) { mLocalizeOp = op; }
    void ReTranslate();
    bool IsLocalizeKeyValid();
    UntranslatedTextMarkType GetMarkUntranslatedText() const;

    FontSizeType GetFontSizeType() const { return mFontSizeType; }
    void SetFontSizeType(FontSizeType type);
    int GetFontSize() const { return _fontSize; }
    void SetFontSize(int size);    // 0 to 256
    int GetFinalFontSize();        // at which the text fits
    bool GetCustomBold() const { return mCustomBold; }
    void SetCustomBold(bool bold) { mCustomBold = bold; }
    LabelOverflow GetOverflow() const { return _overflow; }
    void SetOverflow(LabelOverflow overflow);
    void SetMaxLineCount(int count);
    void SetAlignment(TextAlignment alignment);
    void SetEffect(LabelEffect effect, Color color = {0, 0, 0, 1}, float distance = 1);
    void SetEffectColor(Color color);
    void SetGradient(Color top, Color bottom);
    void ClearGradient();

    void SetHasSymbols(bool hasSymbols);    // whether [marks] are read; not in what players type
    void SetVisibleChars(int count);        // -1: all
    int CountLetters();                     // that are printed

    // Breaks any text as this label would. True when it fits; without a height it may have any number of lines.
    bool Wrap(std::string_view text, std::string& final, UntranslatedTextMarkType markUntranslatedText) const;
    bool Wrap(std::string_view text, std::string& final, int height, UntranslatedTextMarkType markUntranslatedText) const;
    Vec2 GetPrintedSize();
    Vec3 FindPlaceBehind(std::string_view beginning) const;    // where the text would go on; local, in the middle of the line
    Vec2 GetNaturalSize() override;                            // on as few lines as it has
    void UpdateLayoutState() const;                            // hands this label's settings to TextLayout

    void SetSize(int width, int height) override;
    TextureRef GetTexture() const override { return nullptr; }    // the letters say it themselves
    void OnFill(UIGeometry& geometry) override;
    void OnUpdateWidget() override;
    void OnCreated() override;
    void OnFirstFrame() override;

protected:
    void MarkTextAsChanged();
    std::string _text;
    int mVisibleChars = -1;

private:
    void LocalizeText();
    bool NeedsLocalizing() const;
    std::string TranslateKey() const;
    void ProcessText();
    void FitWidget();
    void AddEffect(UIGeometry& geometry) const;
    Vec3 GetTextCorner(float printedHeight) const;
    Vec3 ToPixel(Vec3 local) const;
    TextRules GetRules() const { return {GetMarkUntranslatedText(), mCustomBold, mQvWordBreak}; }

    FontSizeType mFontSizeType = FontSizeType::None;
    LocalizationOp mLocalizeOp = LocalizationOp::Undefined;
    std::string mLocalizeKey;
    bool mQVSymbolEncoding = false;
    LocalDBType mLocalDBType = LocalDBType::UI;
    bool mIsLocalized = false;
    bool mCustomBold = false;
    QvWordBreak mQvWordBreak = QvWordBreak::None;
    int _fontSize = 18;
    LabelOverflow _overflow = LabelOverflow::ShrinkContent;
    TextAlignment _alignment = TextAlignment::Automatic;
    int _maxLineCount = 0;
    float _spacingX = 0, _spacingY = 0;
    bool _hasSymbols = true;
    LabelEffect _effect = LabelEffect::None;
    Color _effectColor{0, 0, 0, 1};
    float _effectDistance = 1;
    bool _hasGradient = false;
    Color _gradientTop, _gradientBottom;

    int _isLocalizeKeyValid = -1;
    bool _isTextOld = true;
    std::string _processedText;
    int _finalFontSize = 18;
    float _pixelsPerUnit = 1;
    Vec2 _printedSize;
    FIELDS_ON(UILabel, UIWidget, _text, mFontSizeType, mLocalizeOp, mLocalizeKey, mQVSymbolEncoding, mLocalDBType, mIsLocalized,
        mCustomBold, mQvWordBreak, mVisibleChars, _fontSize, _overflow, _alignment, _maxLineCount, _spacingX, _spacingY,
        _hasSymbols, _effect, _effectColor, _effectDistance, _hasGradient, _gradientTop, _gradientBottom)
    METHODS(UILabel, GetText, SetText, GetFontSize, SetFontSize)
    ALIASES(UILabel, "size=_fontSize", "bold=mCustomBold", "table=mLocalDBType", "lines=_maxLineCount", "breaks=mQvWordBreak")
};
