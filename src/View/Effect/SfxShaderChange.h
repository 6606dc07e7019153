#pragma once
#include "Engine/Ui/UITexture.h"

// Lets a clip choose among several shaders for the picture on its object: "SfxShaderChange.shaderIndexAnim".
class SfxShaderChange : public Component {
public:
    int GetAltShaderIndex() const { return m_altShaderIndex; }
    void SetAltShaderIndex(int index);    // 0: as it was; 1 and up: that shader
    void SetAltShaders(std::vector<std::string> names);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Apply();

    std::vector<std::string> m_altShaders;    // by name
    int m_altShaderIndex = 0;
    float m_shaderIndexAnim = 0;
    MaterialRef m_origMaterial, m_newMaterial;
    FIELDS_ON(SfxShaderChange, Component, m_altShaders, m_altShaderIndex, m_shaderIndexAnim)
};
