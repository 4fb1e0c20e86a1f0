#pragma once
#include "game/features/rateus/RateUsContract.h"

namespace Com::Velquor::Corvane {

// Asks for a rating in popups of the game's own, well spaced, until the player has gone to the store once. Its dates lie on the device.
class PopupRateUsManager : public Object, public virtual IRateUs {
public:
    static constexpr const char* LAST_RATE_US_DATE_KEY = "LastRateUsDate";
    static constexpr const char* LAST_RATE_US_BIG_WIN_DATE_KEY = "RateUsManager.LastRateUsBigWinDate";
    static constexpr const char* LAST_RATE_US_UNIVERSAL_DATE_KEY = "RateUsManager.LastRateUsUniversal";

    // For a checkout it only says whether the date has passed; the popup may still be refused.
    bool ShouldDisplayPopup(RateUsReasonsEnum reason) const override;
    std::string AssetIdForPopup(RateUsReasonsEnum reason) const override;
    bool DisplayPopup(RateUsReasonsEnum reason, Delegate<void()> onAnswered = {}) override;
    void RateUsResponse(bool hasRated, std::string_view variant);

    void Destroy() override {}
};

// For a system with a review prompt of its own, which may come only so many times a year. This build can't request that prompt, and never
// shows one.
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
