/*
 * Shows the dummy at once, then looks every frame whether the requested picture has come. _request
 * is the whole state: empty means that nothing is awaited, and a new Load replaces it.
 */
#include "View/Util/WebPicture.h"

#include "Engine/Draw/Picture.h"
#include "Engine/Ui/UITexture.h"
#include "Engine/Web/WebRequest.h"
#include "View/Util/TextureLoader.h"

COMPONENT(WebPicture)

static constexpr size_t maxBytes = 1 << 20;
static constexpr uint32_t maxSide = 1024;

// Width and height stand at a fixed place. They are read first: a small file may hold a huge picture.
static bool IsSmall(std::string_view png)
{
    constexpr size_t width = 16, height = 20;
    const auto read = [&](size_t place) {
        uint32_t number = 0;
        // The highest byte comes first: 0, 0, 4, 0 gives 1024, which is still allowed. The cast
        // keeps bytes above 127 from turning negative.
        for (size_t i = 0; i < 4; i++)
            number = number << 8 | uint8_t(png[place + i]);
        return number;
    };
    // The length is tested first, so read can't go past the end of a short file.
    return png.size() >= height + 4 && png.size() <= maxBytes && read(width) <= maxSide && read(height) <= maxSide;
}

void WebPicture::Load(const std::string& url)
{
    TextureLoader::Load(*GetObject().Get<UITexture>(), "Images/Common/Dummy");
    const bool isWeb = url.starts_with("https://") || url.starts_with("http://");
    _request = isWeb ? std::make_shared<WebRequest>(WebRequest::Get(url, {.timeout = 15})) : nullptr;
}

void WebPicture::OnFrame()
{
    if (!_request)
        return;
    if (_request->GetReceivedSize() > maxBytes)
        _request = nullptr;
    else if (_request->IsDone()) {
        // Emptied before the reply is used, so each reply is handled once.
        const std::string file = std::exchange(_request, nullptr)->TakeReply().body;
        if (auto picture = IsSmall(file) ? Picture::ReadPng(file) : std::nullopt)
            GetObject().Get<UITexture>()->SetTexture(std::make_shared<Texture>(std::move(*picture)));
    }
}
