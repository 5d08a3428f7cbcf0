#pragma once

// Does something with each table that the game loads, in the order in which a configuration bundle
// replaces them.
// clang-format off
#define EACH_LOADED_TABLE(DO)                                                                              \
    DO(CfgLang) DO(CfgLanguageParam) DO(CfgBuilding) DO(CfgCivilization) DO(CfgItem) DO(CfgGlobalParam)    \
    DO(CfgCardGroup) DO(CfgCards) DO(CfgScienceGroup) DO(CfgScience) DO(CfgScienceLevel) DO(CfgActivity)   \
    DO(CfgActivityAward) DO(CfgActivityIntegral) DO(CfgAudio) DO(CfgPet) DO(CfgPetLevel) DO(CfgTask)       \
    DO(CfgTaskDetail) DO(CfgSpinLv) DO(CfgFortuneWheel) DO(CfgShop) DO(CfgSubscribe) DO(CfgNewPlayerGuide) \
    DO(CfgAdvertisement) DO(CfgSignRound) DO(CfgSignWeek) DO(CfgPata) DO(CfgShopGift) DO(CfgAdjust)        \
    DO(CfgShopDiscount) DO(CfgGameAssistant) DO(CfgFunctionOpen) DO(CfgGrowthPlan) DO(CfgGrowthPlanAward)  \
    DO(CfgShare) DO(CfgTechnology) DO(CfgTechnologyArea) DO(CfgTechnologyFragments)                        \
    DO(CfgTechnologyRoulette) DO(CfgTechnologyUpgrade) DO(CfgTechnologyZone) DO(CfgTechnologyZoneProgress) \
    DO(CfgTechnologyEvent) DO(CfgRoleHeadIcon) DO(CfgCarnival) DO(CfgCarnivalAward) DO(CfgCarnivalScore)   \
    DO(CfgHelp) DO(CfgRazurAward) DO(CfgCardRecycle) DO(CfgMineLevel) DO(CfgMineShop) DO(CfgMineType)      \
    DO(CfgUndineShop) DO(CfgRobot)
// clang-format on
