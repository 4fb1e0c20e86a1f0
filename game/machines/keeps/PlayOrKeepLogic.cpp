#include "game/machines/keeps/PlayOrKeepLogic.h"

#include "engine/core/text/Format.h"
#include "framework/core/extensions/StringExtensions.h"

namespace Com::Velquor::Corvane {

TierTargets PlayOrKeepLogic::Targets() const {
    return TierTargets([&](const std::string& setting) { return StringExtensions::StringToTypeValue<int>(OwnSetting(setting)); });
}

int PlayOrKeepLogic::NumberCollected() const { return Record() ? Record()->Collected().count : 0; }

int PlayOrKeepLogic::NextBonusTarget() const { return Record() ? Record()->Collected().target : Targets().Of(BonusTier::Bronze); }

std::string PlayOrKeepLogic::CollectSymbolId() const {
    const CollectWords words = Record()->Words();
    return OwnSetting(IsBonusSpin() ? words.bonusSymbol : words.symbol);
}

bool PlayOrKeepLogic::IsBonusSpin() const { return Record() && Record()->IsBonusSpin; }

bool PlayOrKeepLogic::IsInBonusGame() const {
    return !AdditionalParams().empty() || (Record() && Record()->BonusGameTypeEnum() != BonusTier::None);
}

bool PlayOrKeepLogic::IsBonusGameOver() const {
    return IsBonusSpin() && (Record()->BonusGameReward > 0 || Record()->RemainingBonusGameSpins <= 0);
}

// The target stays until the next reply. What the tier doesn't cost stays on the meter.
void PlayOrKeepLogic::PlayBonusGame() {
    const BonusTier tier = GetBonusGameTypeEnum();
    SetAdditionalParams(std::string(NameOf(tier)));
    Record()->Collected().count -= Targets().Of(tier);
}

void PlayOrKeepLogic::OnPlayerCollectMore() {
    const TierTargets targets = Targets();
    Record()->Collected().target = targets.Of(targets.Next(NumberCollected()));
}

void PlayOrKeepLogic::BonusGameCompleted() {
    SetAdditionalParams({});
    Record()->IsBonusSpin = false;
    Record()->BonusGameType.clear();
    Record()->Collected().bonusCount = 0;
}

SlotPayResults PlayOrKeepLogic::ProcessResult() {
    if (!IsBonusSpin()) return SideBetLogic::ProcessResult();
    if (!IsFatalGameError() && Record()->BonusGameReward > 0) StoreRewardIfApplicable(Coins(Record()->BonusGameReward));
    return {};
}

std::int64_t PlayOrKeepLogic::CurrentSpinMatchesAndAdditionalWinnings() const {
    const std::int64_t reward = Record() ? Record()->BonusGameReward : 0;
    return reward > 0 ? reward : SideBetLogic::CurrentSpinMatchesAndAdditionalWinnings();
}

std::string PlayOrKeepLogic::ExtraAnalyticsParam() const {
    return Record() ? Format("{0}{1}", Record()->Words().analyticsPrefix, NumberCollected()) : "";
}

}
