#pragma once
#include "game/machines/cash/queues/QueueRecords.h"
#include "game/machines/cash/queues/QueueViews.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A queue of prizes stands over each of the three middle reels. Special symbols (`QueueWords`) win the prize at its front. Each bet has its
// own queues.
class QueueMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return queues.Count() == Backend::Queues && Base::IsValidComponent(); }
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void OnBettingChanged() override;

    // Shows the queues that the next spin at the chosen bet will have, without an animation.
    void PopulateQueues();
    void HighlightWonPrizes();
    void ClearWonPrizesHighlight();
    // Whether this spin has won prizes that pay coins. These fly to the win meter.
    bool HasWonCoins() const { return !WonCoinPrizes().IsEmpty(); }
    Routine CollectWonPrizes(Delegate<void()> done);

    // The prize with that `Index`. If there is none, logs an error and returns null.
    Ptr<QueuePrizeVO> PrizeOf(int index) const;
    // Two settings say where the prizes of a queue stand and how large they are. This is how their names begin: "OrbSymbol" for
    // "OrbSymbolYValues" and "OrbSymbolScaleValues".
    virtual const char* LayoutName() const = 0;
    // Slants the queues over the two outer reels: each prize stands this much nearer to the middle than the one in front of it. If
    // negative, it stands farther out.
    virtual float Lean() const { return 0; }

protected:
    virtual List<Ptr<QueuePrizeVO>> CreatePrizes() const = 0;
    template <class Row> static List<Ptr<QueuePrizeVO>> PrizesOfTable() {
        return GameEngine::GetVOList<Row>().Select([](const Ptr<Row>& row) -> Ptr<QueuePrizeVO> { return row; });
    }
    virtual void ShiftQueues();

    Ptr<const Backend::QueueSlotDataSTO> Record() const { return Data<Backend::QueueSlotDataSTO>(); }
    // The queue over the reel with this number, which is 2, 3 or 4. (The first reel is number 1.)
    const Ref<PrizeQueueView>& Queue(int number) const { return queues[number - Backend::FirstQueue]; }

private:
    PrizeQueueMaps QueuesOfChosenBet() const;
    List<Ref<QueuedPrizeView>> WonCoinPrizes() const;

    Dictionary<int, Ptr<QueuePrizeVO>> prizesByIndex;
    std::int64_t shownBet = 0;
    bool shouldShift = false;

    List<Ref<PrizeQueueView>> queues;
    // The parent of won prizes while they fly.
    Ref<SceneObject> prizeSky;

    FIELDS(QueueMachineView, BaseSlotsMachineView, queues, prizeSky)
};

}
