#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainSettings.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainSlotDataSTO.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::ReefCaptain {

// Counts the spins of a voyage. In its last one, the wild spin, the cells where wheels have landed count as wilds.
class ReefCaptainBaseGameLogicController : public SideBetLogic<> {
public:
    using SideBetLogic::SideBetLogic;

    // The state of the chosen bet and side bet.
    Ptr<ReefCaptainWildsStateEntry> CurrentState() const {
        const auto data = Data<ReefCaptainSlotDataSTO>();
        return PerBet::Find(data ? data->StateMap.RCState : List<Ptr<ReefCaptainWildsStateEntry>>(), *this);
    }
    static bool IsWildSpin(int spin) { return spin == GameSettings().ReefCaptainBaseGameNumberOfSpins(); }
    bool IsWildSpin() const { return IsWildSpin(CurrentState()->BGSpin); }

    // The number, in its voyage, of the spin that was requested last. It is known before the reply.
    int RequestedSpin() const { return requestedSpin; }
    void RequestSpin() override {
        requestedSpin = CurrentState()->BGSpin + 1;
        if (requestedSpin > GameSettings().ReefCaptainBaseGameNumberOfSpins()) requestedSpin = 1;
        SideBetLogic::RequestSpin();
    }

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && IsWildSpin()) shown.Cells(CurrentState()->BGStucks, GameSettings().ReefCaptainWildMultiplierSymbolId());
    }

private:
    int requestedSpin = 0;
};

// The first free spins collect wheels, which are wild at once and stay to the end.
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
