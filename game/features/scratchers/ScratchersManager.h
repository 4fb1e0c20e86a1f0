#pragma once
#include "engine/core/Routine.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// Collects the player's scratch cards, as the backend has last listed them.
class ScratchersManager : public Object, public virtual IScratchers {
public:
    static std::string GetWinSourceLocalizationKey(ScratcherWinSourceEnum winSource);

    // The list itself, not a copy. A card that is removed from it comes back with the next batch reply, unless it was collected.
    List<Ptr<ScratcherTO>>& Scratchers() const;
    bool HasScratchers() const override { return !Scratchers().IsEmpty(); }
    // Null if the player has no card.
    Ptr<ScratcherTO> GetNextScratcher(bool removeFromList);
    // Returns a card to the list that was removed from it and not collected.
    void PutBack(const Ptr<ScratcherTO>& ticket);

    Ptr<EconomyItemVO> GetScratcherEconomyItemVo(ScratcherTypeEnum type) const override;
    std::string GetScratcherTitleKeyFromEnum(ScratcherTypeEnum type) const override;

    // Collects the card. Once the backend has answered, the player has the coins of `row`. `onAnswered` is always called, and gets whether
    // the backend has paid and the balances agree.
    void CollectScratcher(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered) {
        Start(Collect(std::move(ticket), std::move(row), std::move(onAnswered)));
    }

    void Destroy() override {}

private:
    Routine Collect(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered);
};

}
