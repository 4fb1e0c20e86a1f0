/*
 * Turns records of the chat log into the names, texts and colors that the chat shows.
 * `ChatLine::Of` finds out a record's type and hands it to the function for a member's text, an
 * emote or a notification, which look up config rows and fill localized formats as needed. Some
 * records give no line at all, while a missing jackpot or machine row just shortens the text. The
 * functions at the end format times and look up game titles and pictures, and share no state with
 * the rest.
 */
#include "game/features/clanchat/screen/ChatLine.h"

#include "engine/core/text/Text.h"
#include "framework/core/GlobalConstants.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotPayRecords.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/quests/QuestItemVO.h"
#include "game/features/quests/QuestsRecords.h"
#include "game/lobby/games/GameLauncherVO.h"

namespace Com::Velquor::Corvane {

namespace {

using Notification = ChatClanChatNotificationMsgSTO;

std::string Said(std::string_view key) { return GameEngine::GetLocalizedString(key); }

// The id, not the callsign, decides whether the line is the player's own. It is also kept in the
// line, so that the picture can be found.
ChatLine LineOfMember(const std::string& playerId, const std::string& callsign, std::string text) {
    return {playerId == CorvaneEngine::PlayerId() ? ChatLine::Own : ChatLine::Mate, ClansManager::GetYouOrCallsign(playerId, callsign),
            std::move(text), playerId};
}

// An unknown emote and one of type None give no line. A text emote becomes an ordinary line with
// its localized text; an image emote leaves the text empty and carries its config row instead.
std::optional<ChatLine> LineOfEmote(const NewChatEmoteMessageSTO& message) {
    const Ptr<EmoteInfoVO> emote = RowNamed<EmoteInfoVO>(message.EmoteId);
    const EmoteTypeEnum type = emote ? emote->Type() : EmoteTypeEnum::None;
    if (type == EmoteTypeEnum::None) return std::nullopt;
    ChatLine line = LineOfMember(message.PID, message.Callsign, type == EmoteTypeEnum::Text ? Said(emote->Text) : "");
    if (type == EmoteTypeEnum::Image) line.emote = emote;
    return line;
}

// What the chat says when a member has won a jackpot. If the machine has only one jackpot, its name is left out.
std::string JackpotText(const Notification& news) {
    const auto jackpot = RowNamed<SlotsProgressivesDataVO>(news.ProgressivesVoId);
    const auto machine = RowNamed<SlotsConfigVO>(news.GameId);
    // A missing row leaves its name empty, which the choice below takes as not known.
    const std::string name = jackpot ? Said(jackpot->Title) : "", game = machine ? LobbyTitleOf(machine->GameEnum) : "";
    const std::string amount = IntegerExtensions::FormatWithCommas(news.Amount);
    // A non-empty name also proves that `jackpot` isn't null, so it must be tested first. A
    // jackpot "Major" on a known game gives name, game and amount, and on an unknown game name and
    // amount. One of type `Jackpot` gives game and amount. If the name or the game is missing
    // there, the amount stands alone.
    if (!name.empty() && jackpot->JackpotTypeEnum() != JackpotTypeEnum::Jackpot)
        return game.empty() ? Format(Said("ClansPlayerWonJackpotNoGameName"), name, amount)
                            : Format(Said("ClansPlayerWonJackpot"), name, game, amount);
    return name.empty() || game.empty() ? Format(Said("ClansPlayerWonJackpotValueOnly"), amount)
                                        : Format(Said("ClansPlayerWonJackpotValueOnlyWithGameName"), game, amount);
}

std::string BrokenBankText(const Notification& news) {
    const auto bank = RowOfClanLevel(GameEngine::GetVOList<ClanPiggyBankConfigVO>(), ClansManager::CurrentClanTO()->PiggyBankBrokenAtLevel);
    if (!bank) return "";
    // Each user adds to the chest up to a cap: 12 users at 500 each make 6,000, which a cap of
    // 5,000 cuts to 5,000. The multiplication saturates instead of overflowing, so a huge product
    // still ends at the cap.
    const std::int64_t chest = std::min(Saturate::Multiply(news.NumberOfUsers, bank->ExtraAmountPerBreak), bank->TotalExtraAmountMax);
    // The time left is counted from the message, not from now, so an old message keeps the text it
    // had when it came.
    return Format(Said("ClansBrokenPiggyBankChatMsg"), IntegerExtensions::FormatWithCommas(news.Amount, true),
                  TimeSpanExtensions::ToFriendlyString(DateTimeExtensions::FromUtcMsToLocalDateTime(news.ResetTime) -
                                                       DateTimeExtensions::FromUtcMsToLocalDateTime(news.MsgTime)),
                  IntegerExtensions::FormatWithCommas(chest, true));
}

std::optional<ChatLine> LineOfNotification(const Notification& news) {
    using enum ChatNotificationTypeEnum;
    // For news about one member: his name stands as the sender, and his id brings his picture. The
    // quest news below put a title in the sender's place and leave `memberId` empty.
    const auto ofMember = [&](std::string text) {
        return ChatLine{ChatLine::News, ClansManager::GetYouOrCallsign(news.SenderId, news.Callsign), std::move(text), news.SenderId};
    };
    switch (news.NotificationTypeEnum()) {
    case JackpotWin: return ofMember(JackpotText(news));
    case PurchaseShare: return ofMember(Format(Said("ClansPurchaseShareChatMsg"), IntegerExtensions::FormatWithCommas(news.Amount)));
    case BrokenPiggyBank: return ofMember(BrokenBankText(news));
    case QuestItemComplete: {
        if (news.AchievementId.empty()) return std::nullopt;
        const Ptr<QuestItemVO> task = GameEngine::GetVO<QuestItemVO>(news.AchievementId);
        const std::string points = Format(Said("ClansChatQuestClubPointsEarned"), IntegerExtensions::FormatWithCommas(task->RewardAmount1));
        return ChatLine{ChatLine::News, Said("ClansChatQuestItemComplete"),
                        Format(Said("ClansChatQuestItemCompleteMsg"), Said(task->Title()), task->Words(), points)};
    }
    case QuestComplete:
        if (news.QuestId.empty()) return std::nullopt;
        return ChatLine{ChatLine::News, Said("ClansChatQuestComplete"),
                        Format(Said("ClansChatQuestCompleteMsg"), Said(GameEngine::GetVO<QuestVO>(news.QuestId)->Title),
                               Said("ClansChatQuestCollectInboxReward"))};
    // A type without a case of its own still gives a line, with the member's name and no text.
    default: return ofMember("");
    }
}

}

std::optional<ChatLine> ChatLine::Of(const Ptr<ChatLogRecord>& record) {
    std::optional<ChatLine> line;
    // `line` is assigned only after a conversion has succeeded, so one that throws leaves it
    // empty. A record of none of these four types does the same.
    Guarded([&] {
        if (const auto message = Cast<NewChatMessageSTO>(record)) line = LineOfMember(message->PID, message->Callsign, message->Msg);
        else if (const auto emote = Cast<NewChatEmoteMessageSTO>(record)) line = LineOfEmote(*emote);
        else if (const auto news = Cast<Notification>(record)) line = LineOfNotification(*news);
        else if (const auto ban = Cast<ChatBanPlayerResultSTO>(record)) line = {Ban, ban->BannedPlayerCallsign, Said("ClansPlayerBanned")};
    });
    return line;
}

Color ChatLine::TextColor() const {
    // Indexed by `Voice`, so the order must stay Mate, Own, News, Ban. A new voice needs its color
    // at the same position, or the index runs past the end.
    constexpr Color colors[] = {
        {1, 1, 1, 1}, GlobalConstants::CurrentPlayerHighlightColor, GlobalConstants::CoinEventColor, GlobalConstants::CorvaneSlotsRedColor};
    return colors[voice];
}

std::string ChatMessageTimeString(DateTime time) {
    // Counts calendar days, not spans of 24 hours: a message from 23:50 read at 00:10 is already
    // from yesterday. From two days on, the time of day is dropped.
    const int days = (ServerTime::Now().Date() - time.Date()).Days();
    if (days > 1) return Format("{0} {1}", days, Text::ToLower(Said("DaysAgo")));
    return (days == 1 ? Said("Yesterday") + " " : "") + time.ToString("t");
}

std::string LobbyTitleOf(const std::string& casinoGame) {
    const auto launcher = GameEngine::GetVOList<GameLauncherVO>().Find([&](const auto& row) { return row->CasinoGame == casinoGame; });
    // The row's title is a localization key, not the text to show.
    return launcher ? Said(launcher->Title) : "";
}

std::string ClanMatePicture(const std::string& playerId) {
    // The clan is tested first because the picture is looked up in the current clan's record.
    return ClansManager::IsInClan() ? ClansManager::CurrentClanTO()->GetPictureURLForMember(playerId) : "";
}

}
