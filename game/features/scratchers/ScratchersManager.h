#pragma once
#include "engine/core/Routine.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// The scratch cards' service: it hands out the tickets that the backend has last listed, and collects them.
class ScratchersManager : public Object, public virtual IScratchers {
public:
    static std::string GetWinSourceLocalizationKey(ScratcherWinSourceEnum winSource);

    // The player's own list. What is taken from it comes back with the next reply, unless it was collected.
    List<Ptr<ScratcherTO>>& Scratchers() const;
    bool HasScratchers() const override { return !Scratchers().IsEmpty(); }
    // Empty when there is none.
    Ptr<ScratcherTO> GetNextScratcher(bool removeFromList);
    // Puts a ticket back into the list that was taken from it and not collected.
    void PutBack(const Ptr<ScratcherTO>& ticket);

    Ptr<EconomyItemVO> GetScratcherEconomyItemVo(ScratcherTypeEnum type) const override;
    std::string GetScratcherTitleKeyFromEnum(ScratcherTypeEnum type) const override;

    // The row's coins are the player's once the backend has answered. `onAnswered` always comes, and tells whether the backend has paid the
    // same.
    void CollectScratcher(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered) {
        Start(Collect(std::move(ticket), std::move(row), std::move(onAnswered)));
    }

    void Destroy() override {}

private:
    Routine Collect(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered);
};

}
