#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/triggers/ITriggerVO.h"

namespace Com::Velquor::Pelmont {

class ITrigger;
using TriggerListener = Delegate<void(Ref<ITrigger>)>;

// Counts game events toward a target. Its listeners hear of every step and, once, of the one that satisfies it.
class ITrigger {
public:
    virtual ~ITrigger() = default;

    virtual Ptr<ITriggerVO> TriggerVO() const = 0;
    virtual bool IsSatisfied() const = 0;
    // When set, a satisfied trigger goes on listening and reporting.
    virtual bool KeepListenersOnTriggerSatisfied() const = 0;
    virtual void SetKeepListenersOnTriggerSatisfied(bool value) = 0;
    virtual const List<std::string>& TargetItemId() const = 0;
    virtual std::int64_t TargetAmount() const = 0;
    virtual std::int64_t CurrentProgress() const = 0;
    // What the trigger must remember besides its count, as a text. For example, a trigger that counts different machines lists those that
    // were already played. Most triggers leave it empty.
    virtual const std::string& CurrentProgressData() const = 0;
    virtual bool IsValidTrigger() const = 0;
    virtual bool IsListening() const = 0;

    virtual bool Start() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual void AddTriggerListener(const TriggerListener& listener) = 0;
    virtual void RemoveTriggerListener(const TriggerListener& listener) = 0;
    virtual void RemoveAllTriggerListeners() = 0;
    virtual void Destroy() = 0;
};

}
