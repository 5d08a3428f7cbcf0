/*
 * Puts the question in a popup and turns the answer into control flow: only Ok lets the caller go
 * on.
 */
#include "app/AskToRetry.h"

#include "data/LoadingLanguageCfgData.h"
#include "engine/program/Application.h"
#include "ui/boxes/TipPopup.h"

namespace VX {

engine::Routine AskToRetry(const engine::Object&, std::string textId) {
    const auto answer = TipPopup::Ask(TipPopup::PopupType::OkAndCancel, LoadingLanguageCfgData::GetText(textId));
    co_await answer.Wait();
    if (answer.Result() == TipPopup::PopupType::Ok) co_return;
    engine::Application::Quit();
    // Quit returns, so this wait without end keeps the caller from its next step.
    co_await engine::Until([] { return false; });
}

}  // namespace VX
