#pragma once
#include "backend/Call.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/features/scratchers/ScratchersRecords.h"

// Scratch cards are items: `Account(call).Grant("GoldScratcher", 1)` deals one. These also say where it came from, and give the tickets for
// a reply that lists them. The client learns of all its tickets from the batch.
namespace Com::Velquor::Server {

// Draws one of the type's rows: each is half as likely as the one before it. Throws for a type without any.
Ptr<Corvane::ScratcherTO> GrantScratcher(Call& call, Corvane::ScratcherTypeEnum type, Corvane::ScratcherWinSourceEnum source);
Ptr<Corvane::ScratcherTO> GrantScratcher(Call& call, const Corvane::ScratcherVO& row, Corvane::ScratcherWinSourceEnum source);

// Grants rewards of any kind, and gives the scratch cards among them.
List<Ptr<Corvane::ScratcherTO>> GrantWithScratchers(Call& call, const List<Ptr<Pelmont::StorageItemSTO>>& rewards,
                                                    Corvane::ScratcherWinSourceEnum source);

// Leaves so many of each type among the rewards, scratches the others unseen, and gives the coins that they bring.
std::int64_t ScratchAllBut(Call& call, std::int64_t kept, const List<Ptr<Pelmont::StorageItemSTO>>& rewards);

std::string ScratcherItemId(Call& call, Corvane::ScratcherTypeEnum type);

}
