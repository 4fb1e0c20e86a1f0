#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "game/features/chainsales/ChainSalesRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// When the sales run: one row of `ChainSales` after the other, without a pause.
constexpr Schedule ChainRuns{.length = TimeSpan::FromDays(3)};
// Players below this level get no chain sales, as they still have enough else to discover.
constexpr int FirstChainLevel = 3;
// How long a purchase is still accepted after a sale's end, as it may come from a tap in the last second.
constexpr std::int64_t GraceSeconds = 1;

struct ChainPosition {
    ChainSalesPlayerInfoTO Info;

    FIELDS(ChainPosition, void, Info)
};

const FeatureSwitch chainSwitch("chain");

ChainSalesPlayerInfoTO& PositionOf(Call& call) { return call.Player().Get<ChainPosition>()->Info; }
ChainLevels AllChainLevels(Call& call) { return call.Config().Rows<ChainSalesLevelVO>("ChainSalesLevels").Values(); }

Ptr<ChainSalesLevelVO> CurrentLevel(Call& call) {
    return call.Config().Rows<ChainSalesLevelVO>("ChainSalesLevels").Get(PositionOf(call).LevelId);
}

void BeginSale(Call& call, const ChainSalesVO& sale, std::int64_t startMs, std::int64_t endMs) {
    PositionOf(call) = {sale.Id, startMs / 1000, endMs / 1000, ChainOf(AllChainLevels(call), sale.ChainLevelGroup).First()->Id};
}

// `level` is one product of the sale's series. If it is free and the player has unlocked it by a purchase, sends its rewards to his inbox.
// Called when he can no longer take them in the sale.
void PostUnlocked(Call& call, const Ptr<ChainSalesLevelVO>& level) {
    if (level && level->Level > 1 && call.Config().Row<StoreProductVO>("StoreProducts", level->ProductId).IsFree())
        PostLeftovers(call, "ChainSaleLeftovers", level->GetCachedRewards());
}

void EndSaleIfDue(Call& call) {
    const ChainSalesPlayerInfoTO& known = call.Player().Peek<ChainPosition>().Info;
    if (call.Now() / 1000 < known.EndEpochSecond + GraceSeconds) return;
    if (!known.LevelId.empty()) {
        PostUnlocked(call, CurrentLevel(call));
        PositionOf(call).LevelId.clear();
    }
    const bool isInvited = call.Player().Peek<PlayerStatsTO>().Level >= FirstChainLevel && !chainSwitch.IsOff(call);
    const List<Ptr<ChainSalesVO>> sales = isInvited ? call.Config().Rows<ChainSalesVO>("ChainSales").Values() : List<Ptr<ChainSalesVO>>();
    if (sales.IsEmpty()) return;
    const Occurrence run = ChainRuns.Latest(call.Now());
    BeginSale(call, *run.Pick(sales), run.start, run.end);
}

void AddChainSlice(Call& call, FetchPlayerServiceResponse& payload) {
    if (!PositionOf(call).ChainSalesId.empty()) payload.Slices.Add(ChainSalesSlice{Create<ChainSalesPlayerInfoTO>(PositionOf(call))});
}

Ptr<ChainSalesStateResponse> GetChainSalesInfo(Call& call) { return FromJsonValue<ChainSalesStateResponse>(JsonValueOf(PositionOf(call))); }

bool IsFreeLevelDue(Call& call, const StoreProductVO& product) {
    const Ptr<ChainSalesLevelVO> level = CurrentLevel(call);
    return level && level->ProductId == product.Id;
}

bool IsScratcher(Call& call, const std::string& itemId) {
    using enum ScratcherTypeEnum;
    return List{Bronze, Silver, Gold, Platinum, Diamond}.Any([&](ScratcherTypeEnum type) { return ScratcherItemId(call, type) == itemId; });
}

// A chain sale is a series of products, its levels: each purchase unlocks the next level. Gives the player the rewards of the level that he
// has bought, even if the receipt arrives after the sale.
void DeliverLevel(Call& call, Purchase& purchase) {
    const auto isSold = [&](const Ptr<ChainSalesLevelVO>& row) { return row && row->ProductId == purchase.product.Id; };
    const Ptr<ChainSalesLevelVO> current = CurrentLevel(call), level = isSold(current) ? current : AllChainLevels(call).Find(isSold);
    if (!level) return;

    List<Ptr<StorageItemSTO>> cards;
    for (const Ptr<StorageItemSTO>& reward : level->GetCachedRewards()) {
        if (IsScratcher(call, reward->StorageItemId)) cards.Add(reward);
        else purchase.AddReward(reward->StorageItemId, reward->AmountToStore);
        if (reward->StorageItemId == call.Config().Setting("RegularCurrencyId")) purchase.reply.AmountRewarded = reward->AmountToStore;
    }
    purchase.reply.Slices.Add(ScratchersBatchSlice{GrantWithScratchers(call, cards, ScratcherWinSourceEnum::ChainSales)});

    const ChainLevels chain = ChainOf(AllChainLevels(call), level->ChainSaleGroup);
    const Ptr<ChainSalesLevelVO> next = chain.At(chain.IndexOf(level) + 1);
    if (level == current) PositionOf(call).LevelId = next ? next->Id : "";
    else PostUnlocked(call, next);
}

std::string RunChainCommand(Call& call, const DevCommand::Words& words) {
    if (chainSwitch.TryTurn(call, words[0])) return "ok";
    const TimeSpan length = words.Count() > 1 ? TimeSpan::FromSeconds(std::stoll(words[1])) : ChainRuns.length;
    BeginSale(call, call.Config().Row<ChainSalesVO>("ChainSales", words[0]), call.Now(), call.Now() + length.WholeMilliseconds());
    return "ok";
}

const ServiceMethod getChainSalesInfo("chainSalesService/getChainSalesInfo", GetChainSalesInfo);
const ProductKind chainLevels(StoreRewardSystemEnum::ChainSales, {.deliver = DeliverLevel, .isFreeProductDue = IsFreeLevelDue});
const PlayerPayloadHook chainSlice(AddChainSlice);
const DueHook chainSales(EndSaleIfDue);
const DevCommand chainCommand("chain <sale> [seconds] | on | off", RunChainCommand);

}

}
