#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "game/features/piggybank/PiggyBankRecords.h"
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

List<Ptr<PiggyBankLevelsVO>> Levels(Call& call) { return call.Config().Rows<PiggyBankLevelsVO>("PiggyBankLevels").Values(); }

// Makes sure that the player's bank holds at least its level's `SeedAmount`, and returns the level's row. Null if the configuration has no
// levels.
Ptr<PiggyBankLevelsVO> Seed(Call& call, PlayerStatsTO& player) {
    const Ptr<PiggyBankLevelsVO> level = PiggyBankLevelsVO::Of(Levels(call), player.PiggyBankLevel);
    if (level) player.PiggyBankAmount = std::max(player.PiggyBankAmount, level->SeedAmount);
    return level;
}

void SeedAtFirstSight(Call& call, FetchPlayerServiceResponse& payload) {
    PlayerStatsTO& player = Account(call).Stats();
    Seed(call, player);
    payload.PlayerTO->PiggyBankAmount = player.PiggyBankAmount;
}

// Adds a share of the bet to the piggy bank. This costs the player nothing. Bets of chips don't count.
void SaveShareOfBet(Call& call, const Spin& spin, JsonValue& reply) {
    PlayerStatsTO& player = Account(call).Stats();
    if (const auto level = spin.IsForChips() ? nullptr : Seed(call, player)) {
        const std::int64_t room = std::max<std::int64_t>(0, level->MaxAmount - player.PiggyBankAmount);
        player.PiggyBankAmount += std::min(room, Saturate::Multiply(spin.cost, level->PiggyBankPercent) / 100);
    }
    reply.Merge(JsonValueOf(PiggyBankSlotsSlice{player.PiggyBankAmount}));
}

// How many times the player has paid for breaking his piggy bank although the next break was free. Each break brings a stamp on a card, and
// a full card starts anew. The stamps for these breaks come onto his next card (`Stamp`).
struct LateBreaks {
    int Count = 0;

    FIELDS(LateBreaks, void, Count)
};

bool IsFreeBreakDue(Call& call, const StoreProductVO&) {
    return StampCard{Account(call).Stats().PiggyBankBreakCounter, call.Config().WholeSetting("PiggyBankStampCount")}.IsNextBreakFree();
}

// Gives the player a stamp on his card for breaking his piggy bank. The break that brings the card's last stamp is free. If he pays for a
// break while the free one is due, he gets the stamp for it on his next card.
void Stamp(Call& call, const StoreProductVO& product) {
    std::int64_t& breaks = Account(call).Stats().PiggyBankBreakCounter;
    int& late = call.Player().Get<LateBreaks>()->Count;
    if (product.IsFree()) ++breaks;
    else ++late;
    for (; late > 0 && !IsFreeBreakDue(call, product); --late) ++breaks;
}

// Pays out the player's piggy bank and starts a new one. If he has already broken the bank that he was shown before he paid, he gets the
// coins that it had, and keeps the present one.
void Break(Call& call, Purchase& purchase) {
    PlayerStatsTO& player = Account(call).Stats();
    const List<Ptr<PiggyBankLevelsVO>> levels = Levels(call);
    const auto paidFor = levels.Find([&](const auto& level) { return level->ProductId == purchase.product.Id; });
    Seed(call, player);
    const std::int64_t shown = purchase.shown.BankCoins;
    const bool isNew = player.PiggyBankAmount < shown || (shown > 0 && paidFor && paidFor->Level < player.PiggyBankLevel);
    const std::int64_t saved = isNew ? shown : player.PiggyBankAmount;
    purchase.reply.AmountRewarded = paidFor ? std::min(saved, paidFor->MaxAmount) : saved;
    purchase.hasFirstPurchaseWheel = true;
    Stamp(call, purchase.product);
    if (isNew) return;

    player.PiggyBankAmount -= purchase.reply.AmountRewarded;
    if (levels.Any([&](const auto& level) { return level->Level == player.PiggyBankLevel + 1; })) ++player.PiggyBankLevel;
    Seed(call, player);
}

std::string SetBank(Call& call, const DevCommand::Words& words) {
    PlayerStatsTO& player = Account(call).Stats();
    if (words[0] == "full") player.PiggyBankAmount = Seed(call, player)->MaxAmount;
    else if (words[0] == "breaks") player.PiggyBankBreakCounter = Parse::Long(words[1]).value();
    else if (words[0] == "level") player.PiggyBankLevel = int(Parse::Long(words[1]).value()), player.PiggyBankAmount = 0;
    else Throw("A piggy bank has no " + words[0]);
    return "ok";
}

const PlayerPayloadHook seeded(SeedAtFirstSight);
const SpinHook savings({.answer = SaveShareOfBet});
const ProductKind breaks(StoreRewardSystemEnum::PiggyBank, {.deliver = Break, .isFreeProductDue = IsFreeBreakDue});
const DevCommand piggyCommand("piggy <full|breaks n|level n>", SetBank);

}

}
