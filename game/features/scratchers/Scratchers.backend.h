#pragma once
#include "backend/Call.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Gives scratch cards to players. A card is also an item, so `Account(call).Grant("GoldScratcher", 1)` works, too. But these functions also
// record where the card came from, and return it for the reply. The client gets the list of all its cards with the batch reply.
namespace Com::Velquor::Server {

// Gives the player a scratch card. Without a `row`, picks a random one of the `type`: each row is half as likely as the one before it.
// Throws if the type has no rows.
Ptr<Corvane::ScratcherTO> GrantScratcher(Call& call, Corvane::ScratcherTypeEnum type, Corvane::ScratcherWinSourceEnum source);
Ptr<Corvane::ScratcherTO> GrantScratcher(Call& call, const Corvane::ScratcherVO& row, Corvane::ScratcherWinSourceEnum source);

// Grants rewards of any kind, and returns the scratch cards among them.
List<Ptr<Corvane::ScratcherTO>> GrantWithScratchers(Call& call, const List<Ptr<Pelmont::StorageItemSTO>>& rewards,
                                                    Corvane::ScratcherWinSourceEnum source);

// Leaves at most `kept` scratch cards in each of the `rewards`. Scratches the others at once, and returns the coins that they win.
std::int64_t ScratchAllBut(Call& call, std::int64_t kept, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

std::string ScratcherItemId(Call& call, Corvane::ScratcherTypeEnum type);

}
