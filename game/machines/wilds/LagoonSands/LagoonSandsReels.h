#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::LagoonSands {

// A wild that covers a transformed cell. It is invisible until the rising bubbles reach it.
class LagoonSandsReelSymbolView : public BaseReelSymbolComponent {
public:
    void Wait();
    void ToggleWildAppearAnimation(bool appears);
    void ToggleAnimation(bool animating) override;

private:
    void Play(const char* animation, bool loops);

    FIELDS(LagoonSandsReelSymbolView, BaseReelSymbolComponent)
};

// A reel on which a wild rises like a bubble and turns all cells above it wild. Ice cubes rise with it.
class LagoonSandsReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

    // Turns the cells above the reel's lowest wild into wilds, from the bottom up. Returns the number of rows from that wild to the top, or
    // 0 without a wild.
    int PlayWildTransformAnimation();
    // How long a wild takes to rise through so many rows.
    float RiseSeconds(int rows) const;

protected:
    void OnBounceSequenceDone() override;

private:
    void FloatIceCubes(int rows);
    void ClearIceCubes();

    Tween walk, floating;
    Ref<BaseReelSymbolComponent> iceCubesSymbolView;

    Ref<SceneObject> iceCubesSymbolsContainer;

    FIELDS(LagoonSandsReelView, BaseReelView, iceCubesSymbolsContainer)
};

}
