/*
 * Chooses the language at start and on the player's wish, and passes it on to the drawing of
 * letters. The stored number is a place in kLanguages, and counts only if CfgLanguageParam has a
 * row for it.
 */
#include "data/LanguageData.h"

#include <algorithm>

#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Letters.h"
#include "engine/program/Application.h"

namespace VX {
namespace {

constexpr const char* kPreference = "CurrentLang5";

LanguageType OfSystem() {
    const auto* const found = std::ranges::find(kLanguages, engine::Application::language, &Language::system);
    // A system language that the game lacks gives 0, English.
    return LanguageType(found == std::end(kLanguages) ? 0 : found - kLanguages);
}

}  // namespace

int LanguageData::Stored() { return UserData::GetValueInt(kPreference, -1); }

LanguageType LanguageData::ChooseBySystem() {
    const LanguageType type = OfSystem();
    // English isn't stored, so the next start asks the system again.
    if (type != English) UserData::SetValue(kPreference, int(type));
    return type;
}

void LanguageData::InitLanguage() {
    const int stored = Stored();
    LangType = CfgData::CfgLanguageParam->Get(stored) ? LanguageType(stored) : ChooseBySystem();
    engine::Letters::language = Spoken().system;
    // At a first start in English, -1 differs from 0, so the setting is due for sending too.
    if (stored != LangType) needSendLangSetting = true;
}

void LanguageData::ChangeLanguage(LanguageType type) {
    if (type == LangType || !CfgData::CfgLanguageParam->Get(type)) return;
    LangType = type;
    engine::Letters::language = Spoken().system;
    Services().ReqLangSetting(type);
    UserData::SetValue(kPreference, int(type));
}

}  // namespace VX
