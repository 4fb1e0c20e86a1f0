#pragma once
#include "game/machines/cash/queues/QueueRecords.h"
#include "game/machines/cash/queues/QueueViews.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Queues of prizes stand over its middle reels, others for each bet. A reply has those of the next spin, so they move on as that begins.
class QueueMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return queues.Count() == Backend::Queues && Base::IsValidComponent(); }
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void OnBettingChanged() override;

    // Shows the queues of the chosen bet at once; the next spin plays for them as they are.
    void PopulateQueues();
    void HighlightWonPrizes();
    void ClearWonPrizesHighlight();
    // Whether prizes that pay coins are won. Their number flies to the win meter.
    bool HasWonCoins() const { return !WonCoinPrizes().IsEmpty(); }
    Routine CollectWonPrizes(Delegate<void()> done);

    // Null, and logged, for a number that no prize has.
    Ptr<QueuePrizeVO> PrizeOf(int index) const;
    // "Orb": what the settings of its layout begin with.
    virtual const char* LayoutName() const = 0;
    // By how much the outer queues lean away from each other with each place; a negative one leans them together.
    virtual float Lean() const { return 0; }

protected:
    virtual List<Ptr<QueuePrizeVO>> CreatePrizes() const = 0;
    template <class Row> static List<Ptr<QueuePrizeVO>> PrizesOfTable() {
        return GameEngine::GetVOList<Row>().Select([](const Ptr<Row>& row) -> Ptr<QueuePrizeVO> { return row; });
    }
    virtual void ShiftQueues();

    Ptr<const Backend::QueueSlotDataSTO> Record() const { return Data<Backend::QueueSlotDataSTO>(); }
    // Queues are numbered from 2 to 4.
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
