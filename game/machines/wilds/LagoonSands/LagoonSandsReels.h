#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::LagoonSands {

// The wild of a cell that has turned. It lies unseen over its cell until the bubbles reach it.
class LagoonSandsReelSymbolView : public BaseReelSymbolComponent {
public:
    void Wait();
    void ToggleWildAppearAnimation(bool appears);
    void ToggleAnimation(bool animating) override;

private:
    void Play(const char* animation, bool loops);

    FIELDS(LagoonSandsReelSymbolView, BaseReelSymbolComponent)
};

// A reel in which a wild bubbles up to the top, under rising ice cubes.
class LagoonSandsReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

    // Starts from its lowest wild. Answers the number of rows from there to the top, 0 without a wild.
    int PlayWildTransformAnimation();
    // How long the rise through so many rows takes.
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
