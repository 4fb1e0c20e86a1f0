#include "game/features/quests/QuestsRecords.h"

#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/time/ServerTime.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

LASTING_CONFIG_TABLE(Quests, QuestVO)
LASTING_CONFIG_TABLE(QuestsItems, QuestItemVO)

namespace {

DateTime DateOrNever(const std::string& text) {
    return text.empty() ? DateTime::MaxValue() : DateTimeExtensions::UtcDateTimeStringToDate(text);
}

}

int QuestVO::VIPPointsForLevel(int level) const {
    return Parse::Int(Text::Split(VIPPoints, '&', Text::Empties::Drop).At(level)).value_or(0);
}

QuestTypeEnum QuestVO::TypeEnum() const { return MiscUtils::TryParseEnum<QuestTypeEnum>(Type); }
ScratcherTypeEnum QuestVO::ScratcherTypeEnum() const { return MiscUtils::TryParseEnum<Backend::ScratcherTypeEnum>(ScratcherType); }

bool QuestItemVO::HasScratcher() const {
    return MiscUtils::TryParseEnum<ScratcherTypeEnum>(ScratcherType) != ScratcherTypeEnum::None &&
           MiscUtils::TryParseEnum<ScratcherWinTypeEnum>(ScratcherWinType) != ScratcherWinTypeEnum::None;
}

std::string QuestItemVO::Shown(std::int64_t amount) const {
    return TriggerAmount() < 1'000'000 ? FormatCount(amount)
                                       : FormatCount(amount, {.form = CountForm::Short, .decimals = 1, .truncate = true});
}

std::string QuestItemVO::Words() const {
    const std::string task = Format(GameEngine::GetLocalizedString(Description()), Shown(TriggerAmount()));
    // Coins that are bet or won at blackjack don't count for these tasks, so their text says "on spins".
    const bool countsCoins = TriggerSubtype() == "Bet" || TriggerSubtype() == "CoinsWon";
    if (TargetGame.empty()) return countsCoins ? Format(GameEngine::GetLocalizedString("QuestTaskOnSpins"), task) : task;
    // A non-breaking space keeps the machine's name on one line.
    const std::string machine = Text::Replace(GameEngine::GetLocalizedString(TargetGame), " ", "\u00A0");
    return Format(GameEngine::GetLocalizedString("QuestTaskAt"), task, machine);
}

Ptr<QuestItemVO> QuestItemTO::QuestItemVo() const { return RowNamed<QuestItemVO>(AchievementId); }

bool QuestItemTO::IsIdentical(const QuestItemTO& other) const {
    return AchievementId == other.AchievementId && AchievementState == other.AchievementState && Progress == other.Progress &&
           StartTime == other.StartTime && ProgressData == other.ProgressData;
}

Ptr<QuestVO> QuestTO::QuestVo() const { return RowNamed<QuestVO>(QuestId); }

bool QuestTO::IsIdentical(const QuestTO& other) const {
    return QuestId == other.QuestId && QuestState == other.QuestState && EndTime == other.EndTime &&
           std::ranges::equal(QuestItemsTOs, other.QuestItemsTOs, [](const auto& a, const auto& b) { return a->IsIdentical(*b); });
}

DateTime QuestTO::ExpiryDate() const { return DateOrNever(EndTime); }
DateTime QuestTO::StartDate() const { return DateOrNever(StartTime); }
bool QuestTO::IsExpired() const { return ExpiryDate() < ServerTime::UtcNow(); }
std::int64_t QuestTO::ElapsedTimeMinutes() const { return (ServerTime::UtcNow() - StartDate()).WholeMilliseconds() / 60'000; }

Ptr<QuestItemTO> QuestTO::FindItem(std::string_view questItemId) const {
    return QuestItemsTOs.Find([&](const Ptr<QuestItemTO>& item) { return item->AchievementId == questItemId; });
}

int QuestTO::NumberOfQuestItemsWithState(AchievementStateEnum state) const {
    return QuestItemsTOs.Count([state](const Ptr<QuestItemTO>& item) { return item->Is(state); });
}

int QuestTO::NumberOfCompletedQuestItems() const {
    return QuestItemsTOs.Count([](const Ptr<QuestItemTO>& item) { return item->IsAchieved(); });
}

}
