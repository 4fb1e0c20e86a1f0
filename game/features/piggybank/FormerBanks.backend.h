#pragma once
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

// What a bank held each time that it was emptied, the latest last. Several may have gone while a payment was pending, and it pays by the
// one that was shown when it was ordered.
struct FormerBanks {
    struct Bank {
        std::int64_t Coins = 0, End = 0;

        FIELDS(Bank, void, Coins, End)
    };

    void Add(std::int64_t coins, std::int64_t end) {
        constexpr int Kept = 20;
        Latest.RemoveAll([&](const Bank& bank) { return bank.End > end; }); // by a clock that has been set back
        Latest.Add({coins, end});
        if (Latest.Count() > Kept) Latest.RemoveAt(0);
    }

    // Nothing for an order of the present bank.
    std::optional<std::int64_t> CoinsShownFor(const Purchase& purchase, std::int64_t now) const {
        for (const Bank& bank : Latest)
            if (purchase.IsFromBefore(bank.End, now)) return bank.Coins;
        return {};
    }

    List<Bank> Latest;

    FIELDS(FormerBanks, void, Latest)
};

}
