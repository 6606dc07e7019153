#pragma once
#include "Engine/Scene/Component.h"

#include <memory>
#include <string>

class WebRequest;

// On a texture widget: shows a picture from the web once it is here. Other addresses, and whatever is no small PNG, leave the
// neutral picture.
class WebPicture : public Component {
public:
    void Load(const std::string& url);
    void OnFrame() override;
    void OnDestroyed() override { _request = nullptr; }

private:
    std::shared_ptr<WebRequest> _request;
    FIELDS_ON(WebPicture, Component)
};
