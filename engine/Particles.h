#pragma once
#include <algorithm>
#include <memory>
#include <vector>

#include "engine/Drawn.h"

namespace engine {

struct Texture;

// Draws an effect, in an order among the canvases.
class Renderer : public Drawn {
public:
    using Drawn::Drawn;
    int sortingOrder = node.Setting("sortingOrder", 0);
    std::shared_ptr<const Material> trailMaterial;

    int Order(int ofItsCanvas) const override { return std::max(sortingOrder, ofItsCanvas); }
    void Draw(Painter&) const override {}

    void CopyFrom(const Component& original) override;
    struct Slot {
        Renderer* renderer;
    };
};

// A copy of a material, or of the default one for null, that shows another picture.
std::shared_ptr<const Material> WithTexture(const std::shared_ptr<const Material>& material,
                                            std::shared_ptr<const Texture> texture);

struct Particle {
    Vector3 position, velocity;  // in the world, by the second
    float life;                  // seconds left
};

// Sends out particles from where its node is, to all sides in turn. Playing, stopping and clearing it goes for
// all particle systems below it too.
class ParticleSystem : public Renderer {
public:
    using Renderer::Renderer;
    float rate = node.Setting("rate", 10.0f);  // particles a second
    float lifetime = node.Setting("lifetime", 1.0f);
    float speed = node.Setting("speed", 1.0f);
    float duration = node.Setting("duration", 1.0f);  // of sending, unless it loops
    bool loop = node.Setting("loop", false);
    bool playOnAwake = node.Setting("playOnAwake", true);  // whenever it is enabled
    int maxParticles = node.Setting("maxParticles", 1000);

    std::vector<Particle> particles;  // the living ones, free to be moved

    void Play();   // goes on when it plays already
    void Stop();   // sends out no more
    void Clear();  // nothing is left of those sent out
    void Emit(int count);
    bool Playing() const;  // or has living ones, or one below does

    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    struct Slot {
        ParticleSystem* particleSystem;
    };

private:
    bool mSending = false;
    float mPlayed = 0, mDue = 0;
    int mSent = 0;
};

// Draws the way that its node has come in the last seconds.
class TrailRenderer : public Renderer {
public:
    using Renderer::Renderer;
    float time = node.Setting("time", 1.0f);

    struct Point {
        Vector3 position;
        double since;
    };
    const std::vector<Point>& Points() const { return mPoints; }
    void Clear() { mPoints.clear(); }

    void LateUpdate() override;
    void OnDisable() override { Clear(); }
    struct Slot {
        TrailRenderer* trailRenderer;
    };

private:
    std::vector<Point> mPoints;
};

}  // namespace engine
