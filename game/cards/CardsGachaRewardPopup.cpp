/*
 * Plays the opening of a card box and lays out the cards that were drawn. OpenBox is a routine
 * that paces the whole scene: the box figure, then FlyOut for one card after another, then the
 * button that closes. A press on a card may end it earlier and also broadcasts ForceUpdateInfo,
 * while both ways out go through Close and announce CardsGroupInfoUpdate.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/CardEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CardPopups.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "game/cards/CardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {
namespace {

// Where so many cards lie at the most, and how large.
struct CardsView {
    int most;
    const char* name;
    float scale;
};
// The entries must stay sorted by most, as OpenBox takes the first one that is large enough and
// uses the last as the upper limit. Five cards, for example, use Card6View at 0.8.
constexpr CardsView kViews[] = {{1, "Card1View", 1.4f},  {2, "Card2View", 1.1f}, {3, "Card3View", 0.9f},
                                {4, "Card4View", 0.9f},  {6, "Card6View", 0.8f}, {8, "Card8View", 0.8f},
                                {12, "Card12View", 0.6f}};

const char* FigureOf(int cardBox) {
    if (cardBox == pb::CardGreedBox) return "GreenCardBox";
    return cardBox == pb::CardBlueBox ? "BlueCardBox" : "PurpleCardBox";
}

// Needs the places in order from left to right, with exactly the same y within a row. If the last
// row uses x -200 and 0 of a row of three, middle is -100 and the two move to -100 and 100. The
// vector is a copy, so dropping the other rows leaves the caller's list whole, while the nodes
// themselves are moved.
void CentreLastRow(std::vector<engine::Node*> places) {
    if (places.empty()) return;
    const float row = places.back()->transform.anchoredPosition.y;
    std::erase_if(places, [row](const engine::Node* place) { return place->transform.anchoredPosition.y != row; });
    const float middle =
        (places.front()->transform.anchoredPosition.x + places.back()->transform.anchoredPosition.x) / 2;
    for (engine::Node* place : places) place->transform.anchoredPosition.x -= middle;
}

}  // namespace

// A box of cards opens, and they fly out of it. A touch of one of them ends it at once.
class CardsGachaRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::CardsGachaRewardPopup, parameter);
    }
    void Start() override { StartRoutine(OpenBox()); }
    // Done on destruction, so it does not matter which way the popup was closed.
    void OnDestroy() override { Global::playerData->CheckCardGroupReward(); }

private:
    engine::Routine OpenBox();
    void FlyOut(const pb::Card& card, engine::Node& place, float scale);
    void OnItemClickHandler();
    void Close();

    engine::Bound<> mCardItem{*this, "CardItem"}, m_ImgBoxClose{*this, "ImgBoxClose"};
    engine::Bound<engine::Skeleton> m_TechBoxSke{*this, "TechBoxSke"};
    engine::Bound<ExButton> m_RewardButton{*this, "RewardButton"};
    Record<pb::STC_CARD_LOTTO_MSG> data;
};

COMPONENT(CardsGachaRewardPopup);

engine::Routine CardsGachaRewardPopup::OpenBox() {
    co_await engine::Seconds(0.1);
    m_TechBoxSke.skeleton->SetData(engine::Assets::Named<engine::SkeletonData>(FigureOf(data->boxtype())));
    m_TechBoxSke.node->SetActive(true);
    engine::Tween::Fade(*m_TechBoxSke.skeleton, 1, 0.1);
    m_TechBoxSke.skeleton->Play("Idle2", false);
    SoundManager::PlayFx(SoundConst::PackOpen);
    SoundManager::PlayFxDelay(SoundConst::PackGlow, 1);
    co_await engine::Seconds(2.5);

    // More cards than the largest view holds are cut off: 15 become 12. With none, the first view
    // is chosen, nothing flies, and the button still appears at the end.
    const int count = std::min(data->cards_size(), std::end(kViews)[-1].most);
    // The search cannot come up empty, because count was just limited to the last entry's most.
    const auto& view = *std::ranges::find_if(kViews, [count](const CardsView& each) { return count <= each.most; });
    std::vector<engine::Node*> places = engine::Need(node, view.name).Children();
    // The unused places go before the centring, so that the last row is the last one in use. The
    // view needs at least count children, since resize would fill up with null pointers.
    places.resize(size_t(count));
    CentreLastRow(places);
    for (int i = 0; i < count; ++i) {
        FlyOut(data->cards(i), *places[size_t(i)], view.scale);
        // Shorter than the 0.5 seconds of a flight, so the next card leaves while the previous one
        // is still moving.
        co_await engine::Seconds(0.4);
    }
    engine::Tween::Fade(*m_TechBoxSke.skeleton, 0, 1);
    co_await engine::Seconds(1);
    m_RewardButton.node->SetActive(true);
    m_RewardButton.exButton->onClick += engine::Call<&CardsGachaRewardPopup::Close>(*this);
}

void CardsGachaRewardPopup::FlyOut(const pb::Card& drawn, engine::Node& place, float scale) {
    constexpr double kFlight = 0.5;
    CardItem& card = CardItem::Add(*mCardItem.node, place, *this);
    // The size for the view sits on the inner container, while the flight scales the outer node
    // from 0 to 1. Kept apart, neither overwrites the other.
    card.AnimatedContainerNode().transform.localScale = engine::Vector3(1, 1, 1) * scale;
    card.OnClickAction = engine::Call<&CardsGachaRewardPopup::OnItemClickHandler>(*this);
    card.SetGachaCard(drawn);
    card.node.transform.localScale = {};
    // The card already belongs to its place, but starts at the position of the closed box. The
    // tweens below then bring it to full size and to the origin of its place.
    card.node.transform.SetPosition(m_ImgBoxClose.node->transform.Position());
    engine::Tween::Scale(card.node, {1, 1, 1}, kFlight);
    engine::Tween::Move(card.node, {}, kFlight);
    card.node.Get<engine::Animation>()->Play("CardItem_Fly");
    SoundManager::PlayFxDelay(SoundConst::CardFly, 0.4f);
}

void CardsGachaRewardPopup::OnItemClickHandler() {
    // The handler is attached before the flight starts, so this can run while OpenBox is still
    // dealing cards.
    Close();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

void CardsGachaRewardPopup::Close() {
    ClosePopup();
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

}  // namespace VX
