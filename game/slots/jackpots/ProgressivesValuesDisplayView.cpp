#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/pooling/BaseObjectPoolManager.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/features/battles/BattlesContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "rules/slots/BetLevels.h"

namespace Com::Velquor::Corvane {

COMPONENT(ProgressivesValuesDisplayView)

using JackpotDisplay = ProgressivesValuesDisplayView;

static void ToggleIfWired(const SceneTarget& part, bool isShown) {
    if (part) part->SetActive(isShown);
}

std::int64_t HighestMultiplierInRoom(const SlotsConfigVO& game) {
    const auto* battles = CorvaneEngine::GameMode() == GameMode::Battle ? GameEngine::FindService<IBattles>() : nullptr;
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    std::int64_t highest = 0;
    int level = Rules::LOBBY_BET_LEVEL_OFFSET;
    for (const std::int64_t multiplier : CorvaneEngine::IsHighRoller() ? game.HighRollerMultipliersList() : game.MultipliersList()) {
        const bool isOpen = (!battles || level <= battles->HighestBetLevel()) &&
                            (!tournaments || tournaments->ShouldShowBetLevel(level, CorvaneEngine::IsInvitational()));
        if (isOpen) highest = std::max(highest, multiplier);
        ++level;
    }
    return highest;
}

bool JackpotDisplay::IsValidComponent() {
    const auto fits = [this](const auto& parts) {
        return parts.IsEmpty() || parts.Contains(nullptr) || parts.Count() == progressiveValueText.Count();
    };
    return Base::IsValidComponent() && fits(progressiveTypeText) && fits(progressiveParents);
}

void JackpotDisplay::Populate(const JackpotDisplayOptions& newOptions) {
    options = newOptions;
    currentMultiplier = MultiplierToShow();
    PopulatePoolVOs();
    if (!std::exchange(isPopulated, true)) {
        progressiveValueText.Reverse();
        progressiveTypeText.Reverse();
        progressiveParents.Reverse();
    }
    ShowSlots();

    if (OwnerMachine()) {
        GameEngine::AddEventListener(SlotsViewEvent::OnBetChanged, {this, &JackpotDisplay::OnBetChanged});
        GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &JackpotDisplay::EndWin});
        // Not every jackpot has a coin shower, so the end of the results counts as well.
        for (const char* told : {SlotsViewEvent::OnCoinShowerDisplayed, SlotsViewEvent::OnAllWinningsDisplayed})
            GameEngine::AddEventListener(told, {this, &JackpotDisplay::ShowWin});
    }
    GameEngine::AddEventListener(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate,
                                 {this, &JackpotDisplay::OnMysteryProgressivesUpdated});
    GameEngine::AddOnUpdateListener({this, &JackpotDisplay::OnFrame});
}

std::int64_t JackpotDisplay::MultiplierToShow() const {
    const auto game = GameEngine::GetVO<SlotsConfigVO>(options.configId);
    if (OwnerMachine() && OwnerMachine()->IsInCompetitiveGame())
        return game->GetMultiplierFromBetLevel(GameEngine::GetService<IBattles>()->BetLevel());
    if (options.multiplier != JackpotDisplayOptions::HighestMultiplier) return options.multiplier;
    if (OwnerMachine()) return OwnerMachine()->ActiveController()->PendingPlayerBetMultiplier();
    return HighestMultiplierInRoom(*game);
}

bool JackpotDisplay::HasMystery() const {
    const auto* mysteries = GameEngine::FindService<MysteryProgressivesManager>();
    return mysteries && !options.suppressMystery && mysteries->HasMysteryProgressive(options.configId, mysteries->CurrentSource());
}

int JackpotDisplay::SlotOf(JackpotTypeEnum type) const {
    return poolVOs.FindIndex([&](const PoolRow& row) { return row->JackpotTypeEnum() == type; });
}

std::int64_t JackpotDisplay::ValueOf(const PoolRow& row) const {
    const double ratio = OwnerMachine() && OwnerMachine()->IsInCompetitiveGame() ? OwnerMachine()->ActiveController()->MinBetRatio() : 1;
    return ProgressivesManager::Get()->WorthAt(row, currentMultiplier, ratio);
}

bool JackpotDisplay::HasValueToShow() const {
    const auto hasValue = [](const PoolRow& row) { return ProgressivesManager::Get()->GetProgressiveTweenedValue(row) > 0; };
    return poolVOs.Any(hasValue) || (HasMystery() && mysteryPoolVO && hasValue(mysteryPoolVO));
}

void JackpotDisplay::PopulatePoolVOs() {
    const auto table = SlotsProgressivesDataConfigController::Get();
    if (!options.suppressStandard) {
        poolVOs = table->GetSpinProgressiveVOsFromPoolId(table->GetSpinProgressivePoolId(options.configId, currentMultiplier));
        poolVOs.Sort([](const PoolRow& a, const PoolRow& b) { return a->DisplayOrder < b->DisplayOrder; });
        poolVOs.Reverse();
    }
    PickMystery();
}

void JackpotDisplay::PickMystery() {
    mysteryPoolVO = nullptr;
    conditionSecond.reset();
    if (!HasMystery()) return;
    const auto mysteries = MysteryProgressivesManager::Get();
    const auto room = MysteryProgressivesManager::CurrentSource();
    mysteryPoolVO = mysteries->GetLargestMysteryProgressivesByGameId(options.configId, room, true);
    mysteryConfig = mysteries->GetMysteryProgressiveConfig(mysteryPoolVO, room);
}

void JackpotDisplay::ShowWin() {
    if (!OwnerMachine()->HasJackpotWins()) return;
    wonRow = OwnerMachine()->WonProgressivesDataVo();
    if (const Ref<Label> value = progressiveValueText.At(poolVOs.IndexOf(wonRow)))
        value->SetText(FormatCount(OwnerMachine()->JackpotWinnings()));
}

void JackpotDisplay::OnBetChanged(const SlotsViewEvent& event) {
    EndWin();
    currentMultiplier = event.PendingBet;
    PopulatePoolVOs();
}

// Hides the slot of a mystery jackpot that has ended, so that its last amount doesn't stay.
void JackpotDisplay::OnMysteryProgressivesUpdated() {
    // Skips displays that wait in the object pool, where the lobby leaves dozens. They are populated anew when they are taken out.
    const Ref<SceneObject> parent = OwnerSceneObject().Parent();
    if (parent && parent->Name() == BaseObjectPoolManager::PoolManagerRootObjectName) return;
    PickMystery();
    ToggleMysterySlot(bool(mysteryPoolVO));
}

void JackpotDisplay::ShowSlots() {
    for (int slot = 0; slot < progressiveValueText.Count(); ++slot) {
        const PoolRow row = poolVOs.At(slot);
        const bool isShown = row && IsJackpotIncludedInDisplay(row->JackpotTypeEnum());
        const Ref<Label> title = progressiveTypeText.At(slot);
        progressiveValueText[slot]->SetText("0");
        if (title && isShown) title->SetText(GetLocalizedString(row->Title));
        for (const SceneTarget& part : std::initializer_list<SceneTarget>{progressiveValueText[slot], title, Slot(slot)})
            ToggleIfWired(part, isShown);
    }
    if (mysteryProgressiveValueText) mysteryProgressiveValueText->SetText("0");
    if (mysteryProgressiveTypeText) mysteryProgressiveTypeText->SetText(GetLocalizedString("GameTileProgressiveTileMystery"));
    ToggleMysterySlot(bool(mysteryPoolVO));
}

void JackpotDisplay::ToggleMysterySlot(bool isShown) {
    ToggleIfWired(mysteryProgressiveValueText, isShown);
    ToggleIfWired(mysteryProgressiveTypeText, isShown);
    ToggleIfWired(mysteryProgressiveParent, isShown);
    if (!isShown) ToggleIfWired(mysteryConditionParent, false);
}

void JackpotDisplay::OnFrame(float seconds) {
    if (!IsVisible() || isUpdateStopped) return;
    // The server may send a mystery jackpot's amount later than the jackpot itself. Until then its label is hidden, as it would show 0.
    if (mysteryProgressiveValueText && !mysteryProgressiveValueText->OwnerSceneObject().IsActive() && HasMystery())
        OnMysteryProgressivesUpdated();
    OnUpdate(seconds);
}

void JackpotDisplay::OnUpdate(float) {
    if (poolVOs.IsEmpty() && !mysteryPoolVO) {
        if (OwnerMachine() && OwnerMachine()->IsReadyToSpin() && !HasMystery()) OwnerSceneObject().SetActive(false);
        else PopulatePoolVOs();
        return;
    }
    for (int slot = 0; slot < std::min(progressiveValueText.Count(), poolVOs.Count()); ++slot) {
        if (poolVOs[slot] == wonRow) continue;
        const std::int64_t value = ValueOf(poolVOs[slot]);
        progressiveValueText[slot]->SetText(FormatCount(value));
        OwnerSceneObject().SetActive(value >= 1);
    }
    if (mysteryPoolVO && mysteryProgressiveValueText) ShowMystery();
}

void JackpotDisplay::ShowMystery() {
    mysteryProgressiveValueText->SetText(FormatCount(ProgressivesManager::Get()->GetProgressiveTweenedValue(mysteryPoolVO)));
    OwnerSceneObject().SetActive(true);
    if (!mysteryConditionText || !mysteryConditionParent || !mysteryConfig) return;
    // The text has a countdown in seconds, so it is written once a second.
    const TimeSpan left = mysteryConfig->EndIn();
    const std::int64_t second = left > TimeSpan() ? left.WholeMilliseconds() / 1000 : -1;
    if (std::exchange(conditionSecond, second) != second) hasCondition = WriteConditionText(*mysteryConfig, condition);
    if (!hasCondition) return;
    mysteryConditionText->SetText(condition);
    mysteryConditionParent->SetActive(!condition.empty());
}

}
