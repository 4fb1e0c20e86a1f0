#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSlotDataSTO.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::BambooGrove {

using ExpansionState = BambooGroveReelExpansionStateEntry;

// The part of the machine's logic that knows which cells are covered by bamboo. The base game and the free game each have their own.
class IReelExpansionController {
public:
    virtual ~IReelExpansionController() = default;

    // The id of the wild that removes bamboo from its reel. It is green in the base game and red in the free game.
    virtual std::string BambooForestSymbolId() const = 0;
    // Changes the strips without a spin.
    virtual void UpdateReelSet(std::string_view setId) = 0;
    const ExpansionState& GetCurrentState() const { return *currentState; }
    void SetCurrentState(Ptr<ExpansionState> state) { currentState = state ? std::move(state) : Create<ExpansionState>(); }
    bool IsLockedSymbol(Cell cell) const { return currentState->IsLocked(cell); }

private:
    Ptr<ExpansionState> currentState = Create<ExpansionState>();
};

// The logic of the base game and of the free game. A cell under bamboo counts as bamboo, whatever its symbol. In "lock-win" spins, which
// are respins that collect lanterns, new lanterns replace symbols of the strips.
template <class Mode> class BambooGroveLogic : public Mode, public IReelExpansionController {
public:
    using Mode::Mode;

    void UpdateReelSet(std::string_view setId) override { this->LoadReelSet(GameEngine::GetVO<SlotReelSetVO>(setId)); }

protected:
    Ptr<const BambooGroveSlotDataSTO> Record() const { return this->template Data<BambooGroveSlotDataSTO>(); }

    void Replace(Shown& shown) const override {
        const auto& settings = GameSettings();
        if (const auto data = Record(); data->IsLockWin) shown.Cells(data->NewLanternSymbols, settings.BambooGroveLanternSymbolId());
        if (shown.IsDrawn()) return;
        if (IsLockedSymbol({shown.Col(), shown.Row()})) shown.As(settings.BambooGroveBambooStickySymbolId());
        else shown.Symbol(settings.BambooGroveLockWinWildSymbolId(), BambooForestSymbolId());
    }
};

// The logic of the base game. Bamboo covers the upper rows of the reels until wilds open them, separately for each bet.
class BambooGroveBaseGameLogicController : public BambooGroveLogic<BaseGameLogicController> {
public:
    using BambooGroveLogic::BambooGroveLogic;

    std::string BambooForestSymbolId() const override { return GameSettings().BambooGroveBambooGreenSymbolId(); }

    void RefreshCurrentState(std::int64_t betMultiplier) {
        const auto data = Newest<BambooGroveSlotDataSTO>();
        SetCurrentState(data ? PerBet::Find(data->StateMap.BGRState, betMultiplier) : nullptr);
    }
    // Covers all upper rows with bamboo again. The golden pandas that have been collected are kept for the next free game.
    void ClearState() {
        const auto grown = Create<ExpansionState>();
        grown->NoOfSpecialSymbolCollected = GetCurrentState().NoOfSpecialSymbolCollected;
        SetCurrentState(grown);
    }

    // Whether the next spin covers all upper rows with bamboo again. Each bet has its own bamboo, and the last reply says this only for its
    // own bet. So this is false at any other bet.
    bool IsResetDue() const {
        const auto data = Record();
        return data && data->ShouldResetState && data->BetMultiplier == CurrentSpinBetMultiplier();
    }
    void OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) override {
        BambooGroveLogic::OnNewGameReady(slotData);
        RefreshCurrentState(CurrentSpinBetMultiplier());
    }

    // While the reels land, bamboo covers the same cells as after the previous spin. `ProcessResult` then changes it as the new reply says.
    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override {
        if (!IsResetDue()) RefreshCurrentState(CurrentSpinBetMultiplier());
        BambooGroveLogic::OnSpinResultReceived(spinData, presetReelSetVO);
    }

    SlotPayResults ProcessResult() override {
        RefreshCurrentState(CurrentSpinBetMultiplier());
        return BambooGroveLogic::ProcessResult();
    }
};

// The logic of the free game. Bamboo covers other cells there than in the base game, and red wilds remove it, not green ones.
class BambooGroveFreeGameLogicController : public BambooGroveLogic<BaseFreeGameLogicController> {
public:
    using BambooGroveLogic::BambooGroveLogic;

    std::string BambooForestSymbolId() const override { return GameSettings().BambooGroveBambooRedSymbolId(); }

    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override {
        BambooGroveLogic::NewGameReadyToStart(playerBetMultiplier);
        SetCurrentState(Record()->FreeGameState);
    }

    void SetResumeSTO(const Ptr<BaseSlotDataSTO>& sto) override {
        BambooGroveLogic::SetResumeSTO(sto);
        SetCurrentState(Record()->FreeGameState);
    }

    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override {
        BambooGroveLogic::OnSpinResultReceived(spinData, presetReelSetVO);
        SetCurrentState(Record()->FreeGameState);
    }
};

}
