/*
 * Shows the mailbox, and offers to collect all gifts at once or to delete mails that are done
 * with. SetData rebuilds rows and buttons from Global::playerData->Mails, at Start and on each
 * RefreshMail event, so the handlers of the buttons need not touch the rows. HoldsGifts and IsDone
 * sort mails by state and items, and decide whether the two buttons have an obstacle. A touched
 * row opens its mail in MailReadPopup.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/MessageEvents.h"
#include "data/popups/MessagePopups.h"
#include "game/social/messages/MailTitle.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/RedDot.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A mail can still list its items after they were collected, so their number is not enough and the
// Received state has to be tested too.
bool HoldsGifts(const Record<pb::Mail>& mail) {
    return mail->items_size() > 0 && MailType(mail->state()) != MailType::Received;
}

// A read mail whose gifts still wait is not done, nor is an unread one without items. A read mail
// without items is done, and so is a received one.
bool IsDone(const Record<pb::Mail>& mail) { return MailType(mail->state()) != MailType::Unread && !HoldsGifts(mail); }

// A mail in the mailbox, which opens when it is touched.
class MailItem : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        // The handler reads curMail at the touch and not when it is connected, since Awake has no
        // mail to capture yet.
        m_ClickArea.exButton->onClick += {*this, [this] { UIManager::ShowPopup(PopupConst::MailReadPopup, curMail); }};
    }
    void SetData(const Record<pb::Mail>& mail) {
        curMail = mail;
        const bool isUnread = MailType(mail->state()) == MailType::Unread;
        m_TextTitle.text->text = TitleOf(*mail);
        m_TextTime.text->text = GameUtils::GetNewsTimeString(mail->createpasstime());
        m_ImgAttachment.node->SetActive(HoldsGifts(mail));
        Tool::LoadImage(*m_ImgMail.image, isUnread ? "mail0" : "mail1");
        ShowRedDot(*m_ImgMail.node, isUnread);
    }

private:
    Bound<ExButton> m_ClickArea{*this, "ClickArea"};
    Bound<engine::Text> m_TextTitle{*this, "TextTitle"}, m_TextTime{*this, "TextTime"};
    Bound<engine::Image> m_ImgMail{*this, "ImgMail"};
    Bound<> m_ImgAttachment{*this, "ImgAttachment"};
    Record<pb::Mail> curMail;
};

COMPONENT(MailItem);

}  // namespace

// The mailbox, the newest mail first.
class MailPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void SetData();
    void DeleteRead();

    RowList<MailItem> mItemList{*this, "MailItem", "Content"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnGetAll{*this, "BtnGetAll"}, m_BtnDeleteRead{*this, "BtnDeleteRead"};
    Bound<> m_EmptyTips{*this, "EmptyTips"};
};

COMPONENT(MailPopup);

void MailPopup::Start() {
    m_BtnGetAll.exButton->onClick += {*this, &NetProxy::ReqMailAwardAll};
    m_BtnDeleteRead.exButton->onClick += Call<&MailPopup::DeleteRead>(*this);
    EventManager::Listen(EventIds::RefreshMail, Call<&MailPopup::SetData>(*this));
    SetData();
}

void MailPopup::SetData() {
    std::vector<Record<pb::Mail>> mails;
    // The records are gathered in a vector of their own, so that sorting leaves the order of the
    // player's list alone.
    for (const auto& mail : Global::playerData->Mails) mails.push_back(mail);
    // The key is the time passed since the mail was made, so ascending order puts the newest
    // first: 60 comes before 3600. Mails with equal times keep their order.
    std::ranges::stable_sort(mails, {}, [](const Record<pb::Mail>& mail) { return mail->createpasstime(); });
    mItemList.Fill(mails, &MailItem::SetData);
    m_EmptyTips.node->SetActive(mails.empty());
    const bool hasGifts = std::ranges::any_of(mails, HoldsGifts), hasDone = std::ranges::any_of(mails, IsDone);
    // A single mail with waiting gifts is enough to lift the obstacle.
    m_BtnGetAll.exButton->SetObstacle(hasGifts ? "" : CfgData::GetText("nothing_to_collect_text"));
    m_BtnDeleteRead.exButton->SetObstacle(hasDone ? "" : CfgData::GetText("mail_none_read_text"));
}

void MailPopup::DeleteRead() {
    // The null parameter makes MailDeletePopup ask about all read mails instead of one. An empty
    // mailbox opens no question.
    if (!Global::playerData->Mails.Empty()) UIManager::ShowPopup(PopupConst::MailDeletePopup, nullptr);
}

}  // namespace VX
