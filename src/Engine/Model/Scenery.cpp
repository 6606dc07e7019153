/*
 * Turns the lines of a landscape into one mesh and a second one for its flat shadows. Rebuild
 * hands each text to ReadLine, which gives a SceneryLine of solids and settings, and
 * SceneryBuilder adds its copies along an arc, scattered or in a grid. Colours are looked up only
 * while copies are added, so both steps read the props through Texts(). Errors travel as
 * std::runtime_error up to Rebuild, which logs them and goes on with the next line.
 */
#include "Engine/Model/Scenery.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Draw/Words.h"
#include "Engine/Model/Solid.h"
#include "Engine/Scene/World.h"

#include <numbers>
#include <random>
#include <stdexcept>

COMPONENT(Scenery)

struct SceneryProps {
    TextMap<std::string> colors;
    TextMap<std::vector<std::string>> props;
    FIELDS(SceneryProps, colors, props)
};

// Loaded at the first use and dropped whenever assets change, so pointers into it must not be kept
// beyond a build.
static std::optional<SceneryProps> texts;
AT_START([] { assets::onChanged.Add([] { texts.reset(); }); })

static const SceneryProps& Texts()
{
    if (!texts)
        texts = LoadContentJson<SceneryProps>("Scenery/Props");
    return *texts;
}

// ---- One line ----

struct SceneryLine {
    std::vector<Solid> solids;
    Vec3 at;
    float turn = 0, size = 1;
    int countX = 1, countZ = 1, scatterCount = 0, arcCount = 0;
    Vec2 step{1, 1}, scatterArea, arcHeadings;
    float arcRadius = 0;
    float vary = 0, shade = 0, shadow = 0;
    TextMap<std::string> tints;
};

// Fewer or more numbers than count throw, so the callers may index the result without a test;
// "11x44" with 'x' gives 11 and 44.
static std::vector<float> ReadNumbers(std::string_view text, char separator, size_t count)
{
    const std::string_view whole = text;
    std::vector<float> numbers;
    while (!text.empty()) {
        const auto number = ParseDouble(TakeUntil(text, separator));
        if (!number)
            break;
        numbers.push_back(float(*number));
    }
    if (numbers.size() != count || !text.empty())
        throw std::runtime_error("not " + std::to_string(count) + " numbers: " + std::string(whole));
    return numbers;
}

static void ReadWord(SceneryLine& line, std::string_view key, std::string_view value)
{
    if (key == "at") {
        const auto at = ReadNumbers(value, ',', 3);
        line.at = {at[0], at[1], at[2]};
    } else if (key == "grid") {
        const auto counts = ReadNumbers(value, 'x', 2);
        line.countX = int(counts[0]);
        line.countZ = int(counts[1]);
    } else if (key == "step") {
        const auto step = ReadNumbers(value, 'x', 2);
        line.step = {step[0], step[1]};
    } else if (key == "scatter") {
        const auto area = ReadNumbers(value, ',', 3);
        line.scatterCount = int(area[0]);
        line.scatterArea = {area[1], area[2]};
    } else if (key == "arc") {
        const auto arc = ReadNumbers(value, ',', 4);
        line.arcCount = int(arc[0]);
        line.arcRadius = arc[1];
        line.arcHeadings = {arc[2], arc[3]};
    } else {
        const std::pair<std::string_view, float&> numbers[] = {
            {"turn", line.turn}, {"size", line.size}, {"vary", line.vary}, {"shade", line.shade}, {"shadow", line.shadow}};
        for (const auto& [name, number] : numbers)
            if (name == key) {
                number = ReadNumbers(value, ',', 1)[0];
                return;
            }
        // Any key left over names a colour to replace, which FindColor looks up before all others.
        line.tints[key] = value;
    }
}

// A solid keeps its measures and colour; everything else is the line's.
static SceneryLine ReadLine(std::string_view text)
{
    SceneryLine line;
    std::string solid;
    const std::string name(TakeWord(text));
    const std::vector<std::string>* prop = Texts().props.Find(name);
    while (!text.empty()) {
        const std::string_view word = TakeWord(text);
        const size_t equals = word.find('=');
        // A turn with commas is the solid's own, about three axes, and goes on to Solid::Parse;
        // turn=45 turns the whole copy, and at= always belongs to the line.
        if (equals != std::string_view::npos && !(word.starts_with("turn=") && word.find(',') != std::string_view::npos))
            ReadWord(line, word.substr(0, equals), word.substr(equals + 1));
        else
            solid.append(" ").append(word);
    }
    if (!prop)
        line.solids.push_back(Solid::Parse(name + solid));
    else
        for (const std::string& part : *prop)
            line.solids.push_back(Solid::Parse(part));
    return line;
}

// ---- Building ----

namespace {

    // Lives for one Rebuild. The generator starts from the same seed, so the same lines give the
    // same landscape; a line that draws more or fewer numbers than before shifts the random copies
    // of the lines after it.
    class SceneryBuilder {
    public:
        SceneryBuilder(const TextMap<std::string>& colors, Mesh& mesh, Mesh& shadows)
            : _colors(colors),
              _mesh(mesh),
              _shadows(shadows)
        {
        }

        // An arc goes before scatter, and scatter before the grid, whose default of 1x1 gives the
        // single copy of a plain line.
        void Add(const SceneryLine& line)
        {
            if (line.arcCount > 0)
                return AddArc(line);
            for (int i = 0; i < line.scatterCount; i++)
                AddCopy(line, line.at + Vec3{Around(line.scatterArea.x), 0, Around(line.scatterArea.y)}, line.turn);
            // Counts along x first: with grid=11x44 the copy of i = 12 stands in column 1 of row
            // 1, both counted from 0.
            for (int i = 0; line.scatterCount == 0 && i < line.countX * line.countZ; i++)
                AddCopy(line, line.at + Vec3{float(i % line.countX) * line.step.x, 0, float(i / line.countX) * line.step.y},
                    line.turn);
        }

    private:
        float Around(float distance) { return std::uniform_real_distribution<float>(-distance, distance)(_random); }

        void AddArc(const SceneryLine& line)
        {
            for (int i = 0; i < line.arcCount; i++) {
                // Both ends are used: 5 copies from -90 to 90 stand at -90, -45, 0, 45 and 90, and
                // a single one stands halfway. From 0 to 360 the first and the last fall together.
                const float part = line.arcCount > 1 ? float(i) / float(line.arcCount - 1) : 0.5f;
                const float heading = Lerp(line.arcHeadings.x, line.arcHeadings.y, part);
                AddCopy(line, line.at + Quat::Euler({0, heading, 0}) * Vec3{0, 0, line.arcRadius}, heading + line.turn);
            }
        }

        void AddCopy(const SceneryLine& line, Vec3 at, float turn)
        {
            const float size = line.size * (1 + Around(line.vary));
            if (line.vary > 0)
                turn += Around(180);
            // Counted before the colours are looked up, since Choose picks by it.
            _copy++;
            const float light = 1 + Around(line.shade);
            const Quat turned = Quat::Euler({0, turn, 0});
            float width = 0;
            // Solids are added about the origin and unscaled; the vertices from here on are this
            // copy's and are moved below.
            const size_t first = _mesh.vertices.size();
            for (const Solid& solid : line.solids) {
                width = std::max({width, solid.size.x, solid.size.z});
                const Color color = FindColor(line, solid.color);
                solid.AddTo(_mesh, {color.r * light, color.g * light, color.b * light, color.a});
            }
            // The size is the same along all axes, so normals need only the turn.
            for (size_t i = first; i < _mesh.vertices.size(); i++) {
                _mesh.vertices[i].position = at + turned * (_mesh.vertices[i].position * size);
                _mesh.vertices[i].normal = turned * _mesh.vertices[i].normal;
            }
            if (line.shadow > 0)
                AddShadow(at, width / 2 * size, line.shadow * size);
        }

        Color FindColor(const SceneryLine& line, const std::string& name) const
        {
            std::string_view text = name;
            // The nearest table wins: the line, the landscape, then the props. What it gives is
            // not looked up again, and a name that none of them holds is read as a colour itself.
            for (const TextMap<std::string>* colors : {&line.tints, &_colors, &Texts().colors})
                if (const std::string* found = colors->Find(name)) {
                    text = *found;
                    break;
                }
            if (const auto color = ParseColor(Choose(text)))
                return *color;
            throw std::runtime_error("no such colour: " + name);
        }

        // The same one for all solids of a copy.
        std::string_view Choose(std::string_view colors) const
        {
            const auto count = uint32_t(std::ranges::count(colors, '|')) + 1;
            // The upper bits of the product scatter neighbouring copies. With two colours copy 1
            // gives 40503, which is odd, and drops the first; copy 2 gives 15470 and keeps it.
            for (uint32_t i = _copy * 2654435761u >> 16; i % count > 0; i--)
                TakeUntil(colors, '|');
            return TakeUntil(colors, '|');
        }

        // A drop on the floor that grows thinner with the distance.
        void AddShadow(Vec3 at, float radius, float length)
        {
            constexpr int corners = 14;
            const Vec3 away = Vec3{0.62f, 0, 0.3f}.Normalized(), side{-away.z, 0, away.x};
            const uint32_t first = uint32_t(_shadows.vertices.size());
            for (int i = 0; i < corners; i++) {
                const float angle = float(i) / corners * 2 * std::numbers::pi_v<float>;
                // In front the outline is drawn out to length and narrowed to 0.8 of the radius;
                // behind, it reaches back 0.7 of the radius.
                const float along = std::cos(angle), across = std::sin(angle) * radius * (along > 0 ? 0.8f : 1.0f);
                const Vec3 corner = at + away * (along > 0 ? along * length : along * radius * 0.7f) + side * across;
                // Lifted off the floor so that the two do not flicker through each other.
                _shadows.vertices.push_back({corner + Vec3{0, 0.012f, 0}, {}, PackColor({0.04f, 0.07f, 0.16f, 1}), {0, 1, 0}});
            }
            // A fan from the first corner, 12 triangles; the later corner comes first so that they
            // face upwards.
            for (uint32_t i = 2; i < corners; i++)
                for (const uint32_t index : {first, first + i, first + i - 1})
                    _shadows.indices.push_back(index);
        }

        const TextMap<std::string>& _colors;
        Mesh &_mesh, &_shadows;
        std::minstd_rand _random{7};
        uint32_t _copy = 0;
    };

}

void Scenery::OnCreated()
{
    ChooseMaterial("QV Model/BG_Uber_Mat");
    Rebuild();
}

void Scenery::Rebuild()
{
    const auto mesh = std::make_shared<Mesh>(), shadows = std::make_shared<Mesh>();
    SceneryBuilder builder(colors, *mesh, *shadows);
    for (const std::string& part : parts) {
        try {
            builder.Add(ReadLine(part));
        } catch (const std::runtime_error& failure) {
            enginelog::Error(GetObject().name + ": " + failure.what() + " in \"" + part + "\"");
        }
    }
    SetMesh(mesh);
    // An older child is kept and filled again even when no shadows are left, or the former ones
    // would remain.
    Ref<Object> below = GetObject().FindChild("Shadows");
    if (!below && !shadows->vertices.empty())
        below = world::Create("Shadows", &GetObject());
    if (!below)
        return;
    MeshRenderer& renderer = below->GetOrAdd<MeshRenderer>();
    renderer.SetMesh(shadows);
    // A material of its own, because the tint carries this landscape's opacity.
    auto material = std::make_shared<Material>(shaders::Find("QV Model/Shadow"));
    material->SetColor(PropertyOf("_TintColor"), {1, 1, 1, shadowOpacity});
    renderer.SetMaterial(std::move(material));
}
