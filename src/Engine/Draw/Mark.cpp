/*
 * Builds a flat shape anew for each camera that asks, in world space and in one mesh that the next
 * request overwrites. An outline is a list of edges, each a pair of an inside and an outside
 * point, and AddStrip fills the space between neighbouring edges with quads. Most shapes are laid
 * down once for each colour, the last colour first, so that the first ends on top. Light and wall
 * take only the first colour and fade it out instead.
 */
#include "Engine/Draw/Mark.h"

#include "Engine/Draw/Camera.h"

#include <cmath>
#include <numbers>

COMPONENT(Mark)

void Mark::OnCreated() { ChooseMaterial(blend == "add" ? "QV Unlit/Additive" : "QV Unlit/Alpha Blended"); }

// Counts clockwise from the top: 0 degrees is straight up, 90 is to the right.
static Vec3 OnCircle(float degrees, float distance)
{
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::sin(angle) * distance, std::cos(angle) * distance, 0};
}

// ---- Outlines ----

std::vector<Mark::Edge> Mark::GetLineEdges(const Tone& tone) const
{
    // About 7.5 degrees a step, so a full circle has 48, and a narrow arc still has 2. The end may
    // lie before the start.
    const int steps = std::max(int(std::abs(to - from) / 7.5f), 2);
    std::vector<Edge> edges;
    for (int i = 0; i <= steps; i++) {
        const float way = float(i) / float(steps), degrees = Lerp(from, to, way);
        // A crescent has no width at its two ends and the full one halfway.
        const float taper = shape == MarkShape::Crescent ? std::sin(way * std::numbers::pi_v<float>) : 1;
        const float half = (thickness / 2 * tone.share + tone.extra) * taper;
        if (shape == MarkShape::Disc) {
            edges.push_back({{}, OnCircle(degrees, radius * tone.share + tone.extra)});
            continue;
        }
        // With radius 1 and thickness 0.2 the full tone spans 0.9 to 1.1, a core of share 0.5
        // spans 0.95 to 1.05, and an extra of 0.02 widens the full one to 0.88 and 1.12. The bound
        // keeps a thick line from crossing the middle.
        edges.push_back({OnCircle(degrees, std::max(radius - half, 0.0f)), OnCircle(degrees, radius + half)});
    }
    return edges;
}

std::vector<Mark::Edge> Mark::GetStarEdges(const Tone& tone) const
{
    // Points and hollows take turns, hence twice the number.
    const int corners = std::max(int(points), 2) * 2;
    std::vector<Edge> edges;
    for (int i = 0; i <= corners; i++) {
        // Odd corners are hollows, and every second point has the uneven length. With 4 points, up
        // and down are whole and the sides uneven.
        const float length = i % 2 ? inner : i % 4 ? uneven : 1;
        const float extra = tone.extra * (i % 2 ? 1.0f : 3.0f);    // a point is sharp
        edges.push_back({{}, OnCircle(float(i) * 360 / float(corners), radius * length * tone.share + extra)});
    }
    return edges;
}

std::vector<Mark::Edge> Mark::GetPlusEdges(const Tone& tone) const
{
    const float half = thickness / 2 * tone.share + tone.extra;
    // Draws the end in by as much as the sides: with radius 1, thickness 0.4 and share 0.5 the
    // length is 0.9 and the half width 0.1 instead of 0.2, so 0.1 of border shows all around.
    const float length = radius - thickness / 2 * (1 - tone.share) + tone.extra;
    // Two corners at the end of the arm and the notch towards the next; quarter turns make the
    // other three arms.
    const Vec3 arm[] = {{-half, length, 0}, {half, length, 0}, {half, half, 0}};
    std::vector<Edge> edges;
    for (int side = 0; side < 4; side++)
        for (const Vec3 corner : arm)
            edges.push_back({{}, Quat::AngleAxis(float(side) * -90, {0, 0, 1}) * corner});
    // Repeats the first edge to close the outline.
    edges.push_back(edges.front());
    return edges;
}

std::vector<Mark::Edge> Mark::GetArrowEdges(const Tone& tone) const
{
    const float half = thickness / 2 * tone.share + tone.extra, reach = radius + tone.extra;
    std::vector<Edge> edges;
    // Three edges make a bent bar with its tip up: at a reach of 1 both ends hang 0.7 below the
    // middle.
    for (const float x : {-reach, 0.0f, reach}) {
        const float y = -std::abs(x) * 0.7f;
        edges.push_back({{x, y - half, 0}, {x, y + half, 0}});
    }
    return edges;
}

std::vector<Mark::Edge> Mark::GetWallEdges() const
{
    std::vector<Edge> edges;
    for (int i = 0; i <= 32; i++) {
        // The circle is laid on the ground by using its y as z; the thickness serves as height.
        // Inside is the foot and outside the top, so the wall can fade upwards.
        const Vec3 foot = OnCircle(float(i) * 360 / 32, radius);
        edges.push_back({{foot.x, 0, foot.y}, {foot.x, thickness, foot.y}});
    }
    return edges;
}

std::vector<Mark::Edge> Mark::GetEdges(const Tone& tone) const
{
    switch (shape) {
    case MarkShape::Star: return GetStarEdges(tone);
    case MarkShape::Plus: return GetPlusEdges(tone);
    case MarkShape::Arrow: return GetArrowEdges(tone);
    default: return GetLineEdges(tone);
    }
}

// ---- The mesh ----

void Mark::AddStrip(const std::vector<Edge>& edges, Color inside, Color outside, const Mat4& place)
{
    const uint32_t near = PackColor(inside), far = PackColor(outside);
    // Each pair of neighbours gives four vertices of its own, going round the quad. Fewer than two
    // edges give nothing.
    for (size_t i = 1; i < edges.size(); i++)
        for (const auto& [corner, color] :
            {std::pair{edges[i - 1].inside, near}, {edges[i - 1].outside, far}, {edges[i].outside, far}, {edges[i].inside, near}})
            _mesh.vertices.push_back({place.Point(corner), {}, color, {}});
}

void Mark::AddTone(const Tone& tone, const Mat4& place) { AddStrip(GetEdges(tone), tone.color, tone.color, place); }

// A soft disc in three bands: light falls off faster near the middle.
void Mark::AddLight(const Mat4& place)
{
    // At an opacity of 0.8 the bands run from 0.8 through 0.44 and 0.144 down to 0 at the rim.
    // Neighbouring bands share their brightness where they meet, so no ring shows.
    static constexpr Vec2 bands[] = {{0, 1}, {0.3f, 0.55f}, {0.6f, 0.18f}, {1, 0}};    // place, brightness
    const Color color = colors.front().WithAlpha(colors.front().a * alpha);
    for (size_t band = 1; band < std::size(bands); band++) {
        std::vector<Edge> edges;
        for (int i = 0; i <= 24; i++)
            edges.push_back(
                {OnCircle(float(i) * 15, radius * bands[band - 1].x), OnCircle(float(i) * 15, radius * bands[band].x)});
        AddStrip(edges, color.WithAlpha(color.a * bands[band - 1].y), color.WithAlpha(color.a * bands[band].y), place);
    }
}

Mat4 Mark::GetPlaceFor(const Camera& camera) const
{
    const Object& object = GetObject();
    const Vec3 toEye = (camera.GetObject().GetPosition() - object.GetPosition()).Normalized();
    // When it faces the camera, its local rotation is applied on top of the camera's, so it can
    // still be turned within the picture.
    const Quat turn = facesCamera ? camera.GetObject().GetRotation() * object.GetLocalRotation() : object.GetRotation();
    // The shift towards the eye is a fixed length at any distance and lifts the mark off what lies
    // at the same place.
    return Mat4::Place(object.GetPosition() + toEye * nearer, turn, object.GetWorldScale());
}

const Mesh* Mark::GetMesh(const Camera& camera)
{
    // Comes before the early return, so that an invisible mark gives an empty mesh and not its
    // last shape.
    _mesh.Clear();
    if (alpha <= 0 || radius <= 0 || colors.empty())
        return &_mesh;
    const Mat4 place = GetPlaceFor(camera);
    if (shape == MarkShape::Light) {
        AddLight(place);
    } else if (shape == MarkShape::Wall) {
        const Color color = colors.front().WithAlpha(colors.front().a * alpha);
        AddStrip(GetWallEdges(), color, color.WithAlpha(0), place);
    } else {
        // Of three colours, the third goes down first, widened by the rim, then the second at full
        // width, then the first as a core of half the share. A single colour is no core and keeps
        // the full width.
        for (size_t i = colors.size(); i-- > 0;) {
            const bool isCore = i == 0 && colors.size() > 1, isRim = i == 2;
            AddTone({isCore ? 0.5f : 1, isRim ? rim : 0, colors[i].WithAlpha(colors[i].a * alpha)}, place);
        }
    }
    return &_mesh;
}
