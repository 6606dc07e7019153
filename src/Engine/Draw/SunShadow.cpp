/*
 * Draws the depth of shadow-throwing bodies as the sun sees them into one square texture, and
 * returns the matrix that brings world places into it. Draw creates the texture and its
 * framebuffer on first use, lets the covered area follow the camera, and leaves the texture bound
 * at sunPictureUnit for later programs. Both GL names live in file-wide variables, so Drop has to
 * run while the context still exists.
 */
#include "Engine/Draw/SunShadow.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Program.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Draw/SceneLight.h"
#include "Engine/Draw/SceneView.h"
#include "Engine/Draw/Shader.h"

#include <epoxy/gl.h>

#include <algorithm>

static constexpr int size = 2048;                         // pixels of the sun's picture
static constexpr float nearest = 8, farthest = 60;        // how far ahead of the camera its middle may lie
static constexpr float reachPerDistance = 0.9f;           // of the covered area around it
static constexpr float sunDistance = 100, depth = 200;    // more than anything is high

static uint32_t picture = 0, canvas = 0;

static void Create()
{
    glGenTextures(1, &picture);
    glBindTexture(GL_TEXTURE_2D, picture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_FLOAT, nullptr);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    // Sampling then yields the outcome of a depth comparison, not the depth itself, and linear
    // filtering can blend neighbouring outcomes into a soft edge.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &canvas);
    glBindFramebuffer(GL_FRAMEBUFFER, canvas);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, picture, 0);
    glDrawBuffer(GL_NONE);
}

// The floor lies at height 0. A camera that looks past it sees what stands ahead.
static float DistanceToFloor(Vec3 eye, Vec3 forward)
{
    // An eye at height 10 with forward.y at -0.5 meets the floor after 20; a nearly level look
    // would give a huge distance and is held at 60.
    return forward.y < 0 && eye.y > 0 ? std::clamp(eye.y / -forward.y, nearest, farthest) : nearest;
}

static Mat4 ToSun(const Camera& camera)
{
    const Vec3 eye = camera.GetObject().GetPosition(), forward = camera.GetObject().GetForward();
    const float distance = DistanceToFloor(eye, forward);
    const Vec3 toSun = sceneLight.sun.Normalized();
    // The sun's eye stands 100 from the middle and sees 200 deep, so the middle lies halfway and
    // bodies on both sides of it are caught.
    const Mat4 sun = Mat4::Place(eye + forward * distance + toSun * sunDistance, Quat::LookRotation(-toSun), {1, 1, 1});
    return Mat4::Orthographic(distance * reachPerDistance, 1, 0, depth) * sun.Inverse();
}

// Only solid bodies do: opaque, and without visible inner sides.
static bool ThrowsShadow(const MaterialRef& material)
{
    return material && material->shader && material->shader->isOpaque && material->shader->hidesBack;
}

std::optional<Mat4> sunshadow::Draw(const Camera& camera)
{
    if (!sceneLight.hasSoftShadows || camera.isOrthographic)
        return std::nullopt;
    if (!picture)
        Create();
    glBindFramebuffer(GL_FRAMEBUFFER, canvas);
    // glClear obeys both the scissor box and the depth mask, so what earlier drawing left behind
    // must be undone before it.
    glDisable(GL_SCISSOR_TEST);
    glViewport(0, 0, size, size);
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);    // else a surface would lie in its own shadow
    glPolygonOffset(2, 4);
    const Mat4 toSun = ToSun(camera);
    SceneView view(toSun, {});
    for (Renderer* renderer : Renderer::All())
        if (camera.layerMask >> renderer->GetObject().layer & 1 && ThrowsShadow(renderer->GetSharedMaterial()))
            if (const Mesh* mesh = renderer->GetMesh(camera))
                view.DrawDepth(*mesh, renderer->GetPlace());
    glDisable(GL_POLYGON_OFFSET_FILL);
    glActiveTexture(GL_TEXTURE0 + sunPictureUnit);
    glBindTexture(GL_TEXTURE_2D, picture);
    return toSun;
}

// GL ignores the name 0, so this also works before the first Draw; the zeroed names make a later
// Draw create both again.
void sunshadow::Drop()
{
    glDeleteFramebuffers(1, &canvas);
    glDeleteTextures(1, &picture);
    picture = canvas = 0;
}
