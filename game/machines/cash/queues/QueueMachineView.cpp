#include "game/machines/cash/queues/QueueMachineView.h"

#include "engine/core/text/Text.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane {

void QueueMachineView::OnPopulate() {
    prizesByIndex.Clear();
    for (const auto& prize : CreatePrizes()) prizesByIndex.Set(prize->Index, prize);
    Base::OnPopulate();
}

// Shows the queues of prizes over the reels, but not when a free game starts: then each machine calls `PopulateQueues` when its new queues
// are to appear.
void QueueMachineView::ShowMode(MachineMode mode) {
    if (mode == MachineMode::Base || IsResuming()) PopulateQueues();
}

Ptr<QueuePrizeVO> QueueMachineView::PrizeOf(int index) const {
    const auto prize = prizesByIndex.Get(index);
    if (!prize) GameEngine::LogError("No prize of {0} has the index [{1}]", Title(), index);
    return prize;
}

PrizeQueueMaps QueueMachineView::QueuesOfChosenBet() const {
    const auto record = Record();
    if (record->BetMultiplier == shownBet) return record->Maps();
    return PerBet::Find(record->QueuesByBet, shownBet, 0, {.Queues = ReadQueues(OwnSetting("StartQueues"))})->Queues;
}

void QueueMachineView::PopulateQueues() {
    shouldShift = false;
    if (!Record()) return;
    shownBet = ActiveController()->PendingPlayerBetMultiplier();
    const PrizeQueueMaps maps = QueuesOfChosenBet();
    for (int i = 0; i < queues.Count(); ++i) queues[i]->Populate(this, Backend::FirstQueue + i, maps[i]);
}

void QueueMachineView::ShiftQueues() {
    const PrizeQueueMaps maps = Record()->Maps();
    for (int i = 0; i < queues.Count(); ++i) queues[i]->Shift(maps[i]);
}

void QueueMachineView::StartSpin() {
    if (std::exchange(shouldShift, true)) ShiftQueues();
    Base::StartSpin();
}

void QueueMachineView::OnBettingChanged() {
    Base::OnBettingChanged();
    if (ActiveController()->PendingPlayerBetMultiplier() != shownBet) PopulateQueues();
}

void QueueMachineView::HighlightWonPrizes() {
    for (const auto& queue : queues)
        if (queue->Front()) queue->Front()->ToggleShine(Record()->HasWon(queue->Number()), true);
}

void QueueMachineView::ClearWonPrizesHighlight() {
    for (const auto& queue : queues)
        if (queue->Front()) queue->Front()->ToggleShine(false, false);
}

List<Ref<QueuedPrizeView>> QueueMachineView::WonCoinPrizes() const {
    List<Ref<QueuedPrizeView>> won;
    for (const auto& queue : queues)
        if (Record()->HasWon(queue->Number()) && queue->Front() && queue->Front()->Type() != QueuePrizeEnum::FreeGame)
            won.Add(queue->Front());
    return won;
}

// Lets the prizes that this spin has won from the queues over the reels fly to the win meter, one after the other from the left. Each first
// drops onto the symbol that has won it. If the spin has won from all three queues, a message says so first.
Routine QueueMachineView::CollectWonPrizes(Delegate<void()> done) {
    constexpr float NextSeconds = 0.25f;
    if (queues.All([this](const auto& queue) { return Record()->HasWon(queue->Number()); })) {
        Answer<> told;
        CallOutView::Of(*this)->Tell(GetLocalizedString(Title() + "AllPrizes"), told);
        co_await told;
    }
    const List<Ref<QueuedPrizeView>> won = WonCoinPrizes();
    const Ptr<RisingScale> notes = Create<RisingScale>();
    notes->Begin(won.Count(), won.Count());
    const auto arrived = Join(won.Count(), std::move(done));
    for (const auto& prize : won) {
        NoteProgress();
        const auto& reel = Reels()[prize->OwnerQueue()->Number() - 1];
        const Vec2 holder = reel->GetImageWorldRect(std::max(reel->GetFirstResultSymbolIndex(Record()->Words().holder, false), 0)).Center();
        const auto land = [notes, arrived] {
            notes->PlayNext();
            arrived();
        };
        Start(prize->FlyAway(prizeSky, holder, WinNumberText()->OwnerSceneObject().WorldPosition(), {this, land}));
        co_await Seconds{NextSeconds};
    }
}

// Highlights the won prizes, and the symbols that have won them.
class QueueResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void OnSpinStopped() override {
        arePrizesHighlighted = false;
        Base::OnSpinStopped();
    }

    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        if (std::exchange(arePrizesHighlighted, true)) return;
        Machine().HighlightWonPrizes();
        if (!HasWonPrizes()) return;
        const auto words = Record()->Words();
        for (const auto& reel : CurrentReels())
            for (const char* id : {words.caller, words.holder})
                if (const int row = reel->GetFirstResultSymbolIndex(id, false); row >= 0) {
                    HighlightSymbol(*reel, row, false);
                    reel->GetSymbolView(row)->ToggleAnimation(true);
                }
    }

    void ClearAllSymbolsHighlights() override {
        Base::ClearAllSymbolsHighlights();
        Machine().ClearWonPrizesHighlight();
    }

protected:
    void ExecuteCollectionSequence() override {
        if (!HasWonPrizes() || !Machine().HasWonCoins() || IsHurried()) return Advance();
        Start(Machine().CollectWonPrizes(Machine().Hold("the won prizes", Continuation())));
    }

    // The symbols that have won free games. There are none unless the spin has won a prize from the queues over the reels.
    SymbolViews FeatureSymbols() const override { return HasWonPrizes() ? Base::FeatureSymbols() : SymbolViews(); }

    // Highlights prizes that consist of free games, too. If no symbol has won, there is nothing to look at, so the sum comes at once.
    void ExecuteHighlightAllWinningSymbols() override {
        if (IsHurried() || (CurrentPayResult().IsEmpty() && !HasWonPrizes())) return Advance();
        HighlightAllWinningSymbols(true);
        CreateHighlightAllPauseTask();
    }

private:
    QueueMachineView& Machine() const { return *Cast<QueueMachineView>(parentMachineView); }
    Ptr<const Backend::QueueSlotDataSTO> Record() const { return Machine().Data<Backend::QueueSlotDataSTO>(); }
    bool HasWonPrizes() const { return Record() && !Record()->WonQueues().empty(); }

    bool arePrizesHighlighted = false;

    FIELDS(QueueResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(QueueResultsRenderer)

}
