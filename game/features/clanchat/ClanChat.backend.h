#pragma once
#include "game/features/clanchat/ChatRecords.h"
#include "game/features/clans/Clans.backend.h"

// What other shares may tell a clan's room.
namespace Com::Velquor::Server {

// News about the calling player goes into the reply, and his client posts it. News about anybody else is posted here.
void NotifyClanChat(Call& call, const Clan& clan, const std::string& memberId, Corvane::ChatNotificationTypeEnum type,
                    const Corvane::ChatNotificationData& data);
// The calling player has done something that is no news in the chat, but that bots of his clan will notice: an occasion of "ClanTalks".
void LetClanNotice(Call& call, const std::string& occasion);

}
