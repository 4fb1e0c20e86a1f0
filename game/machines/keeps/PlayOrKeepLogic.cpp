#include "game/machines/keeps/PlayOrKeepLogic.h"

#include "engine/core/text/Format.h"
#include "framework/core/extensions/StringExtensions.h"

namespace Com::Velquor::Corvane {

TierTargets PlayOrKeepLogic::Targets() const {
    return TierTargets([&](const std::string& setting) { return StringExtensions::StringToTypeValue<int>(OwnSetting(setting)); });
}

int PlayOrKeepLogic::NumberCollected() const { return Record() ? Record()->Collected().count : 0; }

std::string PlayOrKeepLogic::CollectSymbolId() const {
    const CollectWords words = Record()->Words();
    return OwnSetting(IsBonusSpin() ? words.bonusSymbol : words.symbol);
}

// Starts the bonus game of the tier that the player has reached, such as Silver. Each of its spins tells the backend the tier's name.
void PlayOrKeepLogic::PlayBonusGame(int spins) {
    SetAdditionalParams(std::string(NameOf(GetBonusGameTypeEnum())));
    run = {.left = spins};
}

void PlayOrKeepLogic::SetCurrentSpinData(Ptr<const BaseSlotDataSTO> record) {
    SideBetLogic::SetCurrentSpinData(std::move(record));
    run = SideBetLogic::Run();
    target = Record() ? Record()->Collected().target : 0;
    if (run.left < 1) SetAdditionalParams({});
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
