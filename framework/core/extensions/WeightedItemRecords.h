#pragma once

namespace Com::Velquor::Pelmont {

// Something that is drawn with a chance in proportion to its weight.
class IWeightedItem {
public:
    virtual ~IWeightedItem() = default;
    virtual int ItemWeight() const = 0;
    // The weight in one of several columns, for rows that have more than one.
    virtual int IndexedItemWeight(int index) const = 0;
};

}
