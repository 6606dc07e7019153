#pragma once
#include "View/Effect/Sfx.h"

// One-line commands that clips carry, words with a single space between them:
//
//   show Glow                              and hide: a widget of the effect
//   particleBurst Sparks 12                at once, all below that object
//   particleRestart Sparks
//   modelAnim {hero} 2                     the special action of that number
//   modelAnim {hero} DoCast 1              a trigger of the animator, and which variant
//   fadeout 1 white                        the whole screen, in so many seconds; black without the colour
//   fadein 1
//   loadSfx Spawn Enemy1 3 4               an effect on an actor, a beacon or "Camera": attachment site, attach type
namespace SfxCmdLineHandler {
    void Execute(Ref<Sfx> sfx, const std::string& cmdLine);    // without an effect: only the last three
}
