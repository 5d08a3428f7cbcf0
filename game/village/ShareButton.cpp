/*
 * Puts a share button on screen if its key has an active row in the table, and shares with that
 * key at a click. The reward beside it is drawn at the start and again whenever the share data
 * changes.
 */
#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/PresentationTables.h"
#include "engine/scene/Bound.h"
#include "net/NetConst.h"
#include "services/FbShareUtils.h"
#include "ui/rewards/RewardItem.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Shares the link of CfgShare that "@shareKey" names, and shows what the player gets for it. It isn't there while
// that link is switched off.
class ShareButton : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        const auto* row = CfgData::CfgShare->Get(mKey);
        // An unknown key has no row and counts as switched off, like a status of 0.
        node.SetActive(row && row->status() != 0);
        // Hidden until its picture has loaded, so that no empty icon shows.
        m_ShareRewardIcon.node->SetActive(false);
    }
    void Start() override {
        node.Get<ExButton>()->onClick += {*this, [this] { FbShareUtils::ShareWithKey(mKey); }};
        EventManager::Listen(EventIds::Event_ShareData_Update,
                             engine::Call<&ShareButton::UpdateShareRewardView>(*this));
        UpdateShareRewardView();
    }

private:
    void UpdateShareRewardView() {
        const auto reward = LIST(Global::playerData->ShareData, awards)[0];
        // Only the first award is shown. Without one, or during such an activity, the icon goes,
        // also if an earlier update had shown it.
        if (!reward || NetConst::isFestivitiesActivity) return m_ShareRewardIcon.node->SetActive(false);
        // Runs when the picture has loaded, so it holds its own copy of the reward. If there is no
        // picture, the icon stays as it was.
        const auto show = [this, reward](std::shared_ptr<const engine::Sprite> picture) {
            if (!picture) return;
            m_ShareRewardIcon.image->sprite = picture;
            m_ShareRewardNum.text->text = fmt::format("+{}", reward->count());
            m_ShareRewardIcon.node->SetActive(true);
        };
        ResourceManager::LoadAssetAsync<engine::Sprite>(RewardItem::IconOf(reward->id()), {*this, show});
    }

    const std::string mKey = node.Setting<std::string>("shareKey");
    engine::Bound<engine::Image> m_ShareRewardIcon{*this, "ShareRewardIcon"};
    engine::Bound<engine::Text> m_ShareRewardNum{*this, "ShareRewardNum"};
};

COMPONENT(ShareButton);

}  // namespace VX
