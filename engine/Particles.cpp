/*
 * Moves particles and records trails in game time. Play and Stop only switch mSending in the
 * systems they find; Update then does the work, and sent particles live on after sending has
 * ended.
 */
#include "engine/Particles.h"

#include <algorithm>
#include <cmath>

#include "engine/Asset.h"

namespace engine {

void Renderer::CopyFrom(const Component& original) {
    auto& other = static_cast<const Renderer&>(original);
    sortingOrder = other.sortingOrder;
    material = other.material;
    trailMaterial = other.trailMaterial;
}

std::shared_ptr<const Material> WithTexture(const std::shared_ptr<const Material>& material,
                                            std::shared_ptr<const Texture> texture) {
    // Changes a copy, so that others who share the material keep their picture.
    auto copy = material ? std::make_shared<Material>(*material) : std::make_shared<Material>("");
    copy->texture = std::move(texture);
    return copy;
}

void ParticleSystem::Play() {
    for (auto* system : node.GetAll<ParticleSystem>()) {
        // A system that is sending already keeps its time; only one that was stopped begins again
        // at zero.
        if (std::exchange(system->mSending, true)) continue;
        system->mPlayed = system->mDue = 0;
    }
}

void ParticleSystem::Stop() {
    for (auto* system : node.GetAll<ParticleSystem>()) system->mSending = false;
}

void ParticleSystem::Clear() {
    for (auto* system : node.GetAll<ParticleSystem>()) system->particles.clear();
}

void ParticleSystem::Emit(int count) {
    constexpr float kTurn = 2.4f;  // between one and the next: spreads any number of them evenly
    // Can be negative when maxParticles was lowered, and then the loop sends none. mSent runs on
    // between calls, so the next particle continues the turn instead of repeating the first
    // direction.
    count = std::min(count, maxParticles - int(particles.size()));
    for (; count > 0; --count, ++mSent) {
        const float angle = kTurn * float(mSent);
        particles.push_back({node.transform.Position(), Vector3(std::cos(angle), std::sin(angle)) * speed, lifetime});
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
        particle.position = particle.position + particle.velocity * delta;
        particle.life -= delta;
    }
    // The old ones are moved and removed before new ones are sent, so new particles start right at
    // the node with their whole lifetime, and the places of spent ones are free again.
    std::erase_if(particles, [](auto& particle) { return particle.life <= 0; });
    if (!mSending) return;
    mPlayed += delta;
    mDue += rate * delta;
    // Only whole particles are sent and the rest is kept: at a rate of 10 and a delta of 0.25, 2.5
    // are due, so 2 go now and 3 in the next frame.
    const float whole = std::floor(mDue);
    mDue -= whole;
    Emit(int(whole));
    if (!loop && mPlayed >= duration) mSending = false;
}

void TrailRenderer::LateUpdate() {
    // Old points go first, then the present place is added, so after this step the trail has at
    // least one point.
    std::erase_if(mPoints, [this](auto& point) { return point.since < Time::now - time; });
    mPoints.push_back({node.transform.Position(), Time::now});
}

WIDGET(Renderer);
WIDGET(ParticleSystem);
WIDGET(TrailRenderer);

}  // namespace engine
