#include "engine/motion/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/assets/Assets.h"
#include "engine/draw/Painter.h"

namespace engine {
namespace {

constexpr const char* kLight = "fx_light";  // a soft round one

}  // namespace

void Renderer::CopyFrom(const Component& original) {
    auto& other = static_cast<const Renderer&>(original);
    sortingOrder = other.sortingOrder;
    material = other.material;
    trailMaterial = other.trailMaterial;
}

std::shared_ptr<const Material> WithTexture(const std::shared_ptr<const Material>& material,
                                            std::shared_ptr<const Texture> texture) {
    auto copy = material ? std::make_shared<Material>(*material) : std::make_shared<Material>("");
    copy->texture = std::move(texture);
    return copy;
}

ParticleSystem::ParticleSystem(Node& node) : Renderer(node), mIsLight(node.Setting<std::string>("sprite").empty()) {
    mSprite = Assets::Named<Sprite>(node.Setting<std::string>("sprite", kLight));
    for (auto& color : node.Setting<std::vector<std::string>>("colors")) mColors.push_back(Color::Hex(color));
}

void ParticleSystem::Play() {
    for (auto* system : node.GetAll<ParticleSystem>()) {
        if (std::exchange(system->mSending, true)) continue;
        system->mPlayed = system->mDue = 0;
        system->Emit(system->mBurst);
    }
}

void ParticleSystem::Stop() {
    for (auto* system : node.GetAll<ParticleSystem>()) system->mSending = false;
}

void ParticleSystem::Clear() {
    for (auto* system : node.GetAll<ParticleSystem>()) system->particles.clear();
}

// Chance as the game has it is left alone.
float ParticleSystem::Some(int of) const {
    auto number = uint32_t(mSent * 8 + of + 1) * 2654435769u;
    number = (number ^ (number >> 15)) * 2246822519u;
    return float((number ^ (number >> 13)) & 0xffff) / 0xffff;
}

void ParticleSystem::Emit(int count) {
    constexpr float kDegree = std::numbers::pi_v<float> / 180;
    constexpr float kTurn = 137.5f;  // between one and the next: spreads any number of them evenly
    const Placement place = Placement::Of(node);
    count = std::min(count, maxParticles - int(particles.size()));
    for (; count > 0; --count, ++mSent) {
        const float angle = mSpread < 360 ? mAim + (Some(0) - 0.5f) * mSpread : kTurn * float(mSent);
        const auto less = [this](int of) { return 1 - mVariety * Some(of); };
        Particle particle{Vector3(place.ToWorld({(Some(1) - 0.5f) * mRoom[0], (Some(2) - 0.5f) * mRoom[1]})),
                          Vector3(std::cos(angle * kDegree), std::sin(angle * kDegree)) * (speed * less(3)),
                          lifetime * less(4)};
        particle.size = less(5);
        if (mSpin > 0) particle.turn = Some(6) * 360, particle.spin = (Some(7) * 2 - 1) * mSpin;
        particles.push_back(particle);
    }
}

void ParticleSystem::Draw(Painter& painter) const {
    const Picture* given = material ? material->texture.get() : nullptr;
    const Picture* shown = given ? given : mSprite.get();
    if (!shown) return;
    static const std::vector<Color> kWarm{Color::Hex("#FFF3C4"), Color::Hex("#FFB547")}, kAsItIs{Color()};
    const bool isLight = mIsLight && !given;
    const auto& colors = !mColors.empty() ? mColors : isLight ? kWarm : kAsItIs;
    painter.glow = mGlow || isLight;
    const float wide = shown->size.x / std::max(shown->size.x, shown->size.y),
                high = wide * shown->size.y / shown->size.x;
    for (const Particle& particle : particles) {
        const auto local = painter.Place().ToLocal(Vector2(particle.position));
        if (!local) continue;
        const float age = 1 - particle.life / particle.whole;
        const float size = (mSizes.front() + (mSizes.back() - mSizes.front()) * age) * particle.size;
        const float alpha = std::min({1.0f, age * 12, mFade > 0 ? (1 - age) / mFade : 1});
        const Color &young = colors.front(), &old = colors.back();
        const auto mix = [age](float from, float to) { return from + (to - from) * age; };
        const float angle = particle.turn * std::numbers::pi_v<float> / 180;
        Placement on;
        on.pivot = Vector3(*local);
        on.right = {std::cos(angle), std::sin(angle)}, on.up = {-on.right.y, on.right.x};
        on.size = Vector2{wide, high} * size;
        painter.Show(*shown, on,
                     {mix(young.r, old.r), mix(young.g, old.g), mix(young.b, old.b), mix(young.a, old.a) * alpha});
    }
}

bool ParticleSystem::Playing() const {
    return std::ranges::any_of(node.GetAll<ParticleSystem>(),
                               [](auto* system) { return system->mSending || !system->particles.empty(); });
}

void ParticleSystem::OnEnable() {
    if (playOnAwake) Play();
}

void ParticleSystem::OnDisable() {
    mSending = false;
    particles.clear();
}

void ParticleSystem::Update() {
    const float delta = float(Time::delta);
    for (auto& particle : particles) {
        particle.velocity.y -= mGravity * delta;
        particle.position = particle.position + particle.velocity * delta;
        particle.turn += particle.spin * delta;
        particle.life -= delta;
    }
    std::erase_if(particles, [](auto& particle) { return particle.life <= 0; });
    if (!mSending) return;
    mPlayed += delta;
    mDue += rate * delta;
    const float whole = std::floor(mDue);
    mDue -= whole;
    Emit(int(whole));
    if (!loop && mPlayed >= duration) mSending = false;
}

TrailRenderer::TrailRenderer(Node& node)
    : Renderer(node), mSprite(Assets::Named<Sprite>(node.Setting<std::string>("trailSprite", kLight))) {}

void TrailRenderer::LateUpdate() {
    std::erase_if(mPoints, [this](auto& point) { return point.since < Time::now - time; });
    mPoints.push_back({Placement::Of(node).pivot, Time::now});
}

void TrailRenderer::Draw(Painter& painter) const {
    if (!mSprite) return;
    painter.glow = true;
    const Pixels& pixels = painter.PixelsOf(*mSprite, {mWidth, mWidth});
    Vector2 before[2];
    bool begun = false;
    for (size_t i = 0; i < mPoints.size(); ++i) {
        const auto here = painter.Place().ToLocal(Vector2(mPoints[i].position));
        const auto next =
            i + 1 < mPoints.size() ? painter.Place().ToLocal(Vector2(mPoints[i + 1].position)) : Vector2();
        if (!here || !next) return;
        const Vector2 way = *next - *here;
        if (way.Length() < 0.01f) continue;
        const float fresh = 1 - float(Time::now - mPoints[i].since) / time;
        const Vector2 side = Vector2{-way.y, way.x} * (mWidth * fresh / 2 / way.Length());
        const Vector2 now[] = {*here + side, *here - side};
        if (std::exchange(begun, true)) {  // across the middle of the picture, whose edges are soft
            const Vector2 at[] = {before[0], now[0], now[1], before[0], now[1], before[1]};
            static constexpr Vector2 kParts[] = {{0.5f, 0}, {0.5f, 0}, {0.5f, 1}, {0.5f, 0}, {0.5f, 1}, {0.5f, 1}};
            painter.Triangles(pixels, at, kParts, {mColor.r, mColor.g, mColor.b, mColor.a * fresh});
        }
        before[0] = now[0], before[1] = now[1];
    }
}

WIDGET(Renderer);
WIDGET(ParticleSystem);
WIDGET(TrailRenderer);

}  // namespace engine
