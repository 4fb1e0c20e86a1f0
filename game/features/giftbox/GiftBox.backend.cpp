#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/text/Parse.h"
#include "game/features/giftbox/GiftBoxRecords.h"

namespace Com::Velquor::Server {
namespace {

using namespace Corvane;

constexpr std::int64_t RefillMs = 8 * Dates::HourMs, BaseCoins = 10'000, CoinsPerLevel = 1000;

struct StoreGiftBox {
    std::int64_t Coins = 0;
    std::int64_t EmptySince = 0;

    FIELDS(StoreGiftBox, void, Coins, EmptySince)
};

// The player's gift box, filled if it is time. A new player's box is empty at first. As long as he doesn't open a full box, its coins grow
// with his level.
StoreGiftBox& GiftBoxOf(Call& call) {
    StoreGiftBox& box = *call.Player().Get<StoreGiftBox>();
    if (box.EmptySince == 0) box.EmptySince = call.Now();
    if (call.Now() >= box.EmptySince + RefillMs) box.Coins = std::max(box.Coins, BaseCoins + CoinsPerLevel * Account(call).Stats().Level);
    return box;
}

GiftBoxResponse ClaimGiftBox(Call& call) {
    StoreGiftBox& box = GiftBoxOf(call);
    GiftBoxResponse reply;
    reply.AwardedCoins = std::exchange(box.Coins, 0);
    if (reply.AwardedCoins > 0) box.EmptySince = call.Now();
    Account(call).Win(reply.AwardedCoins);
    return reply;
}

std::string FillGiftBox(Call& call, const DevCommand::Words& words) {
    GiftBoxOf(call).Coins = std::max<std::int64_t>(Parse::Long(words[0]).value(), 0);
    return "ok";
}

const ServiceMethod claimGiftBox("giftBoxService/claimGiftBox", ClaimGiftBox, RunsOnce);
const PlayerPayloadHook giftBoxSlice([](Call& call, FetchPlayerServiceResponse& payload) {
    const StoreGiftBox& box = GiftBoxOf(call);
    payload.Slices.Add(GiftBoxSlice{box.Coins, box.EmptySince + RefillMs});
});
const DevCommand giftBoxCommand("giftbox <coins>", FillGiftBox);

}
}
