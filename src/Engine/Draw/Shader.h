#pragma once
#include "Engine/Base/TextMap.h"
#include "Engine/Base/Vec.h"
#include "Engine/Draw/Material.h"

class Program;

// One entry of content/Shaders/Shaders.json: a program and how its result meets what is there already.
class Shader {
public:
    std::string name, program;            // "Lit" for content/Shaders/Lit.glsl
    std::vector<std::string> features;    // parts of the program's text that are wanted
    int queue = 3000;
    bool isOpaque = false, isAdditive = false, testsDepth = true;
    bool hidesBack = false;                // closed bodies: faces that look away are not drawn
    TextMap<std::vector<float>> values;    // of properties that a material has not set
    FIELDS(Shader, program, features, queue, isOpaque, isAdditive, testsDepth, hidesBack, values)

    void OnFieldsRead();
    const Vec4* FindValue(PropertyId property) const;

    // The compiled program, with or without a texture and clip areas: what is left out costs nothing.
    const Program& GetProgram(bool hasTexture, bool hasClips) const;

private:
    mutable const Program* _programs[2][2] = {};
    std::vector<std::pair<PropertyId, Vec4>> _values;
};

Vec4 ToVec4(const std::vector<float>& numbers);
