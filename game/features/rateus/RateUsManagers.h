#pragma once
#include "game/features/rateus/RateUsContract.h"

namespace Com::Velquor::Corvane {

// Asks for a rating in the game's own popups, with long intervals, until the player has once agreed. The dates are kept on the device.
class PopupRateUsManager : public Object, public virtual IRateUs {
public:
    static constexpr const char* LAST_RATE_US_DATE_KEY = "LastRateUsDate";
    static constexpr const char* LAST_RATE_US_BIG_WIN_DATE_KEY = "RateUsManager.LastRateUsBigWinDate";
    static constexpr const char* LAST_RATE_US_UNIVERSAL_DATE_KEY = "RateUsManager.LastRateUsUniversal";

    // Whether it may be time to ask the player for a rating. `DisplayPopup` checks more, and may still return false.
    bool ShouldDisplayPopup(RateUsReasonsEnum reason) const override;
    std::string AssetIdForPopup(RateUsReasonsEnum reason) const override;
    bool DisplayPopup(RateUsReasonsEnum reason, Delegate<void()> onAnswered = {}) override;
    void RateUsResponse(bool hasRated, std::string_view variant);

    void Destroy() override {}
};

// Asks for a rating on iOS, with the prompt that the system offers. This build has no such prompt, so `DisplayPopup` shows nothing.
class NativePromptRateUsManager : public Object, public virtual IRateUs {
public:
    static constexpr const char* NATIVE_FIRST_SEEN_KEY = "NativePromptRateUs.FirstSeenDate";
    static constexpr const char* BIG_WIN_SEEN_COUNT_KEY = "NativePromptRateUs.BigWinSeenCount";
    static constexpr const char* BOOKING_SEEN_COUNT_KEY = "NativePromptRateUs.BookingSeenCount";

    bool ShouldDisplayPopup(RateUsReasonsEnum reason) const override;
    std::string AssetIdForPopup(RateUsReasonsEnum) const override { return {}; }
    bool DisplayPopup(RateUsReasonsEnum reason, Delegate<void()> onAnswered = {}) override;

    void Destroy() override {}
};

}
