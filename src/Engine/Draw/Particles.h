#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Draw/Renderer.h"

// Many small pictures that fly for a while: sparks, smoke, dust. Each pair of numbers is a range from which every particle
// takes its own value.
class Particles : public Renderer {
public:
    float duration = 1, rate = 0;    // seconds of emitting, particles a second
    int burst = 0;                   // all at once at the start
    bool loop = true, playOnWake = true;
    std::vector<float> life{1, 1}, speed{1, 1}, size{0.1f, 0.1f};
    float grow = 1;    // the size at the end, relative to the start
    float gravity = 0, simulationSpeed = 1;
    std::string shape = "sphere 0";    // where they start: "sphere 0.2", "circle 1", "cone 0.1" (upwards), "box 1"
    std::vector<Color> colors{{}};     // over the life
    std::string blend = "alpha", texture = "Effects/glow";    // or "add"
    bool isInWorld = false;                                   // flying ones stay behind when the object moves
    // Core, body and rim in place of the colours: each tone of all particles is drawn over the darker ones of all, so that balls
    // melt into one cloud.
    std::vector<Color> tones;
    std::vector<float> turn{0, 0}, spin{0, 0};    // degrees, and degrees a second
    float stretch = 0;                            // seconds of its flight that a particle is long; then it points forward
    float nearer = 0;                             // drawn so much closer to the camera: figures don't cut it

    struct Particle {
        Vec3 position, velocity;          // in the system's own space
        float life = 1, startLife = 1;    // what is left; 0 removes it at the next step
        float size = 0.1f, turn = 0, spin = 0;
    };

    void Play();
    void Stop();    // no new ones; those that fly finish
    void Clear() { _particles.clear(); }
    void Emit(int count);
    void Simulate(float seconds);
    bool IsPlaying() const { return _isEmitting || !_particles.empty(); }
    float GetTime() const { return _time; }
    void SetTime(float time) { _time = time; }
    std::vector<Particle>& GetParticles() { return _particles; }

    const Mesh* GetMesh(const Camera& camera) override;
    Mat4 GetPlace() const override { return {}; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnAnimate() override;

private:
    Particle MakeParticle() const;
    Color GetColor(float age) const;
    struct View;
    std::pair<Vec3, Vec3> GetAxes(const Particle& particle, const View& view, float half, Vec3 toEye) const;
    void AddTone(const View& view, float share, const Color* tone);

    std::vector<Particle> _particles;
    float _time = 0, _owed = 0;                      // parts of particles that the rate has not made yet
    bool _isEmitting = false, _owesBurst = false;    // whoever plays it may still move it: the burst comes with the next step
    Mesh _mesh;
    FIELDS_ON(Particles, Renderer, duration, rate, burst, loop, playOnWake, life, speed, size, grow, gravity, simulationSpeed,
        shape, colors, blend, texture, isInWorld, tones, turn, spin, stretch, nearer)
    METHODS(Particles, Play, Stop, Clear, Emit)
};
