#pragma once
#include <string>

// Draws every screen that has a class into a picture of the folder, with sample content. Returns how many went wrong.
int DrawGallery(const std::string& folder);
