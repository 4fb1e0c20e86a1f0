#pragma once
#include "framework/core/triggers/BaseAcquireTrigger.h"
#include "game/Corvane.h"

// The triggers that count what happens on the machines.
namespace Com::Velquor::Corvane {

class SlotsCombinationEvent;

// Counts the symbols of every win of a target symbol, or the wilds of every win. One that is part of several wins counts in each.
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

// Satisfied by one win of at least so many of a target symbol. It has no progress before that.
class SlotsSymbolCombinationTrigger : public BaseEventTrigger {
public:
    explicit SlotsSymbolCombinationTrigger(Ptr<ITriggerVO> row);

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
};

// Counts the machines that the player has spun. Its progress data lists them, joined by "&", so that none counts again in a later run.
class PlayDifferentSlotsTrigger : public BaseAcquireTrigger {
public:
    PlayDifferentSlotsTrigger(Ptr<ITriggerVO> row, std::int64_t progress, std::string_view progressData);

protected:
    bool MatchingTargetItem(const std::string& itemId) override;
};

}
