#pragma once

// Measures of a flat six-sided tile with the given edge.
struct HexTileSize {
    static constexpr float COS30 = 0.8660254f, SIN30 = 0.5f;
    float s = 100;    // the edge
    float h = 0, r = 0, b = 0, a = 0, Rx2 = 0;

    void Init(float edge)
    {
        s = edge;
        h = edge * SIN30;
        r = edge * COS30;
        b = 2 * h + edge;
        a = Rx2 = 2 * r;
    }
};
