/*
 * Gives a picture a material with the chosen shader and puts the former one back at index 0. The
 * clip moves a float, which OnFrame cuts down to an index; Apply builds the material anew when
 * that index changes or new names come.
 */
#include "View/Effect/SfxShaderChange.h"

#include <utility>

COMPONENT(SfxShaderChange)

void SfxShaderChange::OnFirstFrame()
{
    m_shaderIndexAnim = float(m_altShaderIndex);
    Apply();
}

void SfxShaderChange::SetAltShaderIndex(int index)
{
    m_shaderIndexAnim = float(index);
    if (std::exchange(m_altShaderIndex, index) != index)
        Apply();
}

void SfxShaderChange::SetAltShaders(std::vector<std::string> names)
{
    m_altShaders = std::move(names);
    Apply();
}

void SfxShaderChange::OnFrame()
{
    // With 3 names, 1.9 becomes 1 and 7 becomes 4, which is past the list and shows the original
    // like 0.
    SetAltShaderIndex(std::min(int(m_shaderIndexAnim), int(m_altShaders.size()) + 1));
    const Ref<UITexture> picture = GetObject().Get<UITexture>();
    if (!picture || !m_newMaterial || picture->GetMaterial() == m_newMaterial)
        return;
    m_origMaterial = picture->GetMaterial();    // somebody has given it another one
    m_newMaterial->mainTexture = picture->GetTexture();
    picture->SetMaterial(m_newMaterial);
}

void SfxShaderChange::Apply()
{
    const Ref<UITexture> picture = GetObject().Get<UITexture>();
    if (!picture)
        return;
    // While the picture has our material, that one must not be taken for the original.
    if (!m_newMaterial)
        m_origMaterial = picture->GetMaterial();
    m_newMaterial = nullptr;
    if (m_altShaderIndex > 0 && size_t(m_altShaderIndex) <= m_altShaders.size()) {
        m_newMaterial = std::make_shared<Material>(shaders::Find(m_altShaders[size_t(m_altShaderIndex) - 1]));
        m_newMaterial->mainTexture = picture->GetTexture();
    }
    picture->SetMaterial(m_newMaterial ? m_newMaterial : m_origMaterial);
    picture->MarkAsChanged();
}
