/*
 * Random steps change a scene while the engine is in the midst of its own callbacks, to show that
 * components still get theirs once and in order. The callbacks of an imp call Act, which picks
 * nodes from the shared list and changes them, and so may set off callbacks that act again. The
 * checks sit in the imp's callbacks and destructor; the test only builds scenes, lets them run and
 * clears them.
 */
#include "engine/tween/Tween.h"
#include "engine/widgets/RecyclingList.h"
#include "tests/World.h"

using namespace engine;

namespace {

std::vector<Ref<Node>> nodes;
int depth = 0;  // of steps within steps

// Whose every step may change, move or destroy any node there is, its own too.
class Imp : public Component, public IListCell {
public:
    using Component::Component;
    // An imp must be off by the time it is freed, and have had OnDestroy exactly if it had Awake.
    ~Imp() override {
        EXPECT_FALSE(mEnabled);
        EXPECT_EQ(mAwake, mDestroyed);
    }
    void Awake() override { mAwake = true, Act(); }
    void OnEnable() override { mEnabled = true, Act(); }
    void Start() override { Act(); }
    void Update() override { Act(); }
    void LateUpdate() override { Act(); }
    void OnDisable() override {
        mEnabled = false, Act();
        // Comes after the flag and the step, and the destructor still demands OnDestroy, so a
        // failure here must not cut the teardown short.
        if (Random::Below(20) == 0) throw std::runtime_error("disabled");
    }
    void OnDestroy() override {
        EXPECT_FALSE(mDestroyed);
        mDestroyed = true, Act();
        if (Random::Below(20) == 0) throw std::runtime_error("destroyed");
    }
    void ScrollCellContent(const Payload& row) override {
        EXPECT_TRUE(std::any_cast<int>(&row));
        Act();
    }
    // Each level awaits a new Work(1), so the chain grows deeper after each tween and has no end
    // of its own.
    Routine Work(int steps) {
        while (steps-- > 0) {
            Act();
            co_await Tween::MoveX(node, 3, 0.02);
            co_await Work(1);
        }
    }
    void Act();

private:
    bool mAwake = false, mEnabled = false, mDestroyed = false;
};
WIDGET(Imp);

Node& Some() {
    // Refs to nodes that are gone turn false; they go first, so that the index below counts living
    // ones.
    std::erase_if(nodes, [](auto& each) { return !each; });
    if (nodes.empty()) nodes.push_back(&Scene::Root().AddChild("another"));
    return *nodes[size_t(Random::Below(int(nodes.size())))];
}

void Imp::Act() {
    // Two calls in three do nothing and nesting stops at seven, else one change could set off
    // others without end.
    if (depth > 6 || Random::Below(3) > 0) return;
    ++depth;
    Node &one = Some(), &other = Some();
    auto* imp = one.Get<Imp>();
    const int what = Random::Below(10);
    if (what == 0) one.Destroy();
    if (what == 1) one.SetActive(!one.Active());
    if (what == 2) one.SetParent(other);
    if (what == 3) one.SetSiblingIndex(1);
    if (what == 4 && nodes.size() < 50) nodes.push_back(&Node::Copy(one, other));
    if (what == 5 && imp) one.Remove(*imp);
    if (what == 6 && imp) imp->SetEnabled(!imp->Enabled());
    if (what == 7 && imp) imp->StopRoutines();
    if (what == 8) Tween::Complete(one);
    if (auto* list = one.Get<RecyclingList>(); list && what == 9) list->Refill({1, 2, 3, 4, 5}, 2);
    auto& late = one.AddChild("late").Add<Imp>();  // wherever that is by now
    late.StartRoutine(late.Work(2));
    --depth;
}

class ChaosTest : public World {};

TEST_F(ChaosTest, WhateverStepsDoToEachOtherAllEndOnceAndInOrder) {
    Log::sink = [](auto, auto&) {};  // some fail
    for (int game = 0; game < 60; ++game) {
        for (int i = 0; i < 8; ++i) {
            nodes.push_back(
                &Make(R"({"@is": "Imp", "A": {"@is": "Imp", "B": "Imp"}, "C": {"@active": false, "D": "Imp"}})"));
            nodes.push_back(&Make(
                R"({"@is": "RecyclingList Imp", "@size": [300, 300], "Content": {"Cell": {"@is": "Imp", "@active": false}}})"));
        }
        Run(0.5);
        // The imps go on acting while they are torn down here; refs to them stay in the list until
        // Some drops them.
        canvas->DestroyChildren();
    }
}

}  // namespace
