#pragma once
#include "Engine/Base/TextMap.h"
#include "Engine/Draw/Renderer.h"

// A landscape as one model: props by name and solids, each line once or many times. Props stand in "Scenery/Props".
//
//   fir at=-4,0,3 size=1.2 shadow=2
//   box 1x0.2x1 grass at=-5,-0.2,-14 grid=11x44 shade=0.05
//   fir at=-20,-5.5,14 size=0.8 scatter=90,12,30 vary=0.4
//
//   at, turn    its place, and how far it is turned about the vertical
//   size        of a prop; solids have their own
//   grid        so many along x and z, `step` apart (1x1 unless it is written)
//   scatter     so many anywhere within a distance along x and z
//   arc         so many on a circle of a radius, from one heading to another, with their backs to the middle
//   vary        copies differ in size by up to this part, and in their turn
//   shade       copies are lighter or darker by up to this part
//   leaf=c8643c in place of a colour that the prop names; of several, leaf=c8643c|d09040, each copy takes one
//   shadow      throws a flat one of that length away from the sun
//
// A colour is one of `colors`, one of the props' own, or "rrggbb".
class Scenery : public MeshRenderer {
public:
    TextMap<std::string> colors;
    std::vector<std::string> parts;
    float shadowOpacity = 0.26f;

    void OnCreated() override;
    void Rebuild();

private:
    FIELDS_ON(Scenery, MeshRenderer, colors, parts, shadowOpacity)
    METHODS(Scenery, Rebuild)
};
