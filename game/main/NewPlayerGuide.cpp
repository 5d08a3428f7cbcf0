/*
 * Matches the sequences of GuideStory() with what the player sees and does. A routine looks ten
 * times a second for a step that is due and within reach, and hands its target to the player data,
 * which holds the guide being shown. Steps are completed elsewhere: by a press, by a message that
 * was read, or by being on the page already. These ways meet in NewPlayerGuide::Pass, which takes
 * the guide away and moves that sequence's Progress on. The server is told when the last step of a
 * sequence is passed.
 */
#include <algorithm>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/GuideEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/program/Log.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Pressed.h"
#include "game/main/GuideStory.h"
#include "game/main/GuideTarget.h"
#include "game/main/MainWindow.h"
#include "net/NetProxy.h"
#include "ui/screens/ScreenIsFree.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

using engine::Call, engine::Node, engine::Screen;

bool IsPage(std::string_view name) { return MainWindow::Instance && MainWindow::Instance->IsPage(name); }

// With no popup open, both "MainWindow" and the name of the present page count as in front.
// Otherwise it is the front popup's name alone.
bool IsInFront(std::string_view screen) {
    return ScreenIsFree() ? screen == "MainWindow" || IsPage(screen) : UIManager::PopupInFront() == screen;
}

bool Spins() { return ScreenIsFree() && !SwipeManager::IsActive(); }  // the pages' buttons do nothing then

// A Go step names a page, so its target is the button that leads there. Other kinds name the node
// itself. Lead treats null as a step that can't be shown yet.
Node* Target(const GuideStep& step) {
    return step.kind == GuideStep::Go ? MainWindow::Instance->ButtonOf(step.node) : Screen::Find(step.node);
}

// Climbs from the node through its parents, so a press on something inside the named button counts
// too. Past the root the pointer is null, which gives false.
bool IsPartOf(const Node* node, std::string_view path) {
    while (node && !Screen::IsCalled(*node, path)) node = node->Parent();
    return node;
}

// How far the player is in a sequence.
class Progress {
public:
    explicit Progress(const GuideSequence& sequence) : mSequence(sequence) {}

    bool IsOver() const { return Global::playerData->CheckGuideOver(mSequence.steps.back().id); }
    // False once mBegun is set, so a second upgrade doesn't call the same sequence again.
    bool Calls() const {
        return mSequence.onUpgrade && !mBegun && !IsOver() && MayBegin() &&
               Global::playerData->MayGuide(mSequence.steps.front().id);
    }
    void Begin() { mBegun = true; }

    // The next step that is like this, if its time has come.
    template <class Fits>
    const GuideStep* Next(Fits fits) const {
        // The search starts at mNext, so passed steps aren't found again, while later ones may be
        // found ahead of their turn. It stops at the first that fits: if that one isn't due, the
        // answer is null, even if a later one would be.
        const auto found = std::find_if(mSequence.steps.begin() + ptrdiff_t(mNext), mSequence.steps.end(), fits);
        return found != mSequence.steps.end() && !IsOver() && IsDue(*found) ? &*found : nullptr;
    }
    // The place comes from the step's address, so it has to be an element of this very sequence,
    // not a copy. Passing the third step (index 2) sets mNext to 3 and thereby skips any before
    // it; in a sequence of three that is the end, and the answer is true.
    bool Pass(const GuideStep& step) {  // answers whether it was the last one
        mBegun = true;
        mNext = size_t(&step - mSequence.steps.data()) + 1;
        return mNext == mSequence.steps.size();
    }
    // Leaves out IsDue, so a press on the last step's button can complete a sequence whose earlier
    // steps were never shown.
    const GuideStep* Known() const {  // whether begun or not
        return mSequence.known && !IsOver() ? &mSequence.steps.back() : nullptr;
    }

private:
    bool MayBegin() const {
        return (!mSequence.after || Global::playerData->CheckGuideOver(mSequence.after)) &&
               (!mSequence.when || mSequence.when());
    }
    bool IsDue(const GuideStep& step) const {
        if (step.more.when && !step.more.when()) return false;
        // Next has found the step at or after mNext, so mNext is a valid index here. Once begun,
        // the step whose turn it is no longer depends on MayBegin.
        if (mBegun && &step == &mSequence.steps[mNext]) return true;
        // A step out of turn needs the conditions of the whole sequence. The first step of an
        // onUpgrade sequence is refused here and has to wait for Begin, which makes the test above
        // accept it.
        return MayBegin() && !(mSequence.onUpgrade && &step == &mSequence.steps.front());
    }

    // A reference, and mShown points into the same steps, so what GuideStory() gives has to
    // outlive this component.
    const GuideSequence& mSequence;
    size_t mNext = 0;
    bool mBegun = false;
};

}  // namespace

// Leads the player through the story of the guide, one step at a time. It stands on the main window.
class NewPlayerGuide : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    engine::Routine Lead();
    const GuideStep* Due() const;
    void PassWays();
    void Pass(Progress& progress, const GuideStep& step);
    void OnPress(const Node& button);
    void OnRead(const int& id);
    void OnUpgrade();

    std::vector<Progress> mProgress;
    const GuideStep* mShown = nullptr;  // the latest
};

COMPONENT(NewPlayerGuide);

void NewPlayerGuide::Start() {
    if (Global::playerData->NoShowGuide) return;
    for (const GuideSequence& sequence : GuideStory()) {
        mProgress.emplace_back(sequence);
        if (!sequence.atEveryLevel) continue;
        for (const GuideStep& step : sequence.steps) Global::playerData->GuidesAtEveryLevel.insert(step.id);
    }
    engine::Touch::onPress += Call<&NewPlayerGuide::OnPress>(*this);
    EventManager::Listen(EventIds::MysteryGuide, Call<&NewPlayerGuide::OnRead>(*this));
    EventManager::Listen(EventIds::Event_Building_Upgrade, Call<&NewPlayerGuide::OnUpgrade>(*this));
    StartRoutine(Lead());
}

engine::Routine NewPlayerGuide::Lead() {
    // The step whose pause is running, and the step last logged as out of reach.
    const GuideStep *awaited = nullptr, *hidden = nullptr;
    for (double since = 0;; co_await engine::Seconds(0.1)) {
        // Comes before Due, so that no finger is sent to the button of a page that is already
        // open.
        PassWays();
        const GuideStep* due = Due();
        Node* target = due ? Target(*due) : nullptr;
        if (!target || !IsWithinReach(*target, due->kind != GuideStep::Read)) {
            // Logs when the waiting step changes; otherwise the same line would come ten times a
            // second.
            if (std::exchange(hidden, due) != due && due) engine::Log::Info("The guide waits for {}", due->node);
            due = nullptr;
        }
        // The pause counts from when the step became showable, and losing reach starts it again.
        // With a pause of 0.5, a target reached at 10.0 is shown from 10.5; if it is gone at 10.3
        // and back at 10.4, it is shown from 10.9.
        if (std::exchange(awaited, due) != due) since = engine::Time::now;
        if (!due || engine::Time::now < since + due->more.pause) continue;
        // If AddGuide refuses, mShown stays as it was and the next round tries again without a new
        // pause.
        if (Global::playerData->AddGuide(*target, due->id)) mShown = due;
    }
}

const GuideStep* NewPlayerGuide::Due() const {
    const PlayerData& player = *Global::playerData;
    if (player.IsGuiding() || Spins()) return nullptr;
    // The order of GuideStory() is the priority: the first sequence with a permitted step in front
    // wins.
    for (const Progress& progress : mProgress) {
        const GuideStep* next = progress.Next([](const GuideStep& step) { return IsInFront(step.Screen()); });
        if (next && player.MayGuide(next->id)) return next;
    }
    return nullptr;
}

// Whoever is on a page already, or has got there, needs no way to it.
void NewPlayerGuide::PassWays() {
    for (Progress& progress : mProgress)
        if (const auto* way =
                progress.Next([](const GuideStep& step) { return step.kind == GuideStep::Go && IsPage(step.node); }))
            Pass(progress, *way);
}

void NewPlayerGuide::Pass(Progress& progress, const GuideStep& step) {
    Global::playerData->RemoveGuide();
    // Just the last step is saved, as IsOver judges a whole sequence by that step's id.
    if (progress.Pass(step)) NetProxy::ReqSaveGuide(CfgData::CfgNewPlayerGuide->Row(step.id).node());
    // The follow-up belongs to a step that was really shown. One passed by an early press, without
    // its finger, doesn't start it.
    if (step.more.then && mShown == &step) CoroutineRunner::DelayFrameCall(1, {*this, step.more.then});
}

// Also without a finger that points there: whoever has found a button needs none.
void NewPlayerGuide::OnPress(const Node& button) {
    if (Spins()) return;
    const auto isPressed = [&button](const GuideStep& step) {
        return step.kind == GuideStep::Press && IsPartOf(&button, step.node);
    };
    for (Progress& progress : mProgress) {
        const GuideStep* step = progress.Next(isPressed);
        if (!step) step = progress.Known();
        // Known doesn't look at what was pressed, so the button is compared again. One press
        // passes at most one step, in the first sequence that takes it.
        if (step && isPressed(*step)) return Pass(progress, *step);
    }
}

void NewPlayerGuide::OnRead(const int& id) {
    for (Progress& progress : mProgress)
        if (const auto* step = progress.Next([id](const GuideStep& each) { return each.id == id; }))
            return Pass(progress, *step);
}

// What a new level opens is shown on the pages.
void NewPlayerGuide::OnUpgrade() {
    // Begin makes Calls false for that sequence, so it is looked for first. If none calls, the
    // popup stays open.
    const auto calls = std::ranges::find_if(mProgress, &Progress::Calls);
    if (calls == mProgress.end()) return;
    calls->Begin();
    UIManager::ClosePopup(PopupConst::BuildingShopPopup);
}

}  // namespace VX
