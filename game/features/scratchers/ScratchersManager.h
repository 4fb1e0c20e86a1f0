#pragma once
#include "engine/core/Routine.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// Lists the player's scratch cards, as the backend last sent them, and collects them.
class ScratchersManager : public Object, public virtual IScratchers {
public:
    static std::string GetWinSourceLocalizationKey(ScratcherWinSourceEnum winSource);

    // The player's scratch cards. This is the list itself, not a copy: a card that is removed from it but not collected comes back with the
    // next batch reply.
    List<Ptr<ScratcherTO>>& Scratchers() const;
    bool HasScratchers() const override { return !Scratchers().IsEmpty(); }
    // The next card to scratch; null if the player has none.
    Ptr<ScratcherTO> GetNextScratcher(bool removeFromList);
    // Puts a card back into the list from which `GetNextScratcher` has removed it, as the player hasn't collected it.
    void PutBack(const Ptr<ScratcherTO>& ticket);

    Ptr<EconomyItemVO> GetScratcherEconomyItemVo(ScratcherTypeEnum type) const override;
    std::string GetScratcherTitleKeyFromEnum(ScratcherTypeEnum type) const override;

    // Asks the backend to pay the card. When it has done so, adds the coins of `row`. `onAnswered` gets false if the backend hasn't paid,
    // or if its balance then differs from the client's.
    void CollectScratcher(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered) {
        Start(Collect(std::move(ticket), std::move(row), std::move(onAnswered)));
    }

    void Destroy() override {}

private:
    Routine Collect(Ptr<ScratcherTO> ticket, Ptr<ScratcherVO> row, Delegate<void(bool)> onAnswered);
};

}
