#pragma once
#include "game/machines/kit/LandingSymbolView.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// A moose or a wild. With the side bet ("enhanced spin"), extra ones can be put on top of the reels' own symbols.
class MooseMaxTroveReelSymbolView : public LandingSymbolView {
public:
    void FadeInAsSticky();
    void OnReturnedToPool() override;

private:
    Tween fade;

    Ref<Image> backgroundVFX;

    FIELDS(MooseMaxTroveReelSymbolView, LandingSymbolView, backgroundVFX)
};

// A reel that can get extra symbols if the player pays for an "enhanced spin". They stay until the next spin.
class MooseMaxTroveReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    void ClearAllStickySymbols();

protected:
    void OnBounceSequenceDone() override;

private:
    void ShowCoveredSymbols();

    FIELDS(MooseMaxTroveReelView, BaseReelView)
};

}
