#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// What a reel's dynamite reveals, of the three features of a row of HiddenShaftDynamiteWeights. The third and the fourth reel may have one
// of their own.
inline const std::string& DynamiteFeatureOf(int reel, const std::string& first, const std::string& second, const std::string& third) {
    if (reel == 3 && !third.empty()) return third;
    return reel == 2 && !second.empty() ? second : first;
}

// The feature that blows a wild into the reel and wins respins.
inline constexpr const char* RespinFeature = "RESPIN";

struct HiddenShaftSlotDataSTO : BaseSlotDataSTO {
    // In the last free spin's respins there is no free spin left.
    bool IsResumeFreeGame() const override { return BaseSlotDataSTO::IsResumeFreeGame() || ResumeSpecialGame; }

    bool HasDynamiteReveal() const {
        return DynamiteVoIds.Any([](const std::string& id) { return !id.empty(); });
    }
    bool IsWildStack(int reel) const { return StackedReels.At(reel) > 0; }
    int NumberOfWildStacks() const {
        return StackedReels.Count([](int stacked) { return stacked > 0; });
    }
    bool HasRespinsLeft() const { return RemainingRespins > 0; }
    bool IsRespinTriggered() const { return HasRespinsLeft() && !IsRespin; }
    bool IsLastRespin() const { return IsRespin && !HasRespinsLeft(); }

    std::string RevealSymbolId;      // what the strips' placeholder shows
    List<std::string> DynamiteVoIds; // by reel, the row that its dynamite reveals
    List<int> StackedReels;          // by reel, above 0 where it is wild from top to bottom
    int RemainingRespins = 0, ExtraRespins = 0;
    bool IsRespin = false;
    bool HasRegularJP = false; // the plain jackpot symbols have won, too
    bool IsBaseGameRespin = false;

    FIELDS(HiddenShaftSlotDataSTO, BaseSlotDataSTO, RevealSymbolId, DynamiteVoIds, StackedReels, RemainingRespins, ExtraRespins, IsRespin,
           HasRegularJP, IsBaseGameRespin)
};

}
