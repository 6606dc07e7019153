/*
 * Keeps the size of the drawing area, 1280 by 720 until SetSize replaces it, and saves screen
 * pictures; an empty one fails.
 */
#include "Engine/Draw/Screen.h"

#include "Engine/Draw/Graphics.h"

static int width = 1280, height = 720;

int screen::Width() { return width; }
int screen::Height() { return height; }

void screen::SetSize(int newWidth, int newHeight)
{
    width = newWidth;
    height = newHeight;
}

bool screen::SavePicture(const std::string& path)
{
    const Picture picture = graphics::ReadScreen();
    return picture.width && picture.WritePng(path);
}
