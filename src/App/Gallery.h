#pragma once
#include <string>

// Opens a screen by the name of its id, or any other layout by its name, with sample content. False when there is none.
bool ShowScreen(const std::string& name);

// Draws every screen that has a class into a picture of the folder, with sample content. Returns how many went wrong.
int DrawGallery(const std::string& folder);

// The keys that screens have asked for so far and that no file of texts has. Keys made of parts are found in no other way.
void PrintMissingTexts();
