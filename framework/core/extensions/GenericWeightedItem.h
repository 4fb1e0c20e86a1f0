#pragma once
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/WeightedItemRecords.h"

namespace Com::Velquor::Pelmont {

// An item for weighted draws that is no configuration row: code makes it from an id, a number and a flag.
class GenericWeightedItem : public virtual IWeightedItem {
public:
    GenericWeightedItem(std::string_view id, int weight, int intValue = 0, bool boolValue = false)
        : Id(id), BoolValue(boolValue), IntValue(intValue), weight(weight) {}

    int ItemWeight() const override { return weight; }
    void SetItemWeight(int value) { weight = value; }

    int IndexedItemWeight(int index) const override {
        if (index != 0) {
            GameEngine::LogWarning(
                "GenericWeightedItem does not support indexed weights, you could pass index with value zero only.  Returning ItemWeight.");
        }
        return weight;
    }

    std::string Id;
    bool BoolValue;
    int IntValue;

private:
    int weight;
};

}
