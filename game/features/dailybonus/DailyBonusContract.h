#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct DailyBonusEvents {
    static constexpr const char* OnBonusReadyToCollect = "DailyBonusEvent.OnBonusReadyToCollect";
    static constexpr const char* OnBonusAboutToExpire = "DailyBonusEvent.OnBonusAboutToExpire";
    static constexpr const char* OnBonusExpired = "DailyBonusEvent.OnBonusExpired";
    static constexpr const char* OnBonusDataChanged = "DailyBonusEvent.OnBonusDataChanged";
    static constexpr const char* OnBonusClaimed = "DailyBonusEvent.OnBonusClaimed";
};

}
