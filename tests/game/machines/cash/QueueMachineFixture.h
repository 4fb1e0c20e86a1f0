#pragma once
#include "game/machines/cash/queues/QueueMachineView.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {

struct QueueMachineFixture : WildMachineFixture {
    static Ref<PrizeQueueView> Queue(int number) { return Child(Format("queues{0}", number - Backend::FirstQueue))->Get<PrizeQueueView>(); }
    // The prizes in each queue on the screen, from the front.
    static PrizeQueueMaps Shown() {
        PrizeQueueMaps shown;
        for (int number = 2; number <= 4; ++number)
            shown.Add(Queue(number)->Prizes().Select([](const auto& prize) { return prize->Prize()->Index; }));
        return shown;
    }
    static PrizeQueueMaps Announced() { return Machine()->Data<Backend::QueueSlotDataSTO>()->Maps(); }
    // The sum of the coins on the front prizes of the queues that have won.
    static std::int64_t WonCoins() {
        std::int64_t coins = 0;
        for (int number = 2; number <= 4; ++number)
            if (Machine()->Data<Backend::QueueSlotDataSTO>()->HasWon(number) && Queue(number)->Front()->Type() == QueuePrizeEnum::Credit)
                coins += Queue(number)->Front()->Amount();
        return coins;
    }
};

}
