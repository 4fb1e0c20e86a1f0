#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/triggers/BaseEventTrigger.h"
#include "framework/core/triggers/ITriggersManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Lets a feature add a kind of trigger, which counts game events toward a goal. `create` makes the triggers for all rows with this
// TriggerSubtype. A feature declares it as a static object in its own file.
struct TriggerSubtypeFeature : Enlisted<TriggerSubtypeFeature> {
    using Factory = Ptr<ITrigger> (*)(const Ptr<ITriggerVO>& row, std::int64_t progress, std::string_view progressData);

    TriggerSubtypeFeature(std::string_view subtype, Factory create) : subtype(subtype), create(create) {}

    std::string_view subtype;
    Factory create;
};

// Makes triggers, which count game events toward a goal such as a quest's task, and keeps each until its goal is reached.
class TriggersManager : public Object, public virtual ITriggersManager {
public:
    Ptr<ITrigger> CreateTrigger(const Ptr<ITriggerVO>& triggerVO, std::int64_t currentProgress = 0,
                                std::string_view currentProgressData = {}) override;
    void Pause() override;
    void Resume() override;
    void Destroy() override;

private:
    void OnTriggerUpdate(Ref<ITrigger> trigger);

    List<Ptr<ITrigger>> ongoingTriggersList;
};

// Counts the days on which the player has logged in without a gap. So its progress may also fall.
class DailyLoginTrigger : public BaseEventTrigger {
public:
    explicit DailyLoginTrigger(Ptr<ITriggerVO> row, std::int64_t progress = 0, std::string_view progressData = {});

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
};

}
