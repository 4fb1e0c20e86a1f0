#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// Dynamite on the reels reveals features. This is the name of the one that brings a wild and wins respins.
inline constexpr const char* RespinFeature = "RESPIN";

struct HiddenShaftSlotDataSTO : BaseSlotDataSTO {
    // Whether the free game goes on after a resume. It also does if only respins of its last free spin are left.
    bool IsResumeFreeGame() const override { return BaseSlotDataSTO::IsResumeFreeGame() || ResumeSpecialGame; }

    bool HasDynamiteReveal() const {
        return DynamiteVoIds.Any([](const std::string& id) { return !id.empty(); });
    }
    bool IsWildStack(int reel) const { return StackedReels.At(reel) > 0; }
    int NumberOfWildStacks() const {
        return StackedReels.Count([](int stacked) { return stacked > 0; });
    }
    SpinRun Run() const override { return {RemainingRespins, IsRespin}; }

    std::string RevealSymbolId; // the symbol that the reels show in this spin wherever their strips have the `REPLACE_SYMBOL_ID`
    // For each reel, the id of the `HiddenShaftDynamiteWeightVO` that says what its dynamite reveals, such as a wild or a jackpot. Empty
    // for a reel without dynamite.
    List<std::string> DynamiteVoIds;
    List<int> StackedReels; // for each reel, 1 if all of it is wild, and otherwise 0
    int RemainingRespins = 0, ExtraRespins = 0;
    bool IsRespin = false;
    bool HasRegularJP = false; // whether a jackpot was won by symbols with the `JACKPOT_SYMBOL_ID`; false for one from the dynamite
    bool IsBaseGameRespin = false;

    FIELDS(HiddenShaftSlotDataSTO, BaseSlotDataSTO, RevealSymbolId, DynamiteVoIds, StackedReels, RemainingRespins, ExtraRespins, IsRespin,
           HasRegularJP, IsBaseGameRespin)
};

}

namespace Com::Velquor::Corvane::HiddenShaft {

inline constexpr const char *REPLACE_SYMBOL_ID = "HIS_IN", *DYNAMITE_SYMBOL_ID = "HIS_MR", *WILD_SYMBOL_ID = "HIS_WI";
inline constexpr const char *JACKPOT_SYMBOL_ID = "HIS_JP", *INSTANT_SILVER_SYMBOL_ID = "HIS_GR", *INSTANT_GOLD_SYMBOL_ID = "HIS_MJ",
                            *INSTANT_PLATINUM_SYMBOL_ID = "HIS_MX";

}

namespace Com::Velquor::Corvane {

// Dynamite on the reels reveals a wild, a jackpot or respins. Each row of this table says what it reveals in a spin.
struct HiddenShaftDynamiteWeightVO : BaseValueObject {
    // The feature that the dynamite on that reel reveals. The third and the fourth reel may have a feature of their own.
    const std::string& FeatureOn(int reel) const {
        if (reel == 3 && !AssignedFeature3.empty()) return AssignedFeature3;
        return reel == 2 && !AssignedFeature2.empty() ? AssignedFeature2 : AssignedFeature1;
    }
    std::string SymbolOn(int reel) const {
        return FeatureOn(reel) == Backend::RespinFeature ? HiddenShaft::WILD_SYMBOL_ID : FeatureOn(reel);
    }

    int Index = 0, NumberOfReels = 0;
    std::string AssignedFeature1, AssignedFeature2, AssignedFeature3, Type;

    FIELDS(HiddenShaftDynamiteWeightVO, BaseValueObject, Index, NumberOfReels, AssignedFeature1, AssignedFeature2, AssignedFeature3, Type)
};

}
