#pragma once
#include "game/machines/kit/LandingSymbolView.h"

namespace Com::Velquor::Corvane::KittyCrown {

// A wild, a scatter or a fish: each has a sound of its own when it lands. A wild that sticks gets a frame.
class KittyCrownReelSymbolView : public LandingSymbolView {
public:
    bool IsValidComponent() override { return (!isWildSymbol || stickyFrame) && Base::IsValidComponent(); }

    void Land(bool forWildSticky);
    void OnReturnedToPool() override;

private:
    bool isWildSymbol = false;
    Ref<SceneObject> stickyFrame;

    OPTIONAL(stickyFrame)
    FIELDS(KittyCrownReelSymbolView, LandingSymbolView, isWildSymbol, stickyFrame)
};

// A reel that turns behind the wilds that stick to it. They are removed when a reply no longer lists them.
class KittyCrownReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(KittyCrownReelView, BaseReelView)
};

}
