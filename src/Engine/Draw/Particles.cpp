/*
 * Makes, moves and draws short-lived pictures. Play starts the emitting, Simulate ages the
 * particles and adds new ones through Emit and MakeParticle, and GetMesh rebuilds the mesh from
 * those alive, turned towards the camera. Corners are worked out in world space, which is why
 * GetPlace has nothing to add. Positions and velocities are kept in the object's space or, with
 * isInWorld, in the world's, and the steps that read them have to tell the two apart.
 */
#include "Engine/Draw/Particles.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Words.h"
#include "Engine/Scene/Clocks.h"

#include <numbers>
#include <random>
#include <utility>

COMPONENT(Particles)

static float Random(float from, float to)
{
    static std::minstd_rand source;
    return std::uniform_real_distribution<float>(from, to)(source);
}
// Only the first and last number count; a single one is a fixed value.
static float Pick(const std::vector<float>& range) { return range.empty() ? 0 : Random(range.front(), range.back()); }
static Vec3 RandomDirection() { return Vec3{Random(-1, 1), Random(-1, 1), Random(-1, 1)}.Normalized(); }

void Particles::OnCreated() { ChooseMaterial(blend == "add" ? "QV Unlit/Additive" : "QV Unlit/Alpha Blended", texture); }

// Stop comes before Play because Play resets the time and the burst only when nothing is being
// emitted.
void Particles::OnEnabled()
{
    Renderer::OnEnabled();
    Stop();
    Clear();
    if (playOnWake)
        Play();
}

void Particles::Play()
{
    if (!_isEmitting) {
        _time = _owed = 0;
        _owesBurst = true;
    }
    _isEmitting = true;
}

void Particles::Stop() { _isEmitting = false; }

void Particles::Emit(int count)
{
    for (int i = 0; i < count; i++)
        _particles.push_back(MakeParticle());
}

// A shape without a number has extent 0 and starts at a point. Unknown kinds act like a sphere,
// whose particles start on its surface and fly outwards.
Particles::Particle Particles::MakeParticle() const
{
    std::string_view text = shape;
    const std::string_view kind = TakeWord(text);
    const float extent = float(ParseDouble(TakeWord(text)).value_or(0));
    Vec3 direction = RandomDirection(), start = direction * extent;
    if (kind == "circle") {
        direction = direction.Flat().Normalized();
        start = direction * extent;
    } else if (kind == "cone") {
        start = start.Flat();
        // The sideways part is at most 0.35 of the upward one, so the cone opens to about 19
        // degrees from the vertical.
        direction = (Vec3{0, 1, 0} + direction.Flat() * 0.35f).Normalized();
    } else if (kind == "box") {
        start = Vec3{Random(-1, 1), Random(-1, 1), Random(-1, 1)} * extent;
        direction = {0, 1, 0};
    }
    Particle particle;
    particle.position = isInWorld ? GetObject().ToWorld(start) : start;
    particle.velocity = (isInWorld ? GetObject().GetRotation() * direction : direction) * Pick(speed);
    particle.life = particle.startLife = Pick(life);
    particle.size = Pick(size);
    particle.turn = Pick(turn);
    particle.spin = Pick(spin);
    return particle;
}

// Old particles move before new ones are made, so a new one stays at its start until the next
// step. After Stop the first half still runs and lets the rest finish.
void Particles::Simulate(float seconds)
{
    for (Particle& particle : _particles) {
        particle.life -= seconds;
        particle.velocity.y -= gravity * seconds;
        particle.position += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.life <= 0; });
    if (!_isEmitting)
        return;
    if (std::exchange(_owesBurst, false))
        Emit(burst);
    // The fraction is carried over, or low rates would never make anything: at 20 a second and
    // steps of 0.016 s, 0.32 is added each time; the fourth step reaches 1.28, makes one and keeps
    // 0.28.
    _owed += rate * seconds;
    Emit(int(_owed));
    _owed -= float(int(_owed));
    _time += seconds;
    if (_time < duration)
        return;
    if (!loop)
        return Stop();
    // The remainder carries into the next round, and the lower limit keeps fmod from dividing by
    // 0. A step longer than several rounds still gives just one burst.
    _time = std::fmod(_time, std::max(duration, 0.01f));
    Emit(burst);
}

void Particles::OnAnimate() { Simulate(clocks.gameDelta * simulationSpeed); }

Color Particles::GetColor(float age) const
{
    if (colors.empty())
        return {};
    // With three colours, age 0.25 gives place 0.5, halfway between the first and the second. At
    // age 1 both indices stop at the last colour.
    const float place = age * (colors.size() - 1);
    const size_t i = std::min(size_t(place), colors.size() - 1);
    return Lerp(colors[i], colors[std::min(i + 1, colors.size() - 1)], place - i);
}

// From where they are seen, and how large their object is.
struct Particles::View {
    Vec3 eye, right, up;
    float scale;
    Mat4 place;    // of particles that move with their object
};

// Half its width and half its height.
std::pair<Vec3, Vec3> Particles::GetAxes(const Particle& particle, const View& view, float half, Vec3 toEye) const
{
    // The flight is added on top of half the size: at speed 4 and stretch 0.1 each end moves out
    // by 0.2. The width is at right angles to both the flight and the line to the eye, so the
    // strip shows its broad side.
    if (stretch > 0) {
        const Vec3 flight = isInWorld ? particle.velocity : GetObject().GetRotation() * particle.velocity;
        return {Cross(flight, toEye).Normalized() * half, flight.Normalized() * half + flight * (stretch / 2)};
    }
    if (particle.turn == 0)
        return {view.right * half, view.up * half};
    const float angle = particle.turn * std::numbers::pi_v<float> / 180;
    const float c = std::cos(angle) * half, s = std::sin(angle) * half;
    return {view.right * c + view.up * s, view.up * c - view.right * s};
}

// The size of a tone is a share of the particle's. Without a tone they have their colours.
void Particles::AddTone(const View& view, float share, const Color* tone)
{
    const bool needsEye = stretch > 0 || nearer != 0;
    // With fewer than two colours age makes no difference, so the colour is packed once for all
    // particles.
    const uint32_t plain = PackColor(tone ? *tone * GetColor(0) : GetColor(0));
    // Appends behind the tones already there. Four corners a particle and no indices make quads.
    size_t corner = _mesh.vertices.size();
    _mesh.vertices.resize(corner + _particles.size() * 4);
    for (const Particle& particle : _particles) {
        const float age = 1 - particle.life / particle.startLife;
        Vec3 middle = isInWorld ? particle.position : view.place.Point(particle.position);
        const Vec3 toEye = needsEye ? (view.eye - middle).Normalized() : Vec3{};
        const auto [right, up] = GetAxes(particle, view, particle.size * Lerp(1, grow, age) / 2 * view.scale * share, toEye);
        middle += toEye * nearer;
        const uint32_t color = colors.size() < 2 ? plain : PackColor(tone ? *tone * GetColor(age) : GetColor(age));
        _mesh.vertices[corner++] = {middle - right - up, {0, 0}, color, {}};
        _mesh.vertices[corner++] = {middle - right + up, {0, 1}, color, {}};
        _mesh.vertices[corner++] = {middle + right + up, {1, 1}, color, {}};
        _mesh.vertices[corner++] = {middle + right - up, {1, 0}, color, {}};
    }
}

const Mesh* Particles::GetMesh(const Camera& camera)
{
    _mesh.Clear();
    const Quat facing = camera.GetObject().GetRotation();
    const View view{camera.GetObject().GetPosition(), facing * Vec3{1, 0, 0}, facing * Vec3{0, 1, 0},
        GetObject().GetWorldScale().x, GetObject().GetLocalToWorld()};
    if (tones.empty())
        AddTone(view, 1, nullptr);
    // Runs from the last tone to the first, so that the core is drawn on top. Three tones get the
    // shares 1, 0.75 and 0.5.
    for (size_t i = tones.size(); i-- > 0;)
        AddTone(view, float(i + 1) / float(tones.size() + 1) + 0.25f, &tones[i]);
    return &_mesh;
}
