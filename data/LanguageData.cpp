#include "data/LanguageData.h"

#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "engine/program/Application.h"

namespace VX {
namespace {

constexpr const char* kPreference = "CurrentLang5";

LanguageType OfSystem() {
    using Language = engine::Application::Language;
    switch (engine::Application::language) {
        case Language::ChineseSimplified:
            return ChineseSimplified;
        case Language::ChineseTraditional:
            return ChineseTraditional;
        case Language::German:
            return German;
        case Language::French:
            return French;
        case Language::Spanish:
            return Spanish;
        case Language::Other:
            break;
    }
    return English;
}

}  // namespace

GameUtils::NumberSigns LanguageData::NumberSigns() const {
    if (LangType == German || LangType == Spanish) return {".", ","};
    if (LangType == French) return {"\u00A0", ","};  // a space at which no line ends
    return {",", "."};
}

int LanguageData::Stored() { return UserData::GetValueInt(kPreference, -1); }

LanguageType LanguageData::ChooseBySystem() {
    const LanguageType type = OfSystem();
    if (type != English) UserData::SetValue(kPreference, int(type));
    return type;
}

void LanguageData::InitLanguage() {
    const int stored = Stored();
    LangType = CfgData::CfgLanguageParam->Get(stored) ? LanguageType(stored) : ChooseBySystem();
    if (stored != LangType) needSendLangSetting = true;
}

void LanguageData::ChangeLanguage(LanguageType type) {
    if (type == LangType || !CfgData::CfgLanguageParam->Get(type)) return;
    LangType = type;
    Services().ReqLangSetting(type);
    UserData::SetValue(kPreference, int(type));
}

}  // namespace VX
