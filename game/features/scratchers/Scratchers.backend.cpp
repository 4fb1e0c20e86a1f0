/*
 * Deals scratch cards to players on the backend, lists them in batch replies, and pays them when
 * the client collects them. Every card is made by the `GrantScratcher` that takes a row; the one
 * that takes a type draws a row first, and `Deal`, the item keeper and the dev command all end
 * there. The row decides the prize: `CollectScratcher` looks up the amount by the row's id and
 * never reads the grid, which only shows the player the result.
 */
#include "game/features/scratchers/Scratchers.backend.h"

#include "backend/ManyDraws.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/values/Random.h"
#include "framework/services/gateway/BatchRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr std::int64_t MostTicketsAtOnce = 100;
// A player's first `FirstCards` cards win at least `FirstCardsLeast` coins each, so that they're worth the celebration.
constexpr std::int64_t FirstCards = 3, FirstCardsLeast = 25'000;

// The player's scratch cards that he hasn't collected yet, the oldest first.
struct ScratchCards {
    List<Ptr<ScratcherTO>> Tickets;
    // Counts all cards dealt so far, including those already collected. It numbers the GUIDs and
    // tells whether a card is among the first ones, so it must not be derived from `Tickets`,
    // which shrinks.
    std::int64_t Dealt = 0;

    FIELDS(ScratchCards, void, Tickets, Dealt)
};

List<Ptr<ScratcherVO>> RowsOf(Call& call, std::string_view type) {
    return call.Config().Rows<ScratcherVO>("Scratchers").Values().Where([&](const auto& row) { return row->ScratcherType == type; });
}

ScratcherTypeEnum TypeOfItem(Call& call, const std::string& itemId) {
    // `None` is skipped because it is the answer for items that aren't scratch cards.
    for (const ScratcherTypeEnum type : ValuesOf<ScratcherTypeEnum>())
        if (type != ScratcherTypeEnum::None && itemId == ScratcherItemId(call, type)) return type;
    return ScratcherTypeEnum::None;
}

// Picks a random row. Each row is half as likely as the one before it.
const ScratcherVO& DrawRow(const List<Ptr<ScratcherVO>>& rows) {
    // Wraps around after the last row. With three rows the chances are therefore 4/7, 2/7 and 1/7.
    // The list must not be empty, as the remainder would divide by zero; the callers check this.
    int drawn = 0;
    while (Random::Shared().Chance(0.5)) drawn = (drawn + 1) % rows.Count();
    return *rows[drawn];
}

// The values under the card's fields: the prize three times, and other prizes at most twice each, so that only the prize wins.
List<std::int64_t> GridFor(Call& call, const ScratcherVO& row) {
    List<std::int64_t> others;
    // Takes each value once and adds it twice, one short of a win. The prize itself is left out,
    // or it would be there more than three times.
    const auto offer = [&](std::int64_t value) {
        if (value != row.RewardAmount && !others.Contains(value))
            others.AddRange(List<std::int64_t>::Filled(ScratcherMatchesToWin - 1, value));
    };
    for (const Ptr<ScratcherVO>& other : RowsOf(call, row.ScratcherType)) offer(other->RewardAmount);
    // Fills up with multiples of the prize if the rows have too few other amounts. With a grid of
    // 9, a prize of 500 and rows of 100, 500 and 1000, there are four values for six places: 1000
    // is already there, so 1500 is added twice. The `max` keeps a prize of 0 from offering 0
    // forever.
    for (int times = 2; others.Count() < row.GridSize - ScratcherMatchesToWin; ++times)
        offer(std::max<std::int64_t>(row.RewardAmount, 1) * times);
    // There may be more values than places, so this shuffle picks which ones are used. The second
    // one, below, spreads the prize, which is in the first three places until then.
    Random::Shared().Shuffle(others);

    auto grid = List<std::int64_t>::Filled(ScratcherMatchesToWin, row.RewardAmount);
    while (grid.Count() < row.GridSize) grid.Add(others.TakeLast());
    Random::Shared().Shuffle(grid);
    return grid;
}

List<Ptr<ScratcherTO>> Deal(Call& call, ScratcherTypeEnum type, std::int64_t count, ScratcherWinSourceEnum source) {
    // Checked before the first card is dealt, so a refused count changes nothing. Zero is allowed
    // and gives an empty list.
    if (count < 0 || count > MostTicketsAtOnce) Throw(Format("{0} scratch cards cannot be dealt", count));
    List<Ptr<ScratcherTO>> tickets;
    while (tickets.Count() < count) tickets.Add(GrantScratcher(call, type, source));
    return tickets;
}

std::int64_t CountTickets(Call& call, const std::string& itemId) {
    const std::string type(NameOf(TypeOfItem(call, itemId)));
    return call.Player().Peek<ScratchCards>().Tickets.Count([&](const Ptr<ScratcherTO>& ticket) { return ticket->ScratcherType == type; });
}

CollectScratcherServiceResponse CollectScratcher(Call& call, const std::string& scratcherVoId, const std::string& scratcherGUID) {
    // Both ids must match, so a GUID sent with another row's id can't choose a different prize. As
    // the card leaves the list here, a second request for it finds nothing to pay.
    const int taken = call.Player().Get<ScratchCards>()->Tickets.RemoveAll(
        [&](const Ptr<ScratcherTO>& ticket) { return ticket->ScratcherGUID == scratcherGUID && ticket->ScratcherVoId == scratcherVoId; });
    if (taken == 0) RefuseDeviceBehind("The player has no such scratch card");

    Account account(call);
    account.Win(call.Config().Row<ScratcherVO>("Scratchers", scratcherVoId).RewardAmount);
    CollectScratcherServiceResponse reply;
    // The balance after the win, which the client compares with its own.
    reply.PlayerRegularCurrency = account.Stats().RegularCurrency;
    return reply;
}

std::string GiveTicket(Call& call, const DevCommand::Words& words) {
    const auto source = ValueOf<ScratcherWinSourceEnum>(words.At(1, "Admin"));
    // The first word is tried as a row's id, then as a type. A given row skips the draw, and with
    // it the better odds of the first cards.
    const Ptr<ScratcherVO> row = call.Config().Rows<ScratcherVO>("Scratchers").Get(words[0]);
    return ToJson(*(row ? GrantScratcher(call, *row, source) : GrantScratcher(call, ValueOf<ScratcherTypeEnum>(words[0]), source)));
}

// The client calls this by the same two names and passes the row's id before the GUID, so both
// sides must change together.
const ServiceMethod collectScratcher("scratchersService/collectScratcher", CollectScratcher, RunsOnce);
const BatchReplyHook ticketList([](Call& call, BaseBatchResponse& reply) {
    reply.Slices.Add(ScratchersBatchSlice{call.Player().Peek<ScratchCards>().Tickets});
});
// Lets cards be granted and counted like other items. `add` isn't told where they come from, hence
// `Other`, and `Deal` limits the amount to 100 at a time.
const ItemKeeper
    ticketKeeper({.keeps = [](Call& call, const std::string& itemId) { return TypeOfItem(call, itemId) != ScratcherTypeEnum::None; },
                  .count = CountTickets,
                  .add = [](Call& call, const std::string& itemId,
                            std::int64_t amount) { Deal(call, TypeOfItem(call, itemId), amount, ScratcherWinSourceEnum::Other); }});
const DevCommand scratcherCommand("scratcher <type or row> [source]", GiveTicket);

}

// For `Gold`, this reads the setting `GoldScratcherId`.
std::string ScratcherItemId(Call& call, ScratcherTypeEnum type) { return call.Config().Setting(Format("{0}ScratcherId", type)); }

Ptr<ScratcherTO> GrantScratcher(Call& call, ScratcherTypeEnum type, ScratcherWinSourceEnum source) {
    const List<Ptr<ScratcherVO>> rows = RowsOf(call, NameOf(type));
    if (rows.IsEmpty()) Throw(Format("There is no scratch card of the type {0}", type));
    // Read before the new card is counted: true at 0, 1 and 2, false from the fourth card on.
    // Cards dealt in one go are checked one by one, so a new player who gets five has three of
    // them from the better rows.
    const bool isFirst = call.Player().Peek<ScratchCards>().Dealt < FirstCards;
    const List<Ptr<ScratcherVO>> better = rows.Where([&](const auto& row) { return isFirst && row->RewardAmount >= FirstCardsLeast; });
    // A type without a row of at least 25,000 coins draws from all its rows, even for the first
    // cards.
    return GrantScratcher(call, DrawRow(better.IsEmpty() ? rows : better), source);
}

Ptr<ScratcherTO> GrantScratcher(Call& call, const ScratcherVO& row, ScratcherWinSourceEnum source) {
    const Ptr<ScratchCards> cards = call.Player().Get<ScratchCards>();
    // `Dealt` is raised while the GUID is built, so a player's first card ends in "-1" and no
    // number comes twice.
    return cards->Tickets.Add(Create<ScratcherTO>(ScratcherTO{.ScratcherVoId = row.Id,
                                                              .ScratcherGrid = GridFor(call, row),
                                                              .ScratcherGUID = Format("{0}-{1}", call.Player().Id(), ++cards->Dealt),
                                                              .WinSource = std::string(NameOf(source)),
                                                              .ScratcherType = row.ScratcherType}));
}

List<Ptr<ScratcherTO>> GrantWithScratchers(Call& call, const List<Ptr<StorageItemSTO>>& rewards, ScratcherWinSourceEnum source) {
    List<Ptr<ScratcherTO>> tickets;
    for (const Ptr<StorageItemSTO>& reward : rewards) {
        const ScratcherTypeEnum type = TypeOfItem(call, reward->StorageItemId);
        // Cards don't go through the account, as the item keeper would record them as `Other` and
        // not return them.
        if (type == ScratcherTypeEnum::None) Account(call).Grant(reward->StorageItemId, reward->AmountToStore);
        else tickets.AddRange(Deal(call, type, reward->AmountToStore, source));
    }
    return tickets;
}

std::int64_t ScratchAllBut(Call& call, std::int64_t kept, const List<Ptr<StorageItemSTO>>& rewards) {
    std::int64_t coins = 0;
    for (const Ptr<StorageItemSTO>& reward : rewards) {
        // With 12 cards and `kept` 5, seven are scratched and the reward is cut to 5, so the
        // caller can grant the same list afterwards. Rewards with no more than `kept`, or without
        // card rows, stay as they are.
        const std::int64_t count = reward->AmountToStore - kept;
        const List<Ptr<ScratcherVO>> rows =
            count > 0 ? RowsOf(call, NameOf(TypeOfItem(call, reward->StorageItemId))) : List<Ptr<ScratcherVO>>();
        if (rows.IsEmpty()) continue;
        // One draw may stand for several cards, so its prize is multiplied by `times`. These cards
        // are never stored: they don't raise `Dealt`, and get no better odds as first cards.
        DrawForEach(count,
                    [&](std::int64_t times) { coins = Saturate::Add(coins, Saturate::Multiply(DrawRow(rows).RewardAmount, times)); });
        reward->AmountToStore = kept;
    }
    return coins;
}

}
