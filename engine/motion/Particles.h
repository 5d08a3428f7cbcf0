#pragma once
#include <algorithm>
#include <memory>
#include <vector>

#include "engine/stage/Drawn.h"

namespace engine {

struct Sprite;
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
    float whole = life;          // that it had
    float size = 1, turn = 0, spin = 0;
};

// Sends out particles from where its node is, to all sides in turn. Playing, stopping and clearing it goes for
// all particle systems below it too. The layout says what they look like: a picture, which grows, turns, falls and
// changes its colour; by default, little lights.
class ParticleSystem : public Renderer {
public:
    explicit ParticleSystem(Node& node);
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

    void Draw(Painter& painter) const override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    struct Slot {
        ParticleSystem* particleSystem;
    };

private:
    float Some(int of) const;  // from 0 to 1, another one for each particle and use

    const int mBurst = node.Setting("burst", 0);           // at once, when it begins
    const float mAim = node.Setting("aim", 90.0f);         // degrees; 90 is up
    const float mSpread = node.Setting("spread", 360.0f);  // to both sides of that together
    const float mVariety = node.Setting("variety", 0.0f);  // how much slower, smaller and shorter some are
    const float mGravity = node.Setting("gravity", 0.0f);  // by the second
    const float mSpin = node.Setting("spin", 0.0f);        // degrees a second, at most, either way
    const float mFade = node.Setting("fade", 0.4f);        // the part of its life over which one fades
    const bool mGlow = node.Setting("glow", false);        // adds light to what is behind, as lights do
    const bool mIsLight;                                   // until its material brings a picture
    const std::vector<float> mSizes = node.Setting("sizes", std::vector<float>{28, 8});  // of a new and of an old one
    const std::vector<float> mRoom = node.Setting("room", std::vector<float>{0, 0});     // in which they begin
    std::vector<Color> mColors;                                                          // likewise
    std::shared_ptr<const Sprite> mSprite;

    bool mSending = false;
    float mPlayed = 0, mDue = 0;
    int mSent = 0;
};

// Draws the way that its node has come in the last seconds, as a band that grows thin and fades.
class TrailRenderer : public Renderer {
public:
    explicit TrailRenderer(Node& node);
    float time = node.Setting("time", 1.0f);

    struct Point {
        Vector3 position;
        double since;
    };
    const std::vector<Point>& Points() const { return mPoints; }
    void Clear() { mPoints.clear(); }

    void Draw(Painter& painter) const override;
    void LateUpdate() override;
    void OnDisable() override { Clear(); }
    struct Slot {
        TrailRenderer* trailRenderer;
    };

private:
    const float mWidth = node.Setting("width", 24.0f);
    const Color mColor = Color::Hex(node.Setting<std::string>("trailColor", "#FFE27A"));
    const std::shared_ptr<const Sprite> mSprite;
    std::vector<Point> mPoints;
};

}  // namespace engine
