#pragma once

namespace Com::Velquor::Pelmont {

// Something that is drawn with a chance in proportion to its weight.
class IWeightedItem {
public:
    virtual ~IWeightedItem() = default;
    virtual int ItemWeight() const = 0;
    // For rows with several columns of weights.
    virtual int IndexedItemWeight(int index) const = 0;
};

}
