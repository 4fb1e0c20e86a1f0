#pragma once
#include "engine/core/Color.h"
#include "engine/core/values/DateTime.h"
#include "game/features/clanchat/ChatRecords.h"
#include "game/features/emotes/EmotesRecords.h"

#include <optional>

namespace Com::Velquor::Corvane {

// What the chat shows of a record.
struct ChatLine {
    enum Voice { Mate, Own, News, Ban };

    // Empty for a record that is not shown, and for one that throws.
    static std::optional<ChatLine> Of(const Ptr<ChatLogRecord>& record);
    Color TextColor() const;

    Voice voice = Mate;
    std::string sender, text;
    std::string memberId;   // whose picture stands beside it
    Ptr<EmoteInfoVO> emote; // a picture in place of the text
};

// "1:05 PM", "Yesterday 1:05 PM", "3 days ago".
std::string ChatMessageTimeString(DateTime time);
// The title of a game that is named as in CasinoGamesEnum. Empty if the lobby doesn't list it.
std::string LobbyTitleOf(const std::string& casinoGame);
// Empty for somebody who is no member of the player's clan.
std::string ClanMatePicture(const std::string& playerId);

}
