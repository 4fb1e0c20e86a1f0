#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/triggers/BaseEventTrigger.h"
#include "framework/core/triggers/ITriggersManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A subtype of rows that a feature counts with a class of its own, as a static object in its own file.
struct TriggerSubtypeFeature : Enlisted<TriggerSubtypeFeature> {
    using Factory = Ptr<ITrigger> (*)(const Ptr<ITriggerVO>& row, std::int64_t progress, std::string_view progressData);

    TriggerSubtypeFeature(std::string_view subtype, Factory create) : subtype(subtype), create(create) {}

    std::string_view subtype;
    Factory create;
};

// Turns a row into the trigger that counts its kind of event, and keeps that trigger until it is satisfied.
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

// Its progress is the latest count of logins in a row, so it can fall again.
class DailyLoginTrigger : public BaseEventTrigger {
public:
    explicit DailyLoginTrigger(Ptr<ITriggerVO> row, std::int64_t progress = 0, std::string_view progressData = {});

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
};

}
