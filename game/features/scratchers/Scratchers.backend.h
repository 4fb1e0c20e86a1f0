#pragma once
#include "backend/Call.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Gives scratch cards to players. They are items, so that `Account(call).Grant("GoldScratcher", 1)` gives one, too. The functions here also
// record where a card came from, and return the cards for the reply. The client gets all of its cards with the batch reply.
namespace Com::Velquor::Server {

// Draws a row of that type, each half as likely as the one before it. Throws if the type has no rows.
Ptr<Corvane::ScratcherTO> GrantScratcher(Call& call, Corvane::ScratcherTypeEnum type, Corvane::ScratcherWinSourceEnum source);
Ptr<Corvane::ScratcherTO> GrantScratcher(Call& call, const Corvane::ScratcherVO& row, Corvane::ScratcherWinSourceEnum source);

// Grants rewards of any kind, and returns the scratch cards among them.
List<Ptr<Corvane::ScratcherTO>> GrantWithScratchers(Call& call, const List<Ptr<Pelmont::StorageItemSTO>>& rewards,
                                                    Corvane::ScratcherWinSourceEnum source);

// Reduces `rewards` to at most `kept` scratch cards of each type, and returns the coins that the others would have won.
std::int64_t ScratchAllBut(Call& call, std::int64_t kept, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

std::string ScratcherItemId(Call& call, Corvane::ScratcherTypeEnum type);

}
