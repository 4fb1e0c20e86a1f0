#pragma once
#include "game/machines/keeps/CollectionSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct UndeadEmpressSlotDataSTO : CollectionSlotDataSTO {
    CollectWords Words() const override { return WordsWith("UE_ES"); }

    FIELDS(UndeadEmpressSlotDataSTO, CollectionSlotDataSTO)
};

}
