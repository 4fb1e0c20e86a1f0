#pragma once
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class SlotsViewEvent;
struct SlotsConfigVO;
namespace Backend {
struct MysteryProgressiveConfigTO;
}

// The highest bet multiplier that the player's present room allows for that game. Battles and invitationals leave out the highest bets.
std::int64_t HighestMultiplierInRoom(const SlotsConfigVO& game);

// Whose jackpots a display shows.
struct JackpotDisplayOptions {
    // The pending bet of the owner machine; without one, the highest of the room.
    static constexpr std::int64_t HighestMultiplier = -1;

    std::string configId;
    std::int64_t multiplier = HighestMultiplier;
    Ref<BaseSlotsMachineView> ownerMachine;
    List<JackpotTypeEnum> excludeJackpots;
    bool suppressStandard = false, suppressMystery = false;
};

// The meters of one game's jackpots at one bet, and of its mystery jackpot. Slot 0 is the highest jackpot and the last of the template's
// lists. With nothing to show it hides, and stays hidden until its owner shows it again.
class ProgressivesValuesDisplayView : public BaseViewComponent, public virtual IPoolObject {
public:
    // May be called again, for another game.
    virtual void Populate(const JackpotDisplayOptions& options);

    const Ref<BaseSlotsMachineView>& OwnerMachine() const { return options.ownerMachine; }
    // The jackpots' rows, by slot.
    const PoolRows& PoolVOs() const { return poolVOs; }
    const PoolRow& MysteryPoolVO() const { return mysteryPoolVO; }
    bool HasMystery() const;
    bool IsJackpotIncludedInDisplay(JackpotTypeEnum type) const { return !options.excludeJackpots.Contains(type); }

    // -1 for a jackpot that it doesn't have.
    int SlotOf(JackpotTypeEnum type) const;
    // The meter of a slot; empty when the template has none.
    Ref<SceneObject> Slot(int slot) const { return progressiveParents.At(slot); }
    // What the jackpot is worth now at the display's bet.
    std::int64_t ValueOf(const PoolRow& row) const;
    bool HasValueToShow() const;
    // While this is true the numbers stand still, as a feature that plays for them may want.
    bool IsUpdateStopped() const { return isUpdateStopped; }
    void SetIsUpdateStopped(bool value) { isUpdateStopped = value; }

    void OnTakenFromPool() override {}
    void OnReturnedToPool() override {}
    void Destroy() override { Base::Destroy(); }

protected:
    bool IsValidComponent() override;
    void OnComponentDestroyed() override;

    // Picks the rows: at set-up, and when the bet changes.
    virtual void PopulatePoolVOs();
    void KeepOnly(JackpotTypeEnum type) {
        poolVOs.RemoveAll([type](const PoolRow& row) { return row->JackpotTypeEnum() != type; });
    }
    virtual void OnMysteryProgressivesUpdated();
    // Called in every frame in which the display is on screen and not stopped.
    virtual void OnUpdate(float seconds);
    bool IsPopulated() const { return isPopulated; }

    List<Ref<Label>> progressiveValueText, progressiveTypeText;
    List<Ref<SceneObject>> progressiveParents;
    Ref<Label> mysteryProgressiveValueText, mysteryProgressiveTypeText, mysteryConditionText;
    Ref<SceneObject> mysteryProgressiveParent, mysteryConditionParent;

private:
    std::int64_t MultiplierToShow() const;
    void PickMystery();
    void ShowSlots();
    void ToggleMysterySlot(bool isShown);
    void ShowMystery();
    void OnBetChanged(const SlotsViewEvent& event);
    void OnFrame(float seconds);

    JackpotDisplayOptions options;
    std::int64_t currentMultiplier = 0;
    PoolRows poolVOs;
    PoolRow mysteryPoolVO;
    Ptr<MysteryProgressiveConfigTO> mysteryConfig;
    std::string condition;
    std::optional<std::int64_t> conditionSecond; // that the condition was written for
    bool hasCondition = false;
    bool isPopulated = false, isUpdateStopped = false;

    OPTIONAL(progressiveTypeText, progressiveParents, mysteryProgressiveValueText, mysteryProgressiveTypeText, mysteryProgressiveParent,
             mysteryConditionText, mysteryConditionParent)
    FIELDS(ProgressivesValuesDisplayView, BaseViewComponent, progressiveValueText, progressiveTypeText, progressiveParents,
           mysteryProgressiveValueText, mysteryProgressiveTypeText, mysteryProgressiveParent, mysteryConditionText, mysteryConditionParent)
};

}
