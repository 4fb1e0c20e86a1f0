#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The reply of a machine with the offer game: the player gets several offers of prizes, one after another, and takes one of them.
struct OfferSlotDataSTO : BaseSlotDataSTO {
    // The offers in the order in which they are made. Each has the numbers of its three prizes: "4@0@9".
    List<std::string> FeatureStops;

    FIELDS(OfferSlotDataSTO, BaseSlotDataSTO, FeatureStops)
};

struct FeatureRewardSelectionServiceResponse : Pelmont::BaseServiceResponse {
    std::int64_t FeatureRewardAmount = 0;

    FIELDS(FeatureRewardSelectionServiceResponse, Pelmont::BaseServiceResponse, FeatureRewardAmount)
};

// A prize of the offer game: credits, or a multiplier for the credits of the same offer. Each offer has three prizes.
struct OfferStop {
    static constexpr int OnBoard = 12, InOffer = 3;

    bool isMultiplier = false;
    std::int64_t value = 0;
};

inline std::int64_t WorthOf(const List<OfferStop>& stops) {
    std::int64_t sum = 0, product = 1;
    for (const OfferStop& stop : stops) {
        if (stop.isMultiplier) product = Saturate::Multiply(product, stop.value);
        else sum = Saturate::Add(sum, stop.value);
    }
    return product > 1 ? Saturate::Multiply(sum, product) : sum;
}

}
