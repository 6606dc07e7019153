#pragma once
#include "Engine/Draw/Line.h"

// A line between two objects that trembles like a spark.
class WaveString : public Component {
public:
    Ref<Object> _from, _to;
    float _maxOffset = 0.2f;

    void OnFirstFrame() override;

private:
    void Update(const Camera& camera);

    Ref<Line> _renderer;
    FIELDS_ON(WaveString, Component, _from, _to, _maxOffset)
};
