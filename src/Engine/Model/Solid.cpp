/*
 * Builds meshes from short texts such as "box 1x0.2x1 grass at=0,1,0". Solid::Parse reads the
 * measures and checks the name against three static tables: rows of a profile, flat plates and
 * tubes. AddTo then runs a SolidBuilder, and a second, mirrored one for a pair, which appends
 * vertices and faces to the mesh it is given. Profiles and plates are described in a unit space
 * and stretched by AddCorner, while tubes are worked out in real measures. BuildSolids does this
 * for a list of texts and logs those it cannot use.
 */
#include "Engine/Model/Solid.h"

#include "Engine/Base/Log.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Words.h"

#include <numbers>
#include <stdexcept>

// A shape is a list of rows from bottom to top, in a space one wide, one high and one deep.
struct Row {
    // y goes from 0 at the foot to 1 at the top, so a solid stands on its place instead of being
    // centred there.
    float y, left, right;    // a round shape uses `right` as its radius
};
struct SolidShape {
    std::string_view name;
    int sides;        // around the axis; 0: flat rows, as deep everywhere
    bool isSmooth;    // upwards
    std::vector<Row> rows;
};

// A plate cut along a line that goes round clockwise and is seen whole from its middle.
struct Plate {
    std::string_view name;
    Vec2 middle;
    std::vector<Vec2> outline;
};

// A tube whose thickness is the depth of the solid.
struct Tube {
    std::string_view name;
    enum Course { Bend, Circle, Rainbow } course;    // from upright to sideways; round on the floor; over `at`
    float (*thickness)(float way);                   // 0 at its start, 1 at its end
};

// from and to are parts of a half circle from the lowest point to the highest: 0 to 1 is a whole
// ball, 0.5 to 1 its upper half. Gives steps + 1 rows.
static std::vector<Row> ArcRows(float from, float to, int steps)
{
    std::vector<Row> rows;
    for (int i = 0; i <= steps; i++) {
        const float angle = (from + (to - from) * i / steps) * std::numbers::pi_v<float>;
        rows.push_back({0.5f - std::cos(angle) / 2, 0, std::sin(angle) / 2});
    }
    return rows;
}

static std::vector<Row> DomeRows()
{
    std::vector<Row> rows = ArcRows(0.5f, 1, 8);
    for (Row& row : rows)
        row.y = row.y * 2 - 1;
    return rows;
}

// A strip bent sideways: 0.02 wide at both ends, where the bend is 0, and 0.16 in the middle, from
// 0.36 to 0.52.
static std::vector<Row> BowRows()
{
    std::vector<Row> rows;
    for (int i = 0; i <= 20; i++) {
        const float angle = i / 20.f * std::numbers::pi_v<float>, bend = std::sin(angle);
        rows.push_back({0.5f - std::cos(angle) / 2, bend * 0.86f - 0.5f, bend - 0.5f + 0.02f});
    }
    return rows;
}

static std::vector<Row> MoonRows()
{
    std::vector<Row> rows = BowRows();
    // right + 0.48 is the bend of the bow again. A flatter inner edge leaves the middle 0.4 thick,
    // from 0.12 to 0.52, while the tips keep 0.02.
    for (Row& row : rows)
        row.left = (row.right + 0.48f) * 0.62f - 0.5f;
    return rows;
}

static std::vector<Vec2> StarOutline(int points, float inner)
{
    std::vector<Vec2> outline;
    for (int i = 0; i < points * 2; i++) {
        // Tips and notches alternate clockwise from the top: five points make ten corners, 36
        // degrees apart, about the middle at (0, 0.5).
        const float angle = i * std::numbers::pi_v<float> / points, radius = i % 2 ? inner : 0.5f;
        outline.push_back({std::sin(angle) * radius, std::cos(angle) * radius + 0.5f});
    }
    return outline;
}

static const std::vector<Plate>& Plates()
{
    static const std::vector<Plate> plates{
        {"star", {0, 0.5f}, StarOutline(5, 0.23f)},
        {"spark", {0, 0.5f}, StarOutline(4, 0.13f)},
        {"bolt", {0, 0.52f}, {{0.3f, 1}, {0.1f, 0.6f}, {0.45f, 0.62f}, {-0.25f, 0}, {-0.06f, 0.42f}, {-0.45f, 0.4f}, {-0.1f, 1}}},
        // From its root at the body outwards.
        {"batwing", {0.34f, 0.62f},
            {{0.2f, 0.92f}, {0.42f, 1}, {1, 0.72f}, {0.79f, 0.53f}, {0.88f, 0.2f}, {0.59f, 0.34f}, {0.5f, 0}, {0.3f, 0.26f},
                {0, 0.1f}, {0, 0.5f}}},
    };
    return plates;
}

static const std::vector<Tube>& Tubes()
{
    static const std::vector<Tube> tubes{
        {"horn", Tube::Bend, [](float way) { return 1 - way; }},
        {"tail", Tube::Bend, [](float way) { return std::sqrt(std::sin((0.1f + 0.9f * way) * std::numbers::pi_v<float>)); }},
        {"ring", Tube::Circle, [](float) { return 1.f; }},
        {"arc", Tube::Rainbow, [](float way) { return std::sin(way * std::numbers::pi_v<float>); }},
    };
    return tubes;
}

// The table stays as it is after its first use, so the pointers from FindShape remain good. Round
// shapes with fewer than eight sides get no lids: the hexagon closes its top with a last row of
// radius 0.
static const std::vector<SolidShape>& Shapes()
{
    static const std::vector<SolidShape> shapes{
        {"box", 0, false, {{0, -0.5f, 0.5f}, {1, -0.5f, 0.5f}}},
        {"roof", 0, false, {{0, -0.5f, 0.5f}, {1, 0, 0}}},
        {"blade", 0, false, {{0, -0.5f, 0.5f}, {0.86f, -0.5f, 0.5f}, {1, 0, 0}}},
        {"shield", 0, false, {{0, 0, 0}, {0.2f, -0.3f, 0.3f}, {0.5f, -0.47f, 0.47f}, {0.7f, -0.5f, 0.5f}, {1, -0.5f, 0.5f}}},
        {"bow", 0, false, BowRows()},
        {"moon", 0, false, MoonRows()},
        {"leaf", 0, false,
            {{0, -0.06f, 0.06f}, {0.2f, -0.34f, 0.34f}, {0.42f, -0.5f, 0.5f}, {0.62f, -0.44f, 0.44f}, {0.82f, -0.24f, 0.24f},
                {1, 0, 0}}},
        {"axe", 0, false,
            {{0, -0.2f, 0.2f}, {0.35f, -0.24f, 0.24f}, {0.72f, -0.4f, 0.4f}, {0.86f, -0.5f, 0.5f}, {0.95f, -0.3f, 0.3f},
                {1, 0, 0}}},
        {"pyramid", 4, false, {{0, 0, std::numbers::sqrt2_v<float> / 2}, {1, 0, 0}}},
        {"cylinder", 32, false, {{0, 0, 0.5f}, {1, 0, 0.5f}}},
        {"cone", 20, false, {{0, 0, 0.5f}, {1, 0, 0}}},
        {"stump", 32, false, {{0, 0, 0.5f}, {1, 0, 0.34f}}},
        {"stone", 7, false, {{0, 0, 0.36f}, {0.3f, 0, 0.5f}, {0.78f, 0, 0.4f}, {1, 0, 0}}},
        {"crystal", 6, false, {{0, 0, 0.3f}, {0.62f, 0, 0.5f}, {1, 0, 0}}},
        {"hexagon", 6, false, {{0, 0, 0.5f}, {1, 0, 0.5f}, {1, 0, 0}}},
        {"sphere", 32, true, ArcRows(0, 1, 16)},
        {"dot", 10, true, ArcRows(0, 1, 6)},
        {"dome", 32, true, DomeRows()},
        {"gown", 32, true,
            {{0, 0, 0.5f}, {0.06f, 0, 0.5f}, {0.3f, 0, 0.445f}, {0.55f, 0, 0.375f}, {0.76f, 0, 0.31f}, {0.9f, 0, 0.23f},
                {0.97f, 0, 0.12f}, {1, 0, 0}}},
        {"bell", 32, true,
            {{0, 0, 0.5f}, {0.12f, 0, 0.5f}, {0.3f, 0, 0.48f}, {0.5f, 0, 0.44f}, {0.68f, 0, 0.385f}, {0.82f, 0, 0.31f},
                {0.92f, 0, 0.22f}, {0.98f, 0, 0.11f}, {1, 0, 0}}},
    };
    return shapes;
}

template<class Shape> static const Shape* FindShape(const std::vector<Shape>& shapes, std::string_view name)
{
    const auto found = std::ranges::find(shapes, name, &Shape::name);
    return found == shapes.end() ? nullptr : &*found;
}

static Vec3 ReadVector(std::string_view text, char separator)
{
    const std::string_view whole = text;
    float numbers[3];
    for (float& number : numbers) {
        const auto read = ParseDouble(TakeUntil(text, separator));
        if (!read)
            throw std::runtime_error("not three numbers: " + std::string(whole));
        number = float(*read);
    }
    return {numbers[0], numbers[1], numbers[2]};
}

// Shape and measures come first, in this order; the rest may stand in any order, and of several
// colour words the last counts. Throws std::runtime_error for an unknown shape or unreadable
// numbers.
Solid Solid::Parse(std::string_view text)
{
    Solid solid;
    solid.shape = TakeWord(text);
    if (!FindShape(Shapes(), solid.shape) && !FindShape(Plates(), solid.shape) && !FindShape(Tubes(), solid.shape))
        throw std::runtime_error("no such shape: " + solid.shape);
    solid.size = ReadVector(TakeWord(text), 'x');
    while (!text.empty()) {
        const std::string_view word = TakeWord(text);
        if (word.starts_with("at="))
            solid.at = ReadVector(word.substr(3), ',');
        else if (word.starts_with("turn="))
            solid.turn = ReadVector(word.substr(5), ',');
        else if (word == "both")
            solid.isPair = true;
        else if (!word.empty())
            solid.color = word;
    }
    return solid;
}

namespace {

    // Adds the faces of one solid, moved to its place. Seen from outside their corners go round clockwise.
    class SolidBuilder {
    public:
        SolidBuilder(Mesh& mesh, const Solid& solid, uint32_t color, bool isMirrored)
            : _mesh(mesh),
              _solid(solid),
              _turn(Quat::Euler(solid.turn)),
              _color(color),
              _isMirrored(isMirrored)
        {
        }

        void Add()
        {
            if (const Plate* plate = FindShape(Plates(), _solid.shape))
                return AddPlate(*plate);
            if (const Tube* tube = FindShape(Tubes(), _solid.shape))
                return AddTube(*tube);
            // Parse refuses names that no table holds, so for a parsed solid this last lookup
            // finds its shape.
            const SolidShape& shape = *FindShape(Shapes(), _solid.shape);
            shape.sides ? AddRound(shape) : AddFlat(shape.rows);
        }

    private:
        void AddFlat(const std::vector<Row>& rows)
        {
            for (size_t i = 0; i + 1 < rows.size(); i++) {
                const Row &a = rows[i], &b = rows[i + 1];
                const float height = b.y - a.y;
                AddQuad({a.left, a.y, -0.5f}, {b.left, b.y, -0.5f}, {b.right, b.y, -0.5f}, {a.right, a.y, -0.5f}, {0, 0, -1});
                AddQuad({a.right, a.y, 0.5f}, {b.right, b.y, 0.5f}, {b.left, b.y, 0.5f}, {a.left, a.y, 0.5f}, {0, 0, 1});
                // The normal stands across the sloping edge: on a roof the left edge goes 0.5 in
                // and 1 up, which gives (-1, 0.5).
                AddQuad({a.left, a.y, 0.5f}, {b.left, b.y, 0.5f}, {b.left, b.y, -0.5f}, {a.left, a.y, -0.5f},
                    {-height, b.left - a.left, 0});
                AddQuad({a.right, a.y, -0.5f}, {b.right, b.y, -0.5f}, {b.right, b.y, 0.5f}, {a.right, a.y, 0.5f},
                    {height, a.right - b.right, 0});
            }
            // The ends of the profile. Starting from the other side for the lower one turns its
            // corners round, so that it faces down; a ridge gives a quad without area.
            for (const bool isTop : {false, true}) {
                const Row& row = isTop ? rows.back() : rows.front();
                const float near = isTop ? -0.5f : 0.5f;
                AddQuad({row.left, row.y, near}, {row.left, row.y, -near}, {row.right, row.y, -near}, {row.right, row.y, near},
                    {0, isTop ? 1.f : -1.f, 0});
            }
        }

        // Takes the shape by value because it may change the number of sides. Stacks rings from
        // row to row, then closes the ends.
        void AddRound(SolidShape shape)
        {
            if (_solid.size.x > 6 && shape.sides > 8)
                shape.sides *= 3;    // a whole island
            const std::vector<Row>& rows = shape.rows;
            if (shape.sides < 8)
                return AddFacets(shape);
            uint32_t low = 0;
            for (size_t i = 0; i + 1 < rows.size(); i++) {
                // Smooth shapes go on from the ring before, so light runs over the row; others
                // start each segment with a ring of its own, whose different normals keep the edge
                // sharp.
                if (i == 0 || !shape.isSmooth)
                    low = AddRing(shape, rows[i], Slope(shape, i, i));
                const uint32_t high = AddRing(shape, rows[i + 1], Slope(shape, i, i + 1));
                for (uint32_t side = 0; side < uint32_t(shape.sides); side++)
                    AddIndices(low + side + 1, high + side + 1, high + side, low + side);
                low = high;
            }
            for (const bool isTop : {false, true}) {
                const Row& row = isTop ? rows.back() : rows.front();
                if (row.right == 0)
                    continue;
                const uint32_t ring = AddRing(shape, row, {0, isTop ? 1.f : -1.f});
                // Quads from the ring's first corner, each going two sides further: with 32 sides,
                // 15 of them fill the lid. The underside swaps two corners to face down.
                for (uint32_t side = 1; side + 1 < uint32_t(shape.sides); side += 2)
                    AddIndices(ring, ring + side + (isTop ? 0 : 2), ring + side + 1, ring + side + (isTop ? 2 : 0));
            }
        }

        void AddPlate(const Plate& plate)
        {
            const auto at = [](Vec2 point, float depth) { return Vec3{point.x, point.y, depth}; };
            for (size_t i = 0; i < plate.outline.size(); i++) {
                const Vec2 a = plate.outline[i], b = plate.outline[(i + 1) % plate.outline.size()];
                // The last corner stands twice, so the quad's second triangle has no area and the
                // first is one piece of the fan.
                AddQuad(at(plate.middle, -0.5f), at(a, -0.5f), at(b, -0.5f), at(b, -0.5f), {0, 0, -1});
                AddQuad(at(plate.middle, 0.5f), at(b, 0.5f), at(a, 0.5f), at(a, 0.5f), {0, 0, 1});
                AddQuad(at(a, -0.5f), at(a, 0.5f), at(b, 0.5f), at(b, -0.5f), {a.y - b.y, b.x - a.x, 0});
            }
        }

        struct TubePlace {
            Vec3 middle, across, along;    // the last two lie in its cut
        };
        // way goes from 0 to 1 along the tube. Results are in real measures, so a tube's cut stays
        // round however the solid is stretched; across and along have length 1.
        TubePlace PlaceOnTube(Tube::Course course, float way) const
        {
            const Vec3 size = _solid.size;
            const float turns = course == Tube::Circle ? 1 : course == Tube::Bend ? 0.25f : 0.5f;
            const float angle = way * turns * 2 * std::numbers::pi_v<float>, sine = std::sin(angle), cosine = std::cos(angle);
            // Half the depth is kept free at the edge for the tube itself: 2x2x0.2 puts the middle
            // line at 0.9 and the ring's outer edge at 1.
            if (course == Tube::Circle)
                return {{sine * (size.x - size.z) / 2, 0, cosine * (size.y - size.z) / 2}, {sine, 0, cosine}, {0, 1, 0}};
            // A bend starts at the origin and ends size.x aside; a rainbow starts at -size.x / 2
            // and comes down at size.x / 2, with its top over the origin.
            const float width = course == Tube::Bend ? size.x : size.x / 2, start = course == Tube::Bend ? 0 : -width;
            return {{start + (1 - cosine) * width, sine * size.y, 0}, Vec3{size.y * cosine, -width * sine, 0}.Normalized(),
                {0, 0, 1}};
        }

        // Lays rings of 13 vertices along the course and joins each to the one before. The points
        // already have their size, so they go to AddVertex and not through AddCorner. The ends get
        // no lids.
        void AddTube(const Tube& tube)
        {
            constexpr uint32_t sides = 12;
            const int steps = tube.course == Tube::Circle ? 48 : 16;
            for (int step = 0; step <= steps; step++) {
                const float way = float(step) / steps, radius = _solid.size.z / 2 * tube.thickness(way);
                const auto [middle, across, along] = PlaceOnTube(tube.course, way);
                for (uint32_t side = 0; side <= sides; side++) {
                    const float turn = side * 2 * std::numbers::pi_v<float> / sides;
                    const Vec3 normal = across * std::sin(turn) + along * std::cos(turn);
                    AddVertex(middle + normal * radius, {way, float(side) / sides}, normal);
                }
                // At the first step there is no ring before, so low means nothing yet and the loop
                // below adds no faces.
                const uint32_t high = uint32_t(_mesh.vertices.size()) - sides - 1, low = high - sides - 1;
                for (uint32_t side = 0; side < sides && step > 0; side++)
                    AddIndices(low + side + 1, high + side + 1, high + side, low + side);
            }
        }

        // Few sides are flat, each with a normal of its own.
        void AddFacets(const SolidShape& shape)
        {
            for (int side = 0; side < shape.sides; side++) {
                const Vec2 from = Around(shape, float(side)), to = Around(shape, side + 1.f), out = Around(shape, side + 0.5f);
                const auto corner = [](Vec2 way, const Row& row) { return Vec3{way.x * row.right, row.y, way.y * row.right}; };
                for (size_t i = 0; i + 1 < shape.rows.size(); i++) {
                    const Row &low = shape.rows[i], &high = shape.rows[i + 1];
                    const Vec2 slope = Slope(shape, i, i);
                    AddQuad(corner(to, low), corner(to, high), corner(from, high), corner(from, low),
                        {out.x * slope.x, slope.y, out.y * slope.x});
                }
            }
        }

        uint32_t AddRing(const SolidShape& shape, const Row& row, Vec2 slope)
        {
            const uint32_t first = uint32_t(_mesh.vertices.size());
            // One corner more than there are sides: the last lies on the first, so that faces can
            // use side + 1 without wrapping round.
            for (int side = 0; side <= shape.sides; side++) {
                const Vec2 way = Around(shape, float(side));
                AddCorner({way.x * row.right, row.y, way.y * row.right}, {way.x * slope.x, slope.y, way.y * slope.x});
            }
            return first;
        }

        static Vec2 Around(const SolidShape& shape, float side)
        {
            // Half a side on, a pyramid's corners lie at 45 degrees, and its radius of sqrt(2) / 2
            // brings them to 0.5 along x and z.
            const float start = shape.sides == 4 ? 0.5f : 0;    // four sides look along the axes
            const float angle = (side + start) / shape.sides * 2 * std::numbers::pi_v<float>;
            return {std::sin(angle), std::cos(angle)};
        }

        // Outwards and upwards parts of the normal of segment i at a row; smooth shapes take the mean of both segments there.
        static Vec2 Slope(const SolidShape& shape, size_t segment, size_t row)
        {
            // The segment's direction turned by a right angle: a cone going in 0.5 and up 1 gives
            // (1, 0.5), shortened to length 1.
            const auto of = [&](size_t i) {
                const Vec2 along{shape.rows[i + 1].right - shape.rows[i].right, shape.rows[i + 1].y - shape.rows[i].y};
                return Vec2{along.y, -along.x} * (1 / along.Length());
            };
            const size_t last = shape.rows.size() - 2;
            if (!shape.isSmooth)
                return of(segment);
            // At the first and last row both terms are the same segment. The sum is not halved,
            // since AddVertex normalizes it.
            return of(std::min(row, last)) + of(row > 0 ? row - 1 : 0);
        }

        void AddCorner(Vec3 point, Vec3 normal)
        {
            const Vec3 size = _solid.size;
            // A normal is divided where the point is multiplied, or it would lean off a stretched
            // face: a roof slope of (1, 0.5) at size 4x1 becomes (0.25, 0.5), at right angles to
            // the edge (-2, 1). No size may be 0.
            const Vec3 stretched{normal.x / size.x, normal.y / size.y, normal.z / size.z};
            AddVertex(Scaled(point, size), {point.x + 0.5f, point.y}, stretched);
        }

        void AddVertex(Vec3 point, Vec2 texturePlace, Vec3 normal)
        {
            Vec3 place = _solid.at + _turn * point, out = (_turn * normal).Normalized();
            // Mirrors at x = 0 of the whole model, after turn and place, so at=0.3,1,0 puts the
            // twin at -0.3.
            if (_isMirrored) {
                place.x = -place.x;
                out.x = -out.x;
            }
            _mesh.vertices.push_back({place, texturePlace, _color, out});
        }

        void AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 normal)
        {
            const uint32_t first = uint32_t(_mesh.vertices.size());
            for (const Vec3 corner : {a, b, c, d})
                AddCorner(corner, normal);
            AddIndices(first, first + 1, first + 2, first + 3);
        }

        void AddIndices(uint32_t a, uint32_t b, uint32_t c, uint32_t d)
        {
            // A mirror image reverses the way round; swapping two corners restores it, or the
            // faces would look inwards.
            if (_isMirrored)
                std::swap(b, d);
            for (const uint32_t index : {a, b, c, a, c, d})
                _mesh.indices.push_back(index);
        }

        Mesh& _mesh;
        const Solid& _solid;
        Quat _turn;
        uint32_t _color;
        bool _isMirrored;
    };

}

// Appends to whatever the mesh holds, which lets callers gather many solids in one. A
// team-coloured solid is marked with alpha 0, so the tint's own alpha is lost.
void Solid::AddTo(Mesh& mesh, Color tint, bool isTeamColored) const
{
    const uint32_t color = PackColor(isTeamColored ? tint.WithAlpha(0) : tint);
    SolidBuilder(mesh, *this, color, false).Add();
    if (isPair)
        SolidBuilder(mesh, *this, color, true).Add();
    mesh.MarkAsChanged();
}

// A text that fails is logged with where and left out, and the rest is still built, so the result
// may be empty but not null.
MeshRef BuildSolids(const std::vector<std::string>& texts, std::string_view where, const Solid::Palette& palette)
{
    const auto mesh = std::make_shared<Mesh>();
    for (const std::string& text : texts) {
        try {
            const Solid solid = Solid::Parse(text);
            // The palette goes first; names it does not know fall through to ParseColor. The
            // colour is settled before AddTo, so a text without a valid one leaves no faces
            // behind.
            const auto named = palette ? palette(solid.color) : std::nullopt;
            const auto color = named ? named : ParseColor(solid.color);
            if (!color)
                throw std::runtime_error("no such colour: " + solid.color);
            solid.AddTo(*mesh, *color, solid.color == "team");
        } catch (const std::runtime_error& failure) {
            enginelog::Error(std::string(where) + ": " + failure.what() + " in \"" + text + "\"");
        }
    }
    return mesh;
}
