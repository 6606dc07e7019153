/*
 * Keeps bare pointers in order of adding, which decides between otherwise equal calls.
 */
#include "Engine/Draw/DrawList.h"

static std::vector<UIDrawCall*> calls;

void drawlist::Add(UIDrawCall* call) { calls.push_back(call); }
void drawlist::Remove(UIDrawCall* call) { std::erase(calls, call); }
const std::vector<UIDrawCall*>& drawlist::All() { return calls; }
