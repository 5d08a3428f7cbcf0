/*
 * Things that change with time are checked here: animators, animations, sounds, skeletons,
 * particles and trails. A test builds a node from a layout, lets time pass with Run and then asks
 * the component for its state. Where the look matters it goes on to a Stage, which holds what is
 * drawn with its alpha and tint, or to a Painter, which holds the corners and batches made of
 * that. Times add up within a test, so a changed Run shifts the numbers expected after it.
 */
#include "engine/assets/Asset.h"
#include "engine/draw/Painter.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/sound/Audio.h"
#include "tests/World.h"

using namespace engine;

namespace {

class EffectsTest : public World {};

TEST_F(EffectsTest, AnimatorsKeepTheTimeOfTheirState) {
    Node& node = Make(R"({"@is": "Animator", "@clips": {"idle": 2, "end_01": 0.5}, "@state": "idle"})");
    auto& animator = *node.Get<Animator>();
    Run(1);
    EXPECT_NEAR(animator.NormalizedTime(), 0.5, 1e-6);
    EXPECT_EQ(animator.Length("end_01"), 0.5f);
    EXPECT_EQ(animator.Length("end_02"), 0);
    // The second argument is a share of the clip, not seconds: it starts at 0.2, and 0.2 of 0.5
    // seconds add 0.4, which makes 0.6.
    animator.Play("end_01", 0.2);
    Run(0.2);
    EXPECT_NEAR(animator.NormalizedTime(), 0.6, 1e-6);
    // A state without a clip counts as finished, so code that waits for the end does not wait
    // forever.
    animator.Play("None");
    EXPECT_EQ(animator.NormalizedTime(), 1);
    node.SetActive(false);
    // A state asked for while the node is off is kept until it comes back. That holds once: the
    // next time off and on returns to the state of the layout, from its start.
    animator.Play("end_01");
    Run(1);
    node.SetActive(true);
    EXPECT_EQ(animator.State(), "end_01");
    node.SetActive(false);
    node.SetActive(true);
    EXPECT_EQ(animator.State(), "idle");
    EXPECT_EQ(animator.NormalizedTime(), 0);
}

TEST_F(EffectsTest, AnimationsPlayTheirClipOnce) {
    Node& node = Make(R"({"@is": "Animation", "@clips": {"show": 0.5, "hide": 0.2}, "@clip": "show"})");
    auto& animation = *node.Get<Animation>();
    EXPECT_TRUE(animation.Playing());
    Run(0.6);
    EXPECT_FALSE(animation.Playing());
    animation.AddClip(AnimationClip("Ani_StealTarget_Start", "1.5"), "start");
    EXPECT_TRUE(animation.Play("start"));
    // A name that is not there is refused without touching the clip under way, which still plays
    // after 1 of its 1.5 seconds.
    EXPECT_FALSE(animation.Play("missing"));
    Run(1);
    EXPECT_TRUE(animation.Playing());
    animation.SetEnabled(false);
    EXPECT_FALSE(animation.Playing());
    // Clips added by code are copied along with those of the layout.
    EXPECT_EQ(Node::Copy(node, *canvas).Get<Animation>()->Length("start"), 1.5f);
    animation.loop = true;
    animation.SetEnabled(true);
    Run(10);
    EXPECT_TRUE(animation.Playing());
}

// Where a node is seen, in steps of the canvas.
Vector2 Seen(const Node& node) {
    // Goes through the placements, so what a clip adds is included, which anchoredPosition would
    // not show. The node needs a parent. Where ToLocal has no answer the result is (0, 0), which
    // looks like a node at the origin.
    return Placement::Of(*node.Parent()).ToLocal(Vector2(Placement::Of(node).pivot)).value_or(Vector2());
}

// Null if the node is not drawn. The pointer leads into the stage, which must outlive it.
const Stage::Item* Item(const Stage& stage, const Node& node) {
    const auto item = std::ranges::find(stage.Items(), &node, [](auto& each) { return &each.drawn->node; });
    return item != stage.Items().end() ? &*item : nullptr;
}

TEST_F(EffectsTest, ClipsMoveWhatTheyNameAndLeaveNothingBehind) {
    Node& node = Make(R"({
        "@is": "Animator", "@size": [100, 100], "@pos": [10, 0],
        "@clips": {
            "show": {
                ".": {"pos": [[0, 0, 0], [1, 0, 100, "linear"]], "alpha": [[0, 0], [1, 1]], "scale": [[0, 1], [2, 3]]},
                "Box/Star": {"rotation": [[0, 0], [1, 90]], "active": [[0, false], [0.5, true]], "color": [[0, "#ff0000"]]}
            },
            "turn": {"Box": {"rotation": [[0, 0], [1, 90, "linear"]]}, "loop": true}
        },
        "Box": {"Star": {"@is": "Image", "@size": [10, 10], "@pos": [20, 0]}}
    })");
    auto& animator = *node.Get<Animator>();
    Node &box = *node.Find("Box"), &star = *node.Find("Star");
    // A clip is as long as its last key, here that of the scale at 2 seconds, though its other
    // keys end by 1.
    EXPECT_EQ(animator.Length("show"), 2);
    EXPECT_EQ(Seen(node), Vector2(10, 0));

    animator.Play("show");
    EXPECT_EQ(Item(Stage(Scene::Root()), star), nullptr);  // from the first moment on
    Run(0.5);
    EXPECT_NEAR(Seen(node).y, 50, 0.01);
    EXPECT_EQ(node.transform.anchoredPosition, Vector2(10, 0));  // which code may change meanwhile
    // The clip's offset is added to the position that code sets: its x is 0 at this time, so the
    // new 40 shows at once.
    node.transform.anchoredPosition = {40, 0};
    EXPECT_NEAR(Seen(node).x, 40, 0.01);
    Run(0.1);
    // Now 0.6 seconds into the clip, past the key at 0.5 that turns the star on. The alpha is set
    // on the node above and reaches the star from there: 3 * 0.36 - 2 * 0.216 = 0.648.
    const Stage stage(Scene::Root());
    ASSERT_NE(Item(stage, star), nullptr);
    EXPECT_NEAR(Item(stage, star)->alpha, 0.648, 0.01);  // as smooth as its neighbours: 3t² - 2t³
    EXPECT_EQ(Item(stage, star)->tint, Color(1, 0, 0));

    Run(2);  // it has ended, and stays
    EXPECT_NEAR(Seen(node).y, 100, 0.01);
    // The layout names no state to return to, so the clip is gone after this and the node stands
    // where its own values put it.
    node.SetActive(false);
    node.SetActive(true);
    EXPECT_NEAR(Seen(node).y, 0, 0.01);
    EXPECT_TRUE(star.Active());

    animator.Play("turn");
    // One and a half rounds of a looping clip of 1 second end half way, at 45 of its 90 degrees.
    // The first check below would hold for an unturned box too; the second one tells them apart.
    Run(1.5);
    EXPECT_NEAR(Placement::Of(box).right.x, Placement::Of(box).up.y, 1e-4);
    EXPECT_NEAR(Placement::Of(box).right.x, Placement::Of(box).right.y, 1e-4);  // 45 degrees
    animator.Play("none");
    EXPECT_NEAR(Placement::Of(box).right.y, 0, 1e-4);
}

TEST_F(EffectsTest, SoundsTakeRealTimeAndEndWithTheirClip) {
    const auto shot = std::make_shared<const AudioClip>("shot", R"({"length": 1})"),
               music = std::make_shared<const AudioClip>("m", R"({"length": 9})");
    Node& node = Make(R"({"@is": "AudioSource", "@active": false})");
    auto& source = *node.Get<AudioSource>();
    source.SetClip(shot);
    EXPECT_FALSE(source.Playing());
    node.SetActive(true);
    EXPECT_TRUE(source.Playing());
    Time::scale = 3;
    // At three times the speed 2.7 seconds of the game go by, more than the clip lasts, but the
    // sound has used up just 0.9 of its 1 second.
    Run(0.9);
    EXPECT_TRUE(source.Playing());
    // Setting the clip it already has lets it play on, while another clip stops it and waits for
    // Play.
    source.SetClip(shot);
    EXPECT_TRUE(source.Playing());
    source.SetClip(music);
    EXPECT_FALSE(source.Playing());
    source.Play();
    source.loop = true;
    Run(20);
    EXPECT_TRUE(source.Playing());
    source.Stop();
    EXPECT_FALSE(source.Playing());
}

TEST_F(EffectsTest, SkeletonsPlayTheAnimationsOfTheirData) {
    auto& skeleton = *Make(R"({"@is": "Skeleton"})").Get<Skeleton>();
    skeleton.Play("eat", true);
    EXPECT_FALSE(skeleton.Playing());
    // Data that comes later does not make up for the Play that failed without it; it has to be
    // asked for again.
    skeleton.SetData(std::make_shared<const SkeletonData>("elf", R"({"animations": {"eat": 1}})"));
    EXPECT_FALSE(skeleton.Playing());
    skeleton.Play("eat", false);
    Run(0.5);
    EXPECT_TRUE(skeleton.Playing());
    Run(0.6);
    EXPECT_FALSE(skeleton.Playing());
    skeleton.Play("eat", true);
    Run(5);
    EXPECT_TRUE(skeleton.Playing());
}

TEST_F(EffectsTest, ParticlesFlyLiveAndDie) {
    Node& node = Make(R"({"@is": "ParticleSystem", "@playOnAwake": false, "@rate": 10, "@lifetime": 0.5, "@speed": 2,
        "@sortingOrder": 3, "below": {"@is": "ParticleSystem", "@playOnAwake": false, "@loop": true, "@maxParticles": 5}})");
    auto &system = *node.Get<ParticleSystem>(), &below = *node.Find("below")->Get<ParticleSystem>();
    Run(1);
    EXPECT_FALSE(system.Playing());
    // Emit works without Play. At a speed of 2 the particles are 0.5 away after 0.25 seconds and
    // have 0.25 of their 0.5 seconds left, as life counts down.
    system.Emit(3);
    Run(0.25);
    ASSERT_EQ(system.particles.size(), 3u);
    for (auto& particle : system.particles) {
        EXPECT_NEAR((particle.position - node.transform.Position()).Length(), 0.5, 0.05);
        EXPECT_NEAR(particle.life, 0.25, 0.02);
        // Code may steer living particles: ten times the way to (7, 7, 0) per second brings them
        // there in the 0.1 seconds that follow.
        particle.velocity = (Vector3(7, 7, 0) - particle.position) * 10;
    }
    Run(0.1);
    EXPECT_NEAR((system.particles[0].position - Vector3(7, 7, 0)).Length(), 0, 0.2);
    Run(0.2);
    EXPECT_FALSE(system.Playing());

    system.Play();
    // Ten are sent each second and live for half of one, so about 5 are there at a time. Play has
    // also started the system below, which is held at its own limit of 5.
    Run(0.9);
    EXPECT_NEAR(float(system.particles.size()), 5, 1);
    EXPECT_EQ(below.particles.size(), 5u);
    Run(0.7);
    EXPECT_TRUE(system.particles.empty());  // has sent for its second
    EXPECT_TRUE(system.Playing());          // the one below goes on
    system.Stop();
    system.Clear();
    EXPECT_FALSE(system.Playing());
}

TEST_F(EffectsTest, ParticlesGrowAndFadeWhileTheyFall) {
    Node& node = Make(
        R"({"@is": "ParticleSystem", "@playOnAwake": false, "@lifetime": 1, "@speed": 0, "@gravity": 2, "@sizes": [20, 40],
        "@colors": ["#FFFFFF", "#FF0000"], "@fade": 0.5, "@size": [10, 10], "@pos": [100, 0]})");
    auto& system = *node.Get<ParticleSystem>();
    system.material =
        WithTexture(nullptr, std::make_shared<const Texture>("dot", R"({"size": [8, 8], "pixels": "dot"})"));
    system.Emit(1);
    // At three quarters of a life of 1 second the size is 20 + 0.75 * 20 = 35 and green has fallen
    // to a quarter, 64. The fade takes up the last half of the life and is half done, so alpha is
    // 128.
    Run(0.75);
    Painter painter;
    painter.Draw(Stage(Scene::Root()));
    ASSERT_EQ(painter.Corners().size(), 6u);
    // A particle is two triangles of three corners each; the first and third corner lie across
    // from each other, so their mean is its middle.
    const auto &first = painter.Corners()[0], &opposite = painter.Corners()[2];
    EXPECT_NEAR(opposite.at.x - first.at.x, 35, 0.1);
    EXPECT_NEAR((first.at.x + opposite.at.x) / 2, 360 + 100, 0.1);
    // Gravity 2 gives a fall of 0.75 * 0.75 units, at 100 pixels each about 56, and y grows
    // downwards here. The middle of the screen is (360, 640).
    EXPECT_NEAR((first.at.y + opposite.at.y) / 2, 640 + 100 * 0.75 * 0.75, 2);
    EXPECT_NEAR(first.a, 128, 2);
    EXPECT_NEAR(first.g, 64, 2);
}

TEST_F(EffectsTest, LightsThatGetAPictureShowItInItsOwnColours) {
    auto& system = *Make(R"({"@is": "ParticleSystem", "@playOnAwake": false, "@speed": 0, "@size": [9, 9]})")
                        .Get<ParticleSystem>();
    system.material =
        WithTexture(nullptr, std::make_shared<const Texture>("dot", R"({"size": [8, 8], "pixels": "dot"})"));
    system.Emit(1);
    Run(0.2);
    Painter painter;
    painter.Draw(Stage(Scene::Root()));
    ASSERT_EQ(painter.Batches().size(), 1u);
    // A material made from no other has no additive shader, so the picture is laid over the scene
    // instead of being added to its light.
    EXPECT_FALSE(painter.Batches()[0].glow);
    const auto& corner = painter.Corners()[0];
    // If the least of the three is 255 they all are, so nothing tints the picture.
    EXPECT_EQ(std::min({corner.r, corner.g, corner.b}), 255);
}

TEST_F(EffectsTest, RenderersShowOtherPicturesOnCopiesOfTheirMaterial) {
    auto& renderer = *Make(R"({"@is": "Renderer"})").Get<Renderer>();
    const auto shared = std::make_shared<const Material>("glow", R"({"shader": "Additive"})");
    const auto coin = std::make_shared<const Texture>("coin", R"({"size": [64, 64]})");
    // The material may be shared by other renderers, so WithTexture keeps its shader but puts the
    // picture on a copy. The shared one must still be without a texture below.
    renderer.material = WithTexture(shared, coin);
    EXPECT_EQ(renderer.material->texture, coin);
    EXPECT_EQ(renderer.material->shader, "Additive");
    EXPECT_EQ(shared->texture, nullptr);
    EXPECT_EQ(WithTexture(nullptr, coin)->texture, coin);
}

TEST_F(EffectsTest, TrailsFollowTheirNode) {
    Node& node = Make(R"({"@is": "TrailRenderer", "@time": 0.5})");
    auto& trail = *node.Get<TrailRenderer>();
    Run(0.25);
    node.transform.SetPosition({5, 0, 0});
    // Half a second after the start the points from before the move are still young enough to
    // stay, so the trail reaches from 0 to 5. After 0.3 more they are at least 0.55 old, beyond
    // the 0.5 allowed, and those at 5 remain.
    Run(0.25);
    EXPECT_EQ(trail.Points().back().position.x, 5);
    EXPECT_EQ(trail.Points().front().position.x, 0);
    Run(0.3);
    EXPECT_EQ(trail.Points().front().position.x, 5);
    trail.Clear();
    EXPECT_TRUE(trail.Points().empty());
}

}  // namespace
