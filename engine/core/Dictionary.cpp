#include "engine/core/Dictionary.h"

#include <stdexcept>

namespace Com::Velquor {

void ThrowMissingKey(std::string_view key) { throw std::out_of_range("The key [" + std::string(key) + "] is not in the dictionary"); }

void HashIndex::Add(std::size_t hash, int place) {
    if ((place + 1) * 2 > slots.Count()) {
        const List<Slot> old = std::exchange(slots, List<Slot>::Filled(std::max(8, slots.Count() * 2), {}));
        for (Slot slot : old)
            if (slot.place >= 0) Put(slot);
    }
    Put({std::uint32_t(hash), place});
}

void HashIndex::Remove(int place) {
    int hole = 0;
    for (int i = 0; i < slots.Count(); ++i) {
        int& other = slots.data()[i].place;
        if (other == place) hole = i;
        if (other > place) --other;
    }
    // A search stops at the first free slot. So the entries between the freed slot and the next free one are inserted again, or they might
    // not be found.
    slots[hole] = {};
    for (int i = (hole + 1) & Mask(); slots[i].place >= 0; i = (i + 1) & Mask()) Put(std::exchange(slots[i], {}));
}

void HashIndex::Clear() { slots.Clear(); }

void HashIndex::Put(Slot slot) {
    int i = int(slot.hash & Mask());
    while (slots[i].place >= 0) i = (i + 1) & Mask();
    slots[i] = slot;
}

}
