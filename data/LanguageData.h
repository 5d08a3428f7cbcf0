#pragma once
#include "core/Singleton.h"
#include "data/Languages.h"
#include "protocol/Protocol.h"

namespace VX {

// The language that the game speaks.
class LanguageData : public Singleton<LanguageData> {
public:
    LanguageType LangType = English;
    const Language& Spoken() const { return kLanguages[LanguageIndex(LangType)]; }
    bool IsChinese() const { return LangType == ChineseSimplified || LangType == ChineseTraditional; }
    bool needSendLangSetting = false;  // the language at start isn't the one of the last time

    void InitLanguage();                     // the one of the last time, else that of the system
    void ChangeLanguage(LanguageType type);  // the player's choice; labels follow with Event_Language_Change

    static int Stored();  // -1 at the first start
    static LanguageType ChooseBySystem();
};

}  // namespace VX
