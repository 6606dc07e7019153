#pragma once
#include <string>

class CharacterModel;

// Commands that the clips of a model carry: "loadSfx Spawn Current 5 1" plays an effect on the model itself, with attachment
// site and attach type. Other targets are those of the effects' own commands.
namespace ModelAnimCmdLineHandler {
    void Execute(CharacterModel& model, const std::string& cmdLine);
}
