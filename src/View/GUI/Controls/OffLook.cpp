#include "Engine/Ui/UILabel.h"
#include "View/GUI/Controls/UISmartButton.h"

// On a button in a strong colour, which would turn to mud where others get darker: while it is disabled it wears another
// sprite, and its texts another colour.
class OffLook : public Component {
public:
    // The labels' own colours belong to the button, which darkens them.
    void OnCreated() override
    {
        for (const Ref<UILabel>& label : GetObject().FindAllDown<UILabel>(true))
            if (label->GetColor() == text) {
                label->SetColor({});
                label->SetGradient(text, text);
                _labels.push_back(label);
            }
    }

    void OnLateFrame() override
    {
        const Ref<UISmartButton> button = GetObject().Get<UISmartButton>();
        const Ref<UISprite> face = GetObject().Get<UISprite>();
        if (!button || !face || button->IsButtonEnabled() == _isOn)
            return;
        _isOn = !_isOn;
        if (_isOn) {
            face->SetSpriteName(_onSprite);
        } else {
            _onSprite = face->GetSpriteName();
            face->SetSpriteName(offSprite);
        }
        const Color color = _isOn ? text : offText;
        for (const Ref<UILabel>& label : _labels)
            if (label)
                label->SetGradient(color, color);
    }

    Color text, offText;
    std::string offSprite;

private:
    bool _isOn = true;
    std::string _onSprite;
    std::vector<Ref<UILabel>> _labels;
    FIELDS_ON(OffLook, Component, text, offText, offSprite)
};

COMPONENT(OffLook)
