#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/Component.h"

// A hero, monster or speaker as a figure on a game board: a body with a head and hands that float beside it, what it wears and
// carries, and a coin as its base. Builds and parts stand in content/Figures, the poses are driven by the animator beside it.
class Figure : public Component {
public:
    static constexpr const char* shader = "QV Model/CH_MatCap_Diffuse_Rim";

    std::string build = "slim";    // slim, armoured, robe, broad, or a monster's own
    float height = 1.8f;           // of a bare head's top
    Color cloth = Color::Rgb(0x5aa2f0), skin = Color::Rgb(0xf0c89c), hair = Color::Rgb(0x3c2415), accent = Color::Rgb(0xe6b450);
    std::vector<std::string> parts;    // what stays with it: hair, hat, tools
    std::string wear;                  // on the body; a costume changes it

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
    const std::vector<Part>& GetParts() const;    // shared: nobody changes their meshes

    void OnCreated() override;
    void OnLateFrame() override;

private:
    std::vector<Part> MakeParts() const;
    void AddCapsule();
    void AddPart(const Part& part);
    void TakePose(const struct Pose& pose);

    std::vector<Ref<MeshRenderer>> _renderers;
    Ref<Object> _body;    // carries everything but the base
    Ref<Object> _head, _hand, _leftHand, _leftWing, _rightWing;
    Ref<Object> _base, _shadow;
    float _risen = 1;
    FIELDS_ON(Figure, Component, build, height, cloth, skin, hair, accent, parts, wear, _renderers, _body, _head, _hand,
        _leftHand, _leftWing, _rightWing, _base, _shadow)
    METHODS(Figure, Rise)
};
