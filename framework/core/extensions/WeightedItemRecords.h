#pragma once

namespace Com::Velquor::Pelmont {

// Something that is drawn with a chance in proportion to its weight.
class IWeightedItem {
public:
    virtual ~IWeightedItem() = default;
    virtual int ItemWeight() const = 0;
    // For an item with several weights: the weight at `index`. An item with only one weight returns it for every index.
    virtual int IndexedItemWeight(int index) const = 0;
};

}
