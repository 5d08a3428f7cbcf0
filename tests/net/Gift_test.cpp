/*
 * Feeds replies and pushes about gift packs and flash sales to the client and compares what it
 * sends, shows and stores with expected text. A Play row holds a request, the message it must
 * send, the server's answer and the popups, events or texts that must follow; a row with {} for
 * the request delivers its message unasked. Rows share player, so what one row stores decides what
 * the next one shows.
 */
#include "data/events/MainEvents.h"
#include "data/events/OfferEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

// Packs by their kind in CfgShopGift
constexpr const char *kLevelPack = "101", *kLoginPack = "501", *kFirstPack = "601", *kNoSpinsPack = "701";

class GiftTest : public ApiTest {
protected:
    GiftTest() {
        Watch({"GiftPopup", "GiftNoSpinPopup", "GlobalGiftPopup"});
        Hear(EventIds::RefreshGift, EventIds::RefreshBounty, EventIds::RefreshGlobalGift,
             EventIds::EnterGamePopupLogicKey);
    }
    // maxBuyCount stays 2, so bought 2 makes a sold-out pack while 0 and 1 leave something to buy.
    static std::string Push(const std::string& id, int bought) {
        return "STC_GIFT_NOTIFY gift { id: " + id + " maxBuyCount: 2 buyCount: " + std::to_string(bought) + " }";
    }
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(GiftTest, Packs) {
    player.PlayerGift = nullptr;  // the login brought none
    // The order of the rows matters. Pack 101 opens its popup on the first push and tells just the
    // event on the second. Pack 701 stays quiet with buyCount 1 and opens its popup again with 0.
    Play({
        {{}, "", "STC_GIFT_NOTIFY errorCode: 1 gift { id: 101 }", failed},
        {{}, "", Push(kLevelPack, 0), "GiftPopup 140000"},
        {{}, "", Push(kLoginPack, 0), "GiftPopup 140000"},
        {{}, "", Push(kFirstPack, 0), "GiftPopup 140000"},
        {{}, "", Push(kNoSpinsPack, 0), "GiftNoSpinPopup 140000"},
        {{}, "", Push("999", 0), "140000"},  // none that the tables know
        {{}, "", Push(kLevelPack, 0), "140000"},
        {{}, "", Push(kNoSpinsPack, 1), "140000"},
        {{}, "", Push(kNoSpinsPack, 0), "GiftNoSpinPopup 140000"},
        {{}, "", Push(kLevelPack, 1), "140000"},
        {{}, "", Push("999", 2), "140000"},
        {{}, "", Push("999", 2), ""},
    });
    // Packs 101, 501, 601 and 701 are left. Pack 999 went when its buyCount reached 2, which is
    // why the repeated push told nothing.
    EXPECT_EQ(player.PlayerGift->gifts_size(), 4);
    EXPECT_EQ(player.GetGift(101)->buycount(), 1);
    EXPECT_FALSE(player.GetGift(999)) << "sold out";

    // Neither an error with an empty playerGift nor a reply without the field may touch the four
    // packs. An empty playerGift in a good reply does clear them.
    Play({{&NetProxy::ReqGiftQuery, "CTS_GIFT_QUERY", "STC_GIFT_QUERY errorCode: 1 playerGift {}", failed},
          {&NetProxy::ReqGiftQuery, "CTS_GIFT_QUERY", "STC_GIFT_QUERY", "140000 152000"}});
    EXPECT_EQ(player.PlayerGift->gifts_size(), 4);
    Answer("STC_GIFT_QUERY playerGift {}");
    EXPECT_EQ(player.PlayerGift->gifts_size(), 0);
}

TEST_F(GiftTest, PacksThatComeBackWaitForThePopupsOfTheStart) {
    player.PlayerGift = Message<pb::PlayerGift>("gifts { id: 501 } gifts { id: 601 }");
    Play({{{}, "", Push(kFirstPack, 0), "140000"},
          {{}, "", Push(kLoginPack, 0), "140000"},
          {{}, "", Push(kLoginPack, 1), "140000"}});
    // Three pushes leave two entries, because the one with buyCount 1 opens nothing. Both lists go
    // by the same index, and 601 was pushed first.
    ASSERT_EQ(player.GiftActionList.size(), 2u);
    ASSERT_EQ(player.GiftMesList.size(), 2u);
    player.GiftActionList[0](player.GiftMesList[0]);
    EXPECT_EQ(std::any_cast<Record<pb::Gift>>(WatchedPopup::parameter)->id(), 601);
    UIManager::ClosePopup("GiftPopup");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "GiftPopup -GiftPopup 90001");
}

TEST_F(GiftTest, FlashSale) {
    const auto open = [] { NetProxy::ReqMiaoShaQuery(1); };
    const auto refresh = [] { NetProxy::ReqMiaoShaQuery(2); };
    Play({
        {open, "CTS_MIAOSHA_QUERY sceneId: 1 (masked)", "STC_MIAOSHA_QUERY sceneId: 1 miaoSha { id: 1 }",
         "GlobalGiftPopup"},
        {open, "CTS_MIAOSHA_QUERY sceneId: 1 (masked)", "STC_MIAOSHA_QUERY errorCode: 1 sceneId: 1", failed},
        {refresh, "CTS_MIAOSHA_QUERY sceneId: 2", "STC_MIAOSHA_QUERY errorCode: 1 sceneId: 2", failed},
        {{}, "", "STC_MIAOSHA_NOTIFY errorCode: 1", failed},
    });
    // The failed replies in between must keep the sale of the first row.
    EXPECT_EQ(player.MiaoSha->id(), 1);
    Play({{{}, "", "STC_MIAOSHA_NOTIFY miaoSha { id: 2 }", "180010"}});
    EXPECT_EQ(player.MiaoSha->id(), 2);

    // The carnival request puts up a mask of its own. The flash sale reply for scene 2 clears the
    // stored sale but must leave that mask alone.
    NetProxy::ReqCarnivalQuery();
    Answer("STC_MIAOSHA_QUERY sceneId: 2");
    EXPECT_EQ(TakeTold(), "180010");
    EXPECT_TRUE(Masked()) << "somebody else waits";
    EXPECT_FALSE(player.MiaoSha);
}

}  // namespace
}  // namespace VX
