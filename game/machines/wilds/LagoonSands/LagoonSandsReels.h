#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::LagoonSands {

// A wild that lands rises and turns all cells above it wild. This symbol covers such a cell, and is invisible until the wild reaches it.
class LagoonSandsReelSymbolView : public BaseReelSymbolComponent {
public:
    void Wait();
    void ToggleWildAppearAnimation(bool appears);
    void ToggleAnimation(bool animating) override;

private:
    void Play(const char* animation, bool loops);

    FIELDS(LagoonSandsReelSymbolView, BaseReelSymbolComponent)
};

// If a wild lands on this reel, it rises like a bubble, together with ice cubes, and turns all cells above it wild.
class LagoonSandsReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

    // Shows how the reel's lowest wild rises and turns all cells above it wild. Returns how many rows that takes, or 0 if there is no wild.
    int PlayWildTransformAnimation();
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
