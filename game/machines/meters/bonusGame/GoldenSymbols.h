#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A symbol that can also be shown in gold. The bonus game does so with symbols that are special there, such as those that count as wilds. A
// golden symbol isn't animated.
class GoldenSymbolView : public BaseReelSymbolComponent {
public:
    // The number that tells `ShowMark` to show the symbol in gold.
    static constexpr std::int64_t GoldMark = -1;

    void ShowMark(std::int64_t mark) override { ToggleGold(mark == GoldMark); }
    void ToggleAnimation(bool animating) override;
    void ToggleGold(bool isGold);

private:
    bool isOfGold = false;

    Ref<SceneObject> goldLook;
    // The symbol has a plain and a golden image. `symbolImage` is always the one in view, and `otherImage` the hidden one.
    Ref<Image> otherImage;

    FIELDS(GoldenSymbolView, BaseReelSymbolComponent, goldLook, otherImage)
};

void DispatchCollected(const char* eventName, Ref<BaseSlotsLogicController> logic, std::int64_t count);

// A machine whose bonus game shows some symbols in gold. The symbols that already lie on the reels change when it begins, and change back
// when it ends.
class GoldenBonusMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalBonusSpinsSequenceView && Base::IsValidComponent(); }

    std::string FreeGameIntroLoopSoundId() const override {
        return OwnSetting(IsInBonusGame() ? bonusIntroLoopSetting : freeIntroLoopSetting);
    }
    std::string FreeGameOutroLoopSoundId() const override { return OwnSetting(outroLoopSetting); }

    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void SwitchToBonusGame() override;

private:
    void RefreshMarks();

    // The names of the settings with the music of three messages: before the free game, before the bonus game, and at the end. The
    // machine's title is put before each name.
    std::string freeIntroLoopSetting, bonusIntroLoopSetting, outroLoopSetting;

    FIELDS(GoldenBonusMachineView, BaseSlotsMachineView, freeIntroLoopSetting, bonusIntroLoopSetting, outroLoopSetting)
};

}
