#include "Engine/Draw/Screen.h"

#include "Engine/Draw/Graphics.h"

static int width = 1280, height = 720;

int screen::Width() { return width; }
int screen::Height() { return height; }

void screen::SetSize(int newWidth, int newHeight)
{
    if (newWidth == width && newHeight == height)
        return;
    width = newWidth;
    height = newHeight;
    onResized.Raise();
}

bool screen::SavePicture(const std::string& path)
{
    const Picture picture = graphics::ReadScreen();
    return picture.width && picture.WritePng(path);
}
