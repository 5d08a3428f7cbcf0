/*
 * Counts the seconds for each hint and looks at it again when its interval is over. Watch runs
 * once a second while the component is enabled; Check adds items, and CloseCheck removes those
 * whose hint no longer holds.
 */
#include "game/main/GameAssistantMono.h"

#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/PresentationTables.h"

namespace VX {

GameAssistantMono::GameAssistantMono(engine::Node& node) : Component(node) {
    // Types without a table row are left out here, so Check can read the row without testing for
    // it.
    for (int type = 1; type < int(GameAssistantType::End); ++type)
        if (CfgData::CfgGameAssistant->Get(type)) mHints.push_back({GameAssistantType(type)});
}

engine::Routine GameAssistantMono::Watch() {
    CloseCheck();
    for (Hint& hint : mHints) hint.seconds = 0;
    for (;;) {
        Check();
        co_await engine::Seconds(1);
        for (Hint& hint : mHints) ++hint.seconds;
    }
}

void GameAssistantMono::Check() {
    for (Hint& hint : mHints) {
        const auto& row = CfgData::CfgGameAssistant->Row(int(hint.type));
        // The count must exceed the interval: with 10 the hint is looked at after 11 seconds.
        if (hint.seconds <= row.checkInterval() || Global::playerData->Level < row.startCheckLv()) continue;
        hint.seconds = 0;
        CloseCheck();
        // A hint that already has its item gets no second one.
        if (hint.item || !mParent || !mTemplate || !GameAssistantUtils::IsAdvised(hint.type)) continue;
        hint.item = &engine::Node::Copy(*mTemplate, *mParent);
        hint.item->SetActive(true);
        hint.item->Get<GameAssistantItem>()->SetData(hint.type);
    }
}

void GameAssistantMono::CloseCheck() {
    for (const Hint& hint : mHints)
        if (hint.item && !GameAssistantUtils::IsAdvised(hint.type)) hint.item->Destroy();
}

}  // namespace VX
