#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Draw/Renderer.h"

// What states of a fight make of a body's surface: stone, sand, a veil, gold. Only copies of the model's materials are
// changed, so that its own look comes back whole. Particles keep theirs.
class BodyLook {
public:
    using Renderers = std::vector<Ref<Renderer>>;

    void Change(const Renderers& renderers, SEShaderFxType type);    // None brings back the model's own
    void SetHiding(const Renderers& renderers, bool doHide);

private:
    void Restore();

    std::vector<std::pair<Ref<Renderer>, MaterialRef>> _own;    // while another look lasts
    std::vector<std::pair<MaterialRef, const Shader*>> _unhidden;
};
