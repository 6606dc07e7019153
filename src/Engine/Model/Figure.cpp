/*
 * Builds a figure out of named bones, each an object with a mesh of solids, and moves them by a
 * pose every late frame. Builds and parts are read from content on first need; the meshes made
 * from them are kept by build, parts and colours for equal figures to share. OnCreated hangs the
 * bones below a body object, fills in those that effects look for, and remembers the ones that
 * TakePose turns. The body's scale carries the figure's height, so measures below it are in figure
 * heights.
 */
#include "Engine/Model/Figure.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Model/Pose.h"
#include "Engine/Model/Shadow.h"
#include "Engine/Model/Solid.h"
#include "Engine/Scene/Animator.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"

#include <map>

COMPONENT(Figure)

// Effects find every bone, also those that a build does not name. They stand below the body or another bone.
struct EffectBone {
    const char *name, *below;
    float height;
};
// A bone must come after the one it hangs from: LeftWeapon needs LeftHand to exist already.
static constexpr EffectBone effectBones[] = {{"Center", "Body", 0.45f}, {"Hit", "Body", 0.45f}, {"Top", "Body", 1.05f},
    {"Neck", "Body", 0.62f}, {"Pelvis", "Body", 0.2f}, {"Head", "Body", 0.8f}, {"LeftHand", "Body", 0.35f},
    {"RightHand", "Body", 0.35f}, {"LeftWeapon", "LeftHand", 0.2f}, {"RightWeapon", "RightHand", 0.2f}};
static constexpr float riseSeconds = 0.35f;

// A piece of the body that moves by itself, with its solids. Measures are in figure heights.
struct FigureBone {
    float at[3] = {};
    std::vector<std::string> solids;
    FIELDS(FigureBone, at, solids)
    Vec3 GetPlace() const { return {at[0], at[1], at[2]}; }
};
struct FigureBuild {
    float radius = 0.25f;         // of the capsule that touches hit
    float girth = 1;              // what is worn on the torso is made for a slim one and let out by this
    TextMap<FigureBone> bones;    // "Base" stands still, all others move with the body
    FIELDS(FigureBuild, radius, girth, bones)
};
using FigurePart = TextMap<std::vector<std::string>>;    // solids that it adds to a bone

struct FigureTexts {
    TextMap<FigureBuild> builds;
    TextMap<FigurePart> parts;
};

static std::optional<FigureTexts> texts;

// Bodies that were built already, by all that makes them: the same hero comes again and again.
static std::map<std::string, std::vector<Figure::Part>> known;
static void ForgetBodies() { known.clear(); }

// Changed content makes both the texts and the bodies out of date. Unloading drops just the
// bodies, which can be made again from the texts.
AT_START([] {
    assets::onChanged.Add([] { texts.reset(); });
    assets::onChanged.Add<ForgetBodies>();
    assets::onUnloadUnused.Add<ForgetBodies>();
})

template<class T> static void ReadAll(std::string_view folder, TextMap<T>& all)
{
    // When two files use the same name, the one read later replaces the other.
    for (const std::string& path : assets::List(folder))
        for (auto& [name, text] : LoadContentJson<TextMap<T>>(path))
            all[name] = std::move(text);
}

static const FigureTexts& Texts()
{
    if (!texts) {
        texts.emplace();
        ReadAll("Figures/Builds", texts->builds);
        ReadAll("Figures/Parts", texts->parts);
    }
    return *texts;
}

// An unknown name is logged and answered with an empty entry, so callers need no check: a misspelt
// part adds nothing, and an unknown build has no bones but still a radius of 0.25.
template<class T> static const T& FindText(const TextMap<T>& all, const std::string& name)
{
    static const T none;
    const T* found = all.Find(name);
    if (!found)
        enginelog::Error("No such build or part of a figure: " + name);
    return found ? *found : none;
}

// Widens what is worn by the girth, sideways and in depth but not in height, and joins it to the
// torso's mesh.
static void Dress(Mesh& torso, const Mesh& worn, float girth)
{
    const uint32_t first = uint32_t(torso.vertices.size());
    for (MeshVertex vertex : worn.vertices) {
        vertex.position = Scaled(vertex.position, {girth, 1, girth});
        torso.vertices.push_back(vertex);
    }
    // Indices count from the start of the joined mesh: after 10 torso corners, index 3 becomes 13.
    for (const uint32_t index : worn.indices)
        torso.indices.push_back(first + index);
    torso.MarkAsChanged();
}

// Whatever MakeParts reads from the figure has to be in the key, else figures that differ would
// get each other's body. Height and shader are left out because they are applied per object. The
// reference holds until ForgetBodies runs.
const std::vector<Figure::Part>& Figure::GetParts() const
{
    std::string key = build + ' ' + wear;
    for (const std::string& part : parts)
        key += ' ' + part;
    for (const Color& color : {cloth, skin, hair, accent})
        key += ' ' + std::to_string(PackColor(color));
    std::vector<Part>& body = known[key];
    if (body.empty())
        body = MakeParts();
    return body;
}

std::vector<Figure::Part> Figure::MakeParts() const
{
    // Colours are baked into the corners through these names; "dark" is derived from the cloth, so
    // it follows a change of clothes.
    const Solid::Palette palette = [this](std::string_view name) -> std::optional<Color> {
        const std::pair<std::string_view, Color> colors[] = {{"cloth", cloth}, {"skin", skin}, {"hair", hair}, {"accent", accent},
            {"team", Color::Rgb(0xf3b94d)}, {"dark", cloth * Color{0.72f, 0.72f, 0.76f}}};
        const auto found = std::ranges::find(colors, name, &std::pair<std::string_view, Color>::first);
        return found == std::end(colors) ? std::nullopt : std::optional(found->second);
    };
    const FigureBuild& body = FindText(Texts().builds, build);
    // A copy, because parts add their solids to the bones and the shared build must stay as it was
    // read.
    TextMap<FigureBone> bones = body.bones;
    std::vector<std::string> worn;
    std::vector<std::string> all = parts;
    if (!wear.empty())
        all.push_back(wear);
    for (const std::string& part : all)
        for (const auto& [bone, solids] : FindText(Texts().parts, part)) {
            // Solids for the torso are held back so that girth widens them alone and not the
            // build's own torso. Without a "Torso" bone in the build they are not used.
            std::vector<std::string>& list = bone == "Torso" ? worn : bones[bone].solids;
            list.insert(list.end(), solids.begin(), solids.end());
        }
    std::vector<Part> made;
    for (const auto& [name, bone] : bones) {
        made.push_back({name, BuildSolids(bone.solids, "figure " + build, palette), bone.GetPlace()});
        if (name == "Torso")
            Dress(*made.back().mesh, *BuildSolids(worn, "figure " + build, palette), body.girth);
    }
    return made;
}

// A height of 2 and a build radius of 0.25 give a capsule of radius 0.5 with its centre at 1,
// standing on the ground. A collider that is already there is reused and overwritten.
void Figure::AddCapsule()
{
    Collider& capsule = GetObject().GetOrAdd<Collider>();
    capsule.shape = Collider::Shape::Capsule;
    capsule.height = height;
    capsule.radius = FindText(Texts().builds, build).radius * height;
    capsule.center = {0, height / 2, 0};
}

void Figure::AddPart(const Part& part)
{
    // The base hangs on the figure itself, so leaning, lifting and stretching the body leave it on
    // the ground.
    const bool isBase = part.bone == "Base";
    const Ref<Object> bone = world::Create(part.bone, isBase ? &GetObject() : _body.Get());
    bone->SetLocalPosition(part.at);
    // A bone without solids still counts as a place for effects and as a parent.
    if (part.mesh->vertices.empty())
        return;
    // The mesh is in figure heights: a base reaching 0.3 to the side on a figure 2 high gives
    // 0.72.
    if (isBase)
        AddShadow(GetObject(), part.mesh->GetBounds().max.x * height * 1.2f);
    MeshRenderer& renderer = bone->Add<MeshRenderer>();
    renderer.isSkinned = true;
    renderer.SetMesh(part.mesh);
    renderer.SetMaterial(materials::Plain(shader));
    _renderers.push_back(renderer);
}

void Figure::OnCreated()
{
    if (_body)    // a copy of a figure that was built already
        return;
    AddCapsule();
    _body = world::Create("Body", &GetObject());
    for (const Part& part : GetParts())
        AddPart(part);
    // Bones named by the build win. Afterwards Head and both hands exist in any case, which is why
    // TakePose uses them unchecked but asks for wings and base.
    for (const EffectBone& bone : effectBones)
        if (!GetBone(bone.name))
            world::Create(bone.name, GetBone(bone.below).Get())->SetLocalPosition({0, bone.height, 0});
    _head = GetBone("Head");
    _hand = GetBone("RightHand");
    _leftHand = GetBone("LeftHand");
    _leftWing = GetBone("LeftWing");
    _rightWing = GetBone("RightWing");
    // Base and shadow stand beside the body, where GetBone does not search.
    _base = GetObject().FindChild("Base");
    _shadow = GetObject().FindChild("Shadow");
    // Gives the body its scale at once; until then it would have the size of one figure height. It
    // needs the bones found above.
    TakePose({});
}

Ref<Object> Figure::GetBone(std::string_view bone) const { return _body ? _body->FindDeep(bone) : Ref<Object>(); }

// Restarts the growth from the ground, which OnLateFrame completes within 0.35 seconds of game
// time.
void Figure::Rise() { _risen = 0; }

void Figure::OnLateFrame()
{
    _risen = std::min(1.f, _risen + clocks.gameDelta / riseSeconds);
    const Ref<Animator> animator = GetObject().Get<Animator>();
    // Without an animator the figure rests in the default pose.
    TakePose(animator ? Pose::At(animator->GetPose(), animator->GetCurrent().normalizedTime) : Pose{});
}

void Figure::TakePose(const Pose& pose)
{
    // Width shrinks with the root of the stretch, so the volume stays the same: at height 2 a
    // stretch of 0.64 gives 1.28 high and 2.5 wide. The lower bound of 0.1 keeps the division from
    // blowing up.
    const float high = pose.stretch * _risen * height, wide = height / std::sqrt(std::max(pose.stretch, 0.1f));
    _body->SetLocalPosition(Vec3{0, pose.lift, pose.ahead} * height);
    _body->SetLocalRotation(Quat::Euler({pose.lean, pose.spin, pose.roll}));
    // At the start of a rise the height is 0, and a scale of 0 could not be inverted.
    _body->SetLocalScale({wide, std::max(high, 0.001f), wide});
    _head->SetLocalRotation(Quat::Euler({pose.nod, 0, 0}));
    _hand->SetLocalRotation(Quat::Euler({pose.swing, 0, 0}));
    _leftHand->SetLocalRotation(Quat::Euler({pose.left, 0, 0}));
    // The wings turn by opposite angles to beat as mirror images; if one is missing, neither
    // moves.
    if (_leftWing && _rightWing) {
        _leftWing->SetLocalRotation(Quat::Euler({0, 0, -pose.flap}));
        _rightWing->SetLocalRotation(Quat::Euler({0, 0, pose.flap}));
    }
    // The base lies outside the scaled body and needs the height here, while the shadow was
    // already given it in AddPart.
    if (_base)
        _base->SetLocalScale(Vec3{1, 1, 1} * (height * pose.base));
    if (_shadow)
        _shadow->SetLocalScale(Vec3{1, 1, 1} * pose.base);
}
