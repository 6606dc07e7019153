#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/Component.h"

// A stand-in for a hero, monster or speaker, as on a game board: a body, a head with hair and dot eyes, a tool at the right
// hand and a coin as its base. The builds stand in content/Figures, the poses are driven by the animator beside it.
class Figure : public Component {
public:
    static constexpr const char* shader = "QV Model/CH_MatCap_Diffuse_Rim";

    std::string build = "human";    // human, brute, beast, flyer, machine, gate
    float height = 1.8f;
    Color cloth = Color::Rgb(0x5aa2f0), skin = Color::Rgb(0xf0c89c), hair = Color::Rgb(0x3c2415);
    std::string weapon = "none";    // sword, staff, bow, shield, axe, none

    const std::vector<Ref<MeshRenderer>>& GetRenderers() const { return _renderers; }
    // Where effects are attached: Center, Head, LeftWeapon, RightWeapon, Hit, Top, LeftHand, RightHand, Neck, Pelvis.
    Ref<Object> GetBone(std::string_view bone) const;
    void Rise();    // out of its base, as when it is put on the board

    // The parts alone, in the place and pose in which they stand at rest.
    struct Part {
        std::string bone;
        MeshRef mesh;
        Vec3 at;
    };
    std::vector<Part> MakeParts() const;

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void AddCapsule();
    void AddPart(const Part& part);
    void TakePose(const struct Pose& pose);

    std::vector<Ref<MeshRenderer>> _renderers;
    Ref<Object> _body, _head, _hand;    // the body carries everything but the base
    Ref<Object> _base, _shadow;
    float _risen = 1;
    FIELDS_ON(Figure, Component, build, height, cloth, skin, hair, weapon, _renderers, _body, _head, _hand, _base, _shadow)
    METHODS(Figure, Rise)
};
