#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct ChainSalesSettings : SettingsReader {
    SETTING(Int, ChainSalesOfferHourInterval, "24")
};

}
