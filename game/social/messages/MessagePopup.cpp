/*
 * Lists what others did to the player, one row for each news entry, and reports the news as read
 * on opening. SetParameter has to deliver curData before Start, which fills the rows from it.
 * Within a row the type of the news chooses the icon and, in NewsText, the sentence. Attacks on
 * mines go on to MineAttackText, where shield, outcome and loot decide the wording. A sentence too
 * tall for its label is set in a smaller font.
 */
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/LanguageData.h"
#include "data/popups/MessagePopups.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/VillageTables.h"
#include "engine/draw/Paragraph.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound;

namespace {

// These tags end up inside the color that SetData puts around the whole sentence, so that names
// and loot stand out from the rest.
std::string Strong(const std::string& text) { return "<color=#7D5C41>" + text + "</color>"; }

std::string MineAttackText(const std::string& rival, const pb::MineAttackData& attack) {
    const std::string mine = Strong(CfgData::GetText(CfgData::CfgMineType->Row(attack.mineid()).name()));
    // The shield comes before the outcome: an attack with a shield of 1 gets this text whether or
    // not it was won.
    if (attack.shield() > 0) return CfgData::GetText("qiangduo_dunpai", rival, mine);
    if (!attack.win()) return CfgData::GetText("qiangduo_fangshou", rival, mine);
    const std::string count = GameUtils::ConvertNumberToString(attack.item().count());
    // The loot is worded for a won attack without a shield. A count of 5 is followed by a space
    // before the item's name, except in Chinese, where the name follows directly.
    const std::string loot = count + (LanguageData::Instance().IsChinese() ? "" : " ") +
                             CfgData::GetText(CfgData::CfgItem->Row(attack.item().id()).name(), count);
    return CfgData::GetText("qiangduo_shibai", rival, mine, Strong(loot));
}

// The server may not tell.
std::string NameOf(const pb::News& news) {
    // The entry's own name goes before the one in its info, and a general word stands in when both
    // are empty. A real name is escaped because it goes into text with color tags, where angle
    // brackets in it could be read as markup.
    const std::string& name = news.playername().empty() ? news.info().playername() : news.playername();
    return name.empty() ? CfgData::GetText("news_somebody_text") : engine::Paragraph::Escaped(name);
}

std::string NewsText(const pb::News& news) {
    const std::string rival = Strong(NameOf(news)), coins = GameUtils::ConvertNumberToString(news.coin());
    switch (news.type()) {
        case pb::NEWS_RAID:
            return CfgData::GetText("xinwen_xunbao_xinxi", rival, coins);
        case pb::NEWS_ATTACK:
            return CfgData::GetText("xinwen_gongji_xinxi", rival, coins);
        case pb::NEWS_PET_DEFENSE:
            return CfgData::GetText("xinwen_fangshou", rival);
        case pb::NEWS_MINE_ATTACK:
            return MineAttackText(rival, news.mineattackdata());
        default:
            // A type not listed above yields no words, and SetData shows none of the three icons
            // for it.
            return "";
    }
}

// What one player did.
class MessageItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::News>& news);

private:
    void FitDescription();

    Bound<> m_IconAttack{*this, "IconAttack"}, m_IconMine{*this, "IconMine"}, m_IconRaid{*this, "IconRaid"},
        m_CupGroup{*this, "CupGroup"};
    Bound<engine::Image> m_ImgHead{*this, "ImgHead"};
    Bound<engine::Text> m_TextDes{*this, "TextDes"}, m_TextTime{*this, "TextTime"}, m_TextCup{*this, "TextCup"};
};

COMPONENT(MessageItem);

void MessageItem::SetData(const Record<pb::News>& news) {
    const auto type = news->type();
    m_IconMine.node->SetActive(type == pb::NEWS_MINE_ATTACK);
    // A pet's defense shares the icon of an attack, but the cups below are shown for attacks
    // alone.
    m_IconAttack.node->SetActive(type == pb::NEWS_ATTACK || type == pb::NEWS_PET_DEFENSE);
    m_IconRaid.node->SetActive(type == pb::NEWS_RAID);
    m_CupGroup.node->SetActive(type == pb::NEWS_ATTACK);
    // Negative numbers bring their own sign: 12 becomes +12, -5 stays -5 and 0 stays 0.
    m_TextCup.text->text = (news->cup() > 0 ? "+" : "") + std::to_string(news->cup());
    m_TextDes.text->text = "<color=#A97143>" + NewsText(*news) + "</color>";
    // Has to follow the new text, since it measures the label's present content.
    FitDescription();
    m_TextTime.text->text = GameUtils::GetNewsTimeString(news->pasttimems());
    Global::playerData->LoadOtherHeadImg(RECORD(news, headimage), m_ImgHead.image);
}

// Lowers the font size by 1 until the text fits the height of the label or the size is down to 2,
// where it stops even if the text is still too tall. It does not raise the size again.
void MessageItem::FitDescription() {
    constexpr int kSmallest = 2;
    engine::Text& text = *m_TextDes.text;
    while (text.PreferredHeight() > text.node.transform.Size().y && text.fontSize > kSmallest) --text.fontSize;
}

}  // namespace

// What others did to the player's village and mines. Whoever opens it has read it.
class MessagePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        curData = ParameterOf(PopupConst::MessagePopup, parameter);
    }
    void Start() override {
        mItemList.Fill(LIST(RECORD(curData, villagenews), newses), &MessageItem::SetData);
        // The list is asked after Fill, so that it answers for the rows just made.
        m_EmptyTips.node->SetActive(mItemList.Empty());
        // Sent whether or not there were entries to show.
        NetProxy::ReqNewsRead();
    }

private:
    RowList<MessageItem> mItemList{*this, "MessageItem", "Content"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<> m_EmptyTips{*this, "EmptyTips"};
    Record<pb::STC_NEWS_VILLAGE_DATA_MSG> curData;
};

COMPONENT(MessagePopup);

}  // namespace VX
