#pragma once
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Texture.h"

// What cameras draw on: a colour and a depth for every pixel, with smooth edges. The result ends in a texture, which
// owns its canvas.
class Canvas {
public:
    explicit Canvas(const Texture& result);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    void Begin();     // what is drawn from now on goes here
    void Finish();    // brings the drawn picture into the result
    void ShowInWindow(int width, int height) const;
    Picture Read() const;

private:
    int _width, _height;
    uint32_t _drawn = 0, _finished = 0;    // framebuffers
    uint32_t _color = 0, _depth = 0;
};
