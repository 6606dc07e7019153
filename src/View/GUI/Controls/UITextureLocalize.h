#pragma once
#include "Engine/Ui/UITexture.h"

// Shows the picture of the player's language: titles with letters painted in. Chosen once, when it first shows.
class UITextureLocalize : public Component {
public:
    void OnFirstFrame() override;

private:
    Ref<UITexture> _tex;           // null: the one beside it
    std::string _texPathFormat;    // "Images/Banners/Title_{0}" with "Kor", "Eng"…
    FIELDS_ON(UITextureLocalize, Component, _texPathFormat)
    MAYBE(UITextureLocalize, _tex)
};
