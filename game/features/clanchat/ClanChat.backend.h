#pragma once
#include "game/features/clanchat/ChatRecords.h"
#include "game/features/clans/Clans.backend.h"

// How other parts of the backend post something in a clan's room.
namespace Com::Velquor::Server {

// Posts news about a member in the clan's chat, such as a jackpot that he has won. If he is the calling player, his client first shows him
// the win, and then posts the news.
void NotifyClanChat(Call& call, const Clan& clan, const std::string& memberId, Corvane::ChatNotificationTypeEnum type,
                    const Corvane::ChatNotificationData& data);
// Lets bots in the calling player's clan comment on something that he has done. `occasion` is one of those in the table ClanTalks.
void LetClanNotice(Call& call, const std::string& occasion);

}
