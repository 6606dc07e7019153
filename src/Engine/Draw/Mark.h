#pragma once
#include "Engine/Draw/Renderer.h"

// ring: a line around the middle, or a part of it; disc: all of it; crescent: one that is thickest halfway; star; plus; arrow: a bent line that
// points up; light: a soft disc; wall: light that rises from a ring on the floor.
ENUM(MarkShape, uint8_t, Ring, Disc, Crescent, Star, Plus, Arrow, Light, Wall)

// A flat sign: the place where a blow falls, the sweep of a sword, the star of a hit. It has up to three tones, core, body and rim,
// and lies in the plane of its object's x and y. Clips may move all its numbers.
class Mark : public Renderer {
public:
    MarkShape shape = MarkShape::Ring;
    float radius = 1;
    float thickness = 0.1f;      // of a line; how high a wall rises
    float from = 0, to = 360;    // degrees from the top to the right
    float points = 4;            // of a star,
    float inner = 0.25f;         // how far the places between them are from the middle, relative to the radius,
    float uneven = 1;            // and how long every second point is
    std::vector<Color> colors{{}};
    float alpha = 1;
    float rim = 0.05f;              // how much wider the last tone is
    std::string blend = "alpha";    // or "add"
    bool facesCamera = false;
    float nearer = 0;    // drawn so much closer to the camera: figures don't cut it

    const Mesh* GetMesh(const Camera& camera) override;
    Mat4 GetPlace() const override { return {}; }
    void OnCreated() override;

private:
    struct Tone {
        float share, extra;    // of the width, and what is added at the edge
        Color color;
    };
    struct Edge {
        Vec3 inside, outside;
    };
    void AddTone(const Tone& tone, const Mat4& place);
    void AddLight(const Mat4& place);
    void AddStrip(const std::vector<Edge>& edges, Color inside, Color outside, const Mat4& place);
    std::vector<Edge> GetEdges(const Tone& tone) const;
    std::vector<Edge> GetLineEdges(const Tone& tone) const;
    std::vector<Edge> GetStarEdges(const Tone& tone) const;
    std::vector<Edge> GetPlusEdges(const Tone& tone) const;
    std::vector<Edge> GetArrowEdges(const Tone& tone) const;
    std::vector<Edge> GetWallEdges() const;
    Mat4 GetPlaceFor(const Camera& camera) const;

    Mesh _mesh;
    FIELDS_ON(
        Mark, Renderer, shape, radius, thickness, from, to, points, inner, uneven, colors, alpha, rim, blend, facesCamera, nearer)
};
