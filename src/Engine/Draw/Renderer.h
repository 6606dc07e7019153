#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Value.h"
#include "Engine/Draw/Material.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Scene/Object.h"

class Camera;

// Something of the scene that is drawn: a mesh, particles, a trail, a line.
//
// Materials are shared until somebody asks for the renderer's own: that makes a private copy, so that writing to it touches
// no other user.
class Renderer : public Component {
public:
    std::string material;    // "Shaders/Materials/Beam"; without one each kind has its own
    bool usesLightProbes = true;
    Event<const Camera&> onWillRender;    // each time a camera is about to draw it

    size_t GetMaterialCount() const { return _materials.size(); }
    MaterialRef GetSharedMaterial(size_t index = 0) const;     // none when there is none
    MaterialRef GetMaterial(size_t index = 0);                 // its own; none when there is none
    void SetMaterial(MaterialRef shared, size_t index = 0);    // shares it
    Color GetMaterialColor() const;                            // of the first material
    void SetMaterialColor(Color color);
    Bounds GetBounds() const { return GetLocalBounds().Moved(GetPlace()); }    // in the world

    // What to draw now, in the place that GetPlace gives.
    virtual const Mesh* GetMesh(const Camera& camera) = 0;
    virtual Mat4 GetPlace() const { return GetObject().GetLocalToWorld(); }

    void OnEnabled() override;
    void OnDisabled() override;
    static const std::vector<Renderer*>& All();    // active and enabled

protected:
    // The named material, else a plain one. Does nothing when somebody has set one already.
    void ChooseMaterial(std::string_view shader, std::string_view texture = {});
    virtual Bounds GetLocalBounds() const { return {}; }    // empty: drawn wherever the camera looks

private:
    std::vector<MaterialRef> _materials;
    FIELDS_ON(Renderer, Component, material, usesLightProbes, _materials)
    METHODS(Renderer, GetMaterialColor, SetMaterialColor)
};

// Draws a mesh that other code has built.
class MeshRenderer : public Renderer {
public:
    bool isSkinned = false;    // figures count as such

    void SetMesh(MeshRef mesh) { _sharedMesh = std::move(mesh); }
    const MeshRef& GetSharedMesh() const { return _sharedMesh; }
    const Mesh* GetMesh(const Camera&) override { return _sharedMesh.get(); }

protected:
    Bounds GetLocalBounds() const override { return _sharedMesh ? _sharedMesh->GetBounds() : Bounds{}; }

private:
    MeshRef _sharedMesh;
    FIELDS_ON(MeshRenderer, Renderer, isSkinned, _sharedMesh)
};
