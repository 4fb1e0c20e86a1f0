#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainSettings.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainSlotDataSTO.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::ReefCaptain {

// The logic of the base game. Its paid spins are parts of a "voyage", which always has the same number of spins. In the last one, the wild
// spin, the cells where wheel symbols have landed count as wilds.
class ReefCaptainBaseGameLogicController : public SideBetLogic<> {
public:
    using SideBetLogic::SideBetLogic;

    // How far the player has come on the voyage of the chosen bet and side bet. Each bet has a voyage of its own.
    Ptr<ReefCaptainWildsStateEntry> CurrentState() const {
        const auto data = Data<ReefCaptainSlotDataSTO>();
        return PerBet::Find(data ? data->StateMap.RCState : List<Ptr<ReefCaptainWildsStateEntry>>(), *this);
    }
    static bool IsWildSpin(int spin) { return spin == GameSettings().ReefCaptainBaseGameNumberOfSpins(); }
    bool IsWildSpin() const { return IsWildSpin(CurrentState()->BGSpin); }

    // The number that the next spin has in its voyage, which is a series of paid spins: 1 is the first.
    int NextSpin() const {
        const int next = CurrentState()->BGSpin + 1;
        return next > GameSettings().ReefCaptainBaseGameNumberOfSpins() ? 1 : next;
    }

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && IsWildSpin()) shown.Cells(CurrentState()->BGStucks, GameSettings().ReefCaptainWildMultiplierSymbolId());
    }
};

// The logic of the free game, which has two parts. In the first spins, wheel symbols that land become wilds and stay until the end. In the
// others, the wild spins, no wheels land any more.
class ReefCaptainFreeGameLogicController : public SideBetFreeLogic<> {
public:
    using SideBetFreeLogic::SideBetFreeLogic;

    int TotalNumberOfCollectionSpins() const { return GameSettings().ReefCaptainFreeGameInfoList().At(AdditionalBetIndex()).At(0); }
    bool IsWildSpin() const { return CurrentNumberOfSpins() > TotalNumberOfCollectionSpins(); }

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn())
            shown.Cells(Data<ReefCaptainSlotDataSTO>()->FGStuckAccSymbols, GameSettings().ReefCaptainWildMultiplierSymbolId());
    }
};

}
