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

// The highest bet multiplier that the player can choose at that game in the present game mode. Battles and invitationals leave out the
// highest bets.
std::int64_t HighestMultiplierInRoom(const SlotsConfigVO& game);

struct JackpotDisplayOptions {
    // With this `multiplier`, the display shows the jackpots for the bet that the player has chosen at `ownerMachine`. Without a machine,
    // it shows those for the highest bet of the present game mode.
    static constexpr std::int64_t HighestMultiplier = -1;

    std::string configId;
    std::int64_t multiplier = HighestMultiplier;
    Ref<BaseSlotsMachineView> ownerMachine;
    List<JackpotTypeEnum> excludeJackpots;
    bool suppressStandard = false, suppressMystery = false;
};

// Shows what one game's jackpots are worth at one bet, and its mystery jackpot. Slot 0 is the highest jackpot, which the template lists
// last. Without any jackpot the view hides, and only its owner can show it again. On a machine, the meter of a won jackpot shows what was
// paid, from the celebration until the next spin or change of bet.
class ProgressivesValuesDisplayView : public BaseViewComponent, public virtual IPoolObject {
public:
    // Shows the jackpots that `options` describe. May be called again, for another game.
    virtual void Populate(const JackpotDisplayOptions& options);

    const Ref<BaseSlotsMachineView>& OwnerMachine() const { return options.ownerMachine; }
    // The configuration of each jackpot in the display, the highest jackpot first.
    const PoolRows& PoolVOs() const { return poolVOs; }
    const PoolRow& MysteryPoolVO() const { return mysteryPoolVO; }
    bool HasMystery() const;
    bool IsJackpotIncludedInDisplay(JackpotTypeEnum type) const { return !options.excludeJackpots.Contains(type); }

    // The place of this jackpot in the display: 0 is the highest jackpot, and -1 means that the display doesn't have it.
    int SlotOf(JackpotTypeEnum type) const;
    // The meter of the jackpot at this place in the display; null if the template has none.
    Ref<SceneObject> Slot(int slot) const { return progressiveParents.At(slot); }
    // What the jackpot is worth now at the display's bet.
    std::int64_t ValueOf(const PoolRow& row) const;
    bool HasValueToShow() const;
    bool IsUpdateStopped() const { return isUpdateStopped; }
    void SetIsUpdateStopped(bool value) { isUpdateStopped = value; }

    // If the machine's spin has won a jackpot, its meter shows what was paid, until EndWin. The view calls this at the celebration. A
    // feature that reveals the jackpot may call it earlier.
    virtual void ShowWin();
    virtual void EndWin() { wonRow = nullptr; }

    void OnTakenFromPool() override {}
    void OnReturnedToPool() override {}
    void Destroy() override { Base::Destroy(); }

protected:
    bool IsValidComponent() override;

    // Finds the jackpots to show. Called by Populate, and when the bet changes.
    virtual void PopulatePoolVOs();
    void KeepOnly(JackpotTypeEnum type) {
        poolVOs.RemoveAll([type](const PoolRow& row) { return row->JackpotTypeEnum() != type; });
    }
    virtual void OnMysteryProgressivesUpdated();
    // Called in every frame in which the display is on screen and not stopped.
    virtual void OnUpdate(float seconds);
    bool IsPopulated() const { return isPopulated; }
    // The jackpot whose meter shows what was paid; null if there is none.
    const PoolRow& WonRow() const { return wonRow; }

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
    PoolRow mysteryPoolVO, wonRow;
    Ptr<MysteryProgressiveConfigTO> mysteryConfig;
    std::string condition;
    std::optional<std::int64_t> conditionSecond; // how many seconds were left when the countdown in `condition` was written
    bool hasCondition = false;
    bool isPopulated = false, isUpdateStopped = false;

    OPTIONAL(progressiveTypeText, progressiveParents, mysteryProgressiveValueText, mysteryProgressiveTypeText, mysteryProgressiveParent,
             mysteryConditionText, mysteryConditionParent)
    FIELDS(ProgressivesValuesDisplayView, BaseViewComponent, progressiveValueText, progressiveTypeText, progressiveParents,
           mysteryProgressiveValueText, mysteryProgressiveTypeText, mysteryProgressiveParent, mysteryConditionText, mysteryConditionParent)
};

}
