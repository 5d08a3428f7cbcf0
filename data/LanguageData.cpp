#include "data/LanguageData.h"

#include "data/CfgData.h"
#include "engine/Application.h"
#include "engine/Preferences.h"

namespace VX {
namespace {

constexpr const char* kPreference = "M:App:CurrentLang5";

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

int LanguageData::Stored() { return engine::Preferences::Get(kPreference, -1); }

LanguageType LanguageData::ChooseBySystem() {
    const LanguageType type = OfSystem();
    if (type != English) engine::Preferences::Set(kPreference, int(type));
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
    reqLangSetting(type);
    engine::Preferences::Set(kPreference, int(type));
}

}  // namespace VX
