#pragma once
#include "framework/core/triggers/ITrigger.h"

namespace Com::Velquor::Pelmont {

// The base of all triggers. A trigger counts events of the game until a target is reached, and tells its listeners. If its row in the
// configuration has a mistake, `Start` refuses to start it.
class BaseTrigger : public Object, public virtual ITrigger {
public:
    static constexpr const char* ANY = "ANY";

    explicit BaseTrigger(Ptr<ITriggerVO> row, std::int64_t progress = 0, std::string_view progressData = {});

    Ptr<ITriggerVO> TriggerVO() const override { return triggerVO; }
    bool IsSatisfied() const override { return isSatisfied; }
    bool KeepListenersOnTriggerSatisfied() const override { return keepListeners; }
    void SetKeepListenersOnTriggerSatisfied(bool value) override { keepListeners = value; }
    const List<std::string>& TargetItemId() const override { return targetItemId; }
    std::int64_t TargetAmount() const override { return targetAmount; }
    std::int64_t CurrentProgress() const override { return currentProgress; }
    const std::string& CurrentProgressData() const override { return currentProgressData; }
    bool IsValidTrigger() const override { return isValid; }
    bool IsListening() const override { return isListening; }

    void AddTriggerListener(const TriggerListener& listener) override { triggerListeners.Add(listener); }
    void RemoveTriggerListener(const TriggerListener& listener) override { triggerListeners.Remove(listener); }
    void RemoveAllTriggerListeners() override { triggerListeners.Clear(); }
    void Destroy() override;

protected:
    virtual void OnTriggerSatisfied();
    virtual void DispatchTriggerProgress();
    // Returns whether an event about this item adds to the progress. It is called once for each event, so an override may also change
    // `currentProgressData`.
    virtual bool MatchingTargetItem(const std::string& itemId);

    bool TargetsAnyItem() const;
    bool IsOfType(TriggerTypesEnum type) const { return triggerVO && triggerVO->TriggerTypeEnum() == type; }
    void Invalidate(std::string_view error);

    std::int64_t currentProgress = 0;
    std::string currentProgressData;
    bool isListening = false;

private:
    Listeners<Ref<ITrigger>> triggerListeners;
    Ptr<ITriggerVO> triggerVO;
    List<std::string> targetItemId;
    std::int64_t targetAmount = 0;
    bool isSatisfied = false, isValid = true, keepListeners = false;
};

}
