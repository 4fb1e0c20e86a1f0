#pragma once
#include "framework/core/triggers/BaseAcquireTrigger.h"
#include "game/Corvane.h"

// Triggers count the progress of tasks, such as those of quests. These count what happens at slot machines.
namespace Com::Velquor::Corvane {

class SlotsCombinationEvent;

// Counts the target symbols, or the wilds, in each win. A symbol that is part of several wins counts several times.
class SymbolCountTrigger : public BaseAcquireTrigger {
public:
    SymbolCountTrigger(Ptr<ITriggerVO> row, bool isWildCount, std::int64_t progress, std::string_view progressData);

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
    bool MatchingTargetItem(const std::string& itemId) override;
    std::int64_t GetCountFromEvent(const ICountEvent& event) override;

private:
    int CountWilds() const;

    bool isWildCount;
    Ptr<SlotsCombinationEvent> triggeredEvent;
};

// Satisfied by a single win with at least TargetAmount of the target symbol. Until then its progress is 0.
class SlotsSymbolCombinationTrigger : public BaseEventTrigger {
public:
    explicit SlotsSymbolCombinationTrigger(Ptr<ITriggerVO> row);

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
};

// Counts at how many machines the player has spun. The progress data lists them, joined by "&", so that none is counted twice, even after a
// restart.
class PlayDifferentSlotsTrigger : public BaseAcquireTrigger {
public:
    PlayDifferentSlotsTrigger(Ptr<ITriggerVO> row, std::int64_t progress, std::string_view progressData);

protected:
    bool MatchingTargetItem(const std::string& itemId) override;
};

}
