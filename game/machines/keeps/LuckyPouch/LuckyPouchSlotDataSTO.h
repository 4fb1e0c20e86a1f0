/*
 * The record of Lucky Pouch adds no fields to the shared collection record and only supplies its
 * own word, "LP_ES".
 */
#pragma once
#include "game/machines/keeps/CollectionSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct LuckyPouchSlotDataSTO : CollectionSlotDataSTO {
    CollectWords Words() const override { return WordsWith("LP_ES"); }

    FIELDS(LuckyPouchSlotDataSTO, CollectionSlotDataSTO)
};

}
