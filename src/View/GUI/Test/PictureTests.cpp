/*
 * Four small scenes about pictures and effects: scaling an illustration, copying a texture into an
 * atlas, showing text through an effect, and reading a colour under a finger. They work
 * independently, mostly from clicks or from OnInit. The colour scene has the longest path: a press
 * is filtered to its own picture, the touch is turned into a share of the drawn area, and that
 * share into a pixel whose red value goes to the log.
 */
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "View/Effect/Sfx.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/SimpleTextureAtlas.h"
#include "View/GUI/Controls/UISmartButton.h"

#include <memory>

// How the large pictures of heroes look at other sizes.
class ImageScaleTest : public UiCtrl {
public:
    void OnInit() override
    {
        ShowPicture();
        OnClickScaleTo1();
    }
    void OnClickChangeImage()
    {
        // Wraps around: after the fourth picture comes the first again.
        _picture = (_picture + 1) % int(std::size(pictures));
        ShowPicture();
    }
    // The inverse of the Lerp in OnSlide: (1 - 0.5) / (2 - 0.5) is a third, and a third of the way
    // from 0.5 to 2 is 1. It stays right if the limits change, as long as they differ.
    void OnClickScaleTo1() { _slider->SetValue((1 - smallest) / (largest - smallest)); }
    void OnSlide()
    {
        const float scale = Lerp(smallest, largest, _slider->GetValue());
        _tex->GetObject().SetLocalScale({scale, scale, 1});
        _scaleLb->SetText(Format("Scale:{0:F2}", scale));
    }

private:
    static constexpr const char* pictures[] = {"GR_084_m", "GR_110_m", "GR_028_m", "GR_078_m"};
    static constexpr float smallest = 0.5f, largest = 2;
    void ShowPicture() { _tex->SetTexture(std::string("Images/Illust/Battle/") + pictures[_picture]); }

    Ref<UITexture> _tex;
    Ref<UISlider> _slider;
    Ref<UILabel> _scaleLb;
    int _picture = 0;
    FIELDS_ON(ImageScaleTest, UiCtrl, _tex, _slider, _scaleLb)
    METHODS(ImageScaleTest, OnClickChangeImage, OnClickScaleTo1, OnSlide)
};
COMPONENT(ImageScaleTest)

// One picture in a cell of an atlas.
class TextureAtlasTest : public UiCtrl {
public:
    void OnInit() override
    {
        constexpr int atlasSize = 256, cellSize = 128;
        // Cells half as wide as the atlas leave room for two by two. The atlas is a member because
        // a local one would be destroyed at the end of OnInit, while the widget still shows its
        // render target.
        _atlas = std::make_unique<SimpleTextureAtlas>("test", atlasSize, cellSize);
        _atlas->Register(0, _sourceTex->GetTexture());
        _atlasTexDebugging->SetTexture(_atlas->GetRenderTarget());
    }

private:
    Ref<UITexture> _sourceTex, _atlasTexDebugging;
    std::unique_ptr<SimpleTextureAtlas> _atlas;
    FIELDS_ON(TextureAtlasTest, UiCtrl, _sourceTex, _atlasTexDebugging)
};
COMPONENT(TextureAtlasTest)

// Texts that effects carry.
class TestScene001 : public UiCtrl {
public:
    void OnClickButton() { ShowMessage("OnClick"); }
    void OnLongTouchButton()
    {
        // There may be no current button, so the pointer is tested first; the message then says
        // false.
        const bool isPressed = UISmartButton::current && UISmartButton::current->IsPressed();
        ShowMessage(Format("OnLongTouch: {0}", isPressed));
    }

private:
    static void ShowMessage(const std::string& text)
    {
        // If the effect can't be loaded, no message appears.
        if (const Ref<Sfx> message = SfxManager::Get().LoadSfxById("BasicPopupMsg"))
            message->SetParam(0, text);
    }
    FIELDS_ON(TestScene001, UiCtrl)
    METHODS(TestScene001, OnClickButton, OnLongTouchButton)
};
COMPONENT(TestScene001)

// Tells the colour below a finger.
class TestDoubleETC : public UiCtrl {
public:
    void OnInit() override
    {
        Listen(UICamera::onPress, [this](Object* pressed, bool isDown) {
            // Releases and presses on other objects end here too, so both are sorted out.
            if (isDown && pressed == &_uiTexToPick->GetObject())
                TellColor();
        });
    }

private:
    void TellColor() const
    {
        const TextureRef texture = _uiTexToPick->GetTexture();
        const Rect shown = _uiTexToPick->GetDrawingRect();
        // Going into the picture's own space takes its position, rotation and scale into account,
        // so the drawn rectangle can be compared with the touch.
        const Vec3 place = _uiTexToPick->GetObject().ToLocal(UICamera::CurrentTouch()->worldPoint);
        const Vec2 share{(place.x - shown.x) / shown.width, (place.y - shown.y) / shown.height};
        // A touch outside the drawn area has no pixel.
        if (!texture || !Rect{0, 0, 1, 1}.Contains(share))
            return;
        const int width = texture->GetWidth(), height = texture->GetHeight();
        // The share counts y from below and the pixel rows count from above, hence 1 - share.y.
        // With a height of 100, a share of 0.25 gives row 75; a share of 0 would give row 100,
        // which min brings back to 99.
        const int x = int(share.x * float(width)), row = std::min(int((1 - share.y) * float(height)), height - 1);
        // Four bytes make a pixel, and red is the first. For a width of 64, row 2 and x 3 the
        // index is 4 * (128 + 3) = 524.
        const uint8_t red = texture->GetPixels().at(4 * (size_t(row) * size_t(width) + size_t(x)));
        const Vec2 finger = UICamera::CurrentTouch()->position;
        // The position is logged as a share of 720 by 1280, and red as a value from 0 to 1.
        QvDebug::Log(Format("OnPress {0}, {1} color({2})", finger.x / 720, finger.y / 1280, float(red) / 255));
    }

    Ref<UITexture> _uiTexToPick;
    FIELDS_ON(TestDoubleETC, UiCtrl, _uiTexToPick)
};
COMPONENT(TestDoubleETC)
