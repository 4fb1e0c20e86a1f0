#pragma once
#include "engine/core/Color.h"
#include "engine/core/values/DateTime.h"
#include "game/features/clanchat/ChatRecords.h"
#include "game/features/emotes/EmotesRecords.h"

#include <optional>

namespace Com::Velquor::Corvane {

// The texts and the picture with which the chat shows a message.
struct ChatLine {
    enum Voice { Mate, Own, News, Ban };

    // Returns what the chat shows for a message in its log; nothing if it doesn't show that kind of message, or can't read it.
    static std::optional<ChatLine> Of(const Ptr<ChatLogRecord>& record);
    Color TextColor() const;

    Voice voice = Mate;
    std::string sender, text;
    std::string memberId;   // the member whose picture is shown beside the text
    Ptr<EmoteInfoVO> emote; // shown instead of the text
};

// When a message came, as a text such as "1:05 PM", "Yesterday 1:05 PM" or "3 days ago".
std::string ChatMessageTimeString(DateTime time);
// The title of a game; `casinoGame` is its name in `CasinoGamesEnum`. Empty if the lobby doesn't list the game.
std::string LobbyTitleOf(const std::string& casinoGame);
// Returns the profile picture of a member of the player's clan, or an empty text for anybody else.
std::string ClanMatePicture(const std::string& playerId);

}
