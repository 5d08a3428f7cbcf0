/*
 * Declares the component behind the side buttons: public entries for start-up and the jump to the
 * quests, private refreshers for single buttons, and the handling of gift packs. The constructors
 * are inherited, so the default initialisers below are what ties each widget to its name. The gift
 * methods work on the list of cells and the countdown handle at the end of the class.
 */
#pragma once
#include <vector>

#include "game/shop/offers/GiftItem.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The buttons beside the reels, which lead to cards, mines, quests, offers and more.
class SlotSideButtons : public engine::Component {
public:
    using Component::Component;
    void Skip2OpenQuestUI(const std::string& argument);  // a jump to the quests
    void Awake() override { RefreshLottery(); }
    void Start() override;

private:
    void RegisterButtons();
    void RegisterEvents();
    void OpenQuests();
    static void OpenExchange();
    static void GetSpins();
    // Takes a plain function pointer, so only static methods such as OpenExchange and GetSpins, or
    // lambdas without a capture, can be passed.
    static void OpenIf(int function, void (*open)());

    void RefreshLottery();
    void RefreshLotteryRed();
    void RefreshQuest();
    void RefreshMines();
    void RefreshDailyDeal();
    void RefreshCarnival();

    // Gift packs
    static std::vector<Record<pb::Gift>> Gifts();
    void SetGiftData();
    void OpenGifts();
    void ClearGifts();
    engine::Routine GiftCountdown(int64_t leftMs);
    engine::Routine TimeChange();

    engine::Bound<ExButton> m_BtnCard{*this, "BtnCard"}, m_BtnMysteryMime{*this, "BtnMysteryMime"},
        m_ExchangeBtn{*this, "ExchangeBtn"}, m_Energy{*this, "Energy"}, m_BtnLottery{*this, "BtnLottery"},
        m_BtnQuest{*this, "BtnQuest"}, m_BtnDailyDeal{*this, "BtnDailyDeal"}, m_BtnScoreBounty{*this, "BtnScoreBounty"},
        m_BtnMiaoSha{*this, "BtnMiaoSha"}, m_BtnGift{*this, "BtnGift"}, m_ImgGiftMask{*this, "ImgGiftMask"};
    engine::Bound<engine::Image> m_CarvinalIcon{*this, "CarvinalIcon"}, m_MysteryMineGlow{*this, "MysteryMineGlow"},
        m_ImgCardLight{*this, "ImgCardLight"};
    engine::Bound<> m_ScrollView_L{*this, "ScrollView_L"}, m_Content_L{*this, "Content_L"};
    engine::Bound<GiftItem> m_GiftItem{*this, "GiftItem"};  // the cells are copies of it
    // Plain pointers: emptying the vector doesn't by itself destroy the nodes.
    std::vector<engine::Node*> mGiftItems;
    engine::RoutineHandle mGiftCountdown;
};

}  // namespace VX
