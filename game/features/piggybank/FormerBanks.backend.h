#pragma once
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

// What a bank held each time that it was emptied, the latest last. Several may have gone while a payment was pending, and it pays by the
// one that was shown when it was ordered.
struct FormerBanks {
    struct Bank {
        std::int64_t Coins = 0, End = 0;
        std::int64_t Chest = 0; // of a clan's frenzy

        FIELDS(Bank, void, Coins, End, Chest)
    };

    void Add(const Bank& latest) {
        constexpr int Kept = 20;
        Latest.RemoveAll([&](const Bank& bank) { return bank.End > latest.End; }); // by a clock that has been set back
        Latest.Add(latest);
        if (Latest.Count() > Kept) Latest.RemoveAt(0);
    }

    // Nothing for an order of the present bank.
    std::optional<Bank> ShownFor(const Purchase& purchase, std::int64_t now) const {
        for (const Bank& bank : Latest)
            if (purchase.IsFromBefore(bank.End, now)) return bank;
        return {};
    }

    List<Bank> Latest;

    FIELDS(FormerBanks, void, Latest)
};

}
