#pragma once
#include "Engine/Base/Ref.h"

#include <string>

class UiCtrl;

// Opens a screen by the name of its id, or any other layout by its name, with sample content. None when there is no such thing.
Ref<UiCtrl> ShowScreen(const std::string& name);

// Prints id, layout and class of each screen that has the text in one of them.
void PrintScreens(const std::string& text);

// Draws every screen that has a class into a picture of the folder, with sample content. Returns how many went wrong.
int DrawGallery(const std::string& folder);

// The keys that screens have asked for so far and that no file of texts has. Keys made of parts are found in no other way.
void PrintMissingTexts();
