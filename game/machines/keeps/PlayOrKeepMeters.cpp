#include "framework/services/audio/AudioUtils.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BonusGameRewardView)
COMPONENT(CollectSymbolView)

void PlayThenLive(const Ref<BaseSkeletonAnimationControllerComponent>& skeleton, const std::string& animation) {
    const auto live = [skeleton] { skeleton->Play("Alive", {}, {}, true); };
    skeleton->Play(animation, {}, {skeleton.Get(), live});
}

void BonusGameRewardView::Populate(const BonusGamePayVO& payVo, BonusTier tier, std::int64_t multiplier) {
    symbolCount = payVo.SymbolCount;
    if (symbolCountText) symbolCountText->SetText(FormatCount(symbolCount));
    rewardText->SetText(FormatCount(Saturate::Multiply(payVo.PayOf(tier), multiplier)));
    UpdateState(false, false);
}

void BonusGameRewardView::UpdateState(bool isActive, bool isPassed) {
    animator->SetBool("IsActive", isActive);
    animator->SetBool("IsPassed", isPassed);
}

void CollectSymbolView::Launch() {
    ToggleImage(false);
    launch->Show();
    launch->Play("TrailInitiation", {}, {this, [this] {
                                             if (!staysLaunched) ShowStaticSymbol();
                                         }});
}

void CollectSymbolView::ShowStaticSymbol() {
    launch->Hide();
    ToggleImage(true);
}

void CollectSymbolView::OnReturnedToPool() {
    launch->ClearCurrentOnAnimationCompleteCallback();
    ShowStaticSymbol();
    Base::OnReturnedToPool();
}

void PlayOrKeepMachineView::PopulateBonusGameRewards() {
    const Pays rows = SortedPays();
    const BonusTier running = Record()->BonusGameTypeEnum(), tier = running != BonusTier::None ? running : Logic().GetBonusGameTypeEnum();
    for (int i = 0; i < bonusGameRewardTiles.Count(); ++i) {
        const bool isUsed = rows.HasIndex(i);
        bonusGameRewardTiles[i]->ToggleVisibility(isUsed);
        if (isUsed) bonusGameRewardTiles[i]->Populate(*rows[i], tier, Record()->BonusGameMultiplier);
        if (!isUsed || !bonusMeterMarkers.HasIndex(i)) continue;
        const float share = float(rows[i]->SymbolCount) / float(rows.Last()->SymbolCount);
        const Vec2 meter = bonusCollectMeter->OwnerSceneObject().Size();
        const Vec2 place = meter.y > meter.x ? Vec2{0.5f, share} : Vec2{share, 0.5f};
        bonusMeterMarkers[i]->SetAnchorMin(place);
        bonusMeterMarkers[i]->SetAnchorMax(place);
    }
}

void PlayOrKeepMachineView::UpdateBonusGameRewards(int currentAmount) {
    const auto next = bonusGameRewardTiles.Find([=](const auto& tile) { return tile->SymbolCount() > currentAmount; });
    const auto promise = [&] {
        return Format(GetLocalizedString("PlayOrKeepNextReward"), next->SymbolCount() - currentAmount, next->RewardText()->Text());
    };
    if (nextRewardText) nextRewardText->SetText(next ? promise() : "");
    for (int i = 0; i < bonusGameRewardTiles.Count(); ++i) {
        const bool isReached = currentAmount >= bonusGameRewardTiles[i]->SymbolCount();
        const bool isPassed = i + 1 < bonusGameRewardTiles.Count() && currentAmount >= bonusGameRewardTiles[i + 1]->SymbolCount();
        bonusGameRewardTiles[i]->UpdateState(isReached && !isPassed, isPassed);
    }
}

Ref<Label> PlayOrKeepMachineView::ReachedReward() const {
    const auto reached = bonusGameRewardTiles.At(ReachedStep());
    return reached ? reached->RewardText() : nullptr;
}

int PlayOrKeepMachineView::ReachedStep() const {
    return bonusGameRewardTiles.IndexOf(bonusGameRewardTiles.Find([](const auto& tile) { return tile->IsActive(); }));
}

PlayOrKeepMachineView::Pays PlayOrKeepMachineView::SortedPays() const {
    Pays rows = BonusGamePays();
    std::ranges::stable_sort(rows, {}, [](const Ptr<BonusGamePayVO>& row) { return row->Index; });
    return rows;
}

std::int64_t PlayOrKeepMachineView::GetMaxBonusGameReward(BonusTier tier) const {
    return Saturate::Multiply(SortedPays().Last()->PayOf(tier), Record()->BonusGameMultiplier);
}

std::string PlayOrKeepMachineView::GetBonusGameBadgeString(BonusTier tier) const {
    return GetLocalizedString(Title().append(NameOf(tier)));
}

int PlayOrKeepMachineView::NumberInCurrentMode() const {
    return UseBonusReels() ? Record()->Collected().bonusCount : Logic().NumberCollected();
}

void PlayOrKeepMachineView::UpdateBonusMeter(int amount) {
    bonusNumberText->SetText(ToText(amount));
    bonusCollectMeter->Raise(float(amount));
    UpdateBonusGameRewards(amount);
}

void PlayOrKeepMachineView::UpdateMeter(int amount) {
    if (UseBonusReels()) return UpdateBonusMeter(amount);
    const int target = Logic().NextBonusTarget();
    numberText->SetText(Format("{0}/{1}", amount, target));
    if (totalText) totalText->SetText(ToText(amount));
    collectMeter->SetScale(float(target));
    collectMeter->Raise(float(amount));
    UpdateBonusGameBadge(Logic().Targets().Next(NumberInCurrentMode()));
}

void PlayOrKeepMachineView::ShowBadge(const List<Ref<SceneObject>>& badges, BonusTier tier) {
    for (int i = 0; i < badges.Count(); ++i) badges[i]->SetActive(TierTargets::Tiers[i] == tier);
}

void PlayOrKeepMachineView::UpdateBonusGameBadge(BonusTier tier) { ShowBadge(tierBadges, tier); }

void PlayOrKeepMachineView::PrepareBonusGame(int spins) {
    PopulateBonusGameRewards();
    SetBonusGameNumberOfSpins(spins);
    UpdateBonusMeter(Record()->Collected().bonusCount);
}

void PlayOrKeepMachineView::SetBonusGameNumberOfSpins(int spins) {
    const char* key = spins == 1 ? "BonusSpinsCounterSingle" : "BonusSpinsCounter";
    bonusNumberOfSpinsText->SetText(Format(GetLocalizedString(Title() + key), spins));
}

SymbolViews PlayOrKeepMachineView::SymbolsToCollect() const {
    return IsInStandardGame() ? GetSymbolViewsInResult(Logic().CollectSymbolId()) : SymbolViews();
}

void PlayOrKeepMachineView::Collect(const SymbolViews& symbols, Delegate<void()> done) {
    const Vec2 place = (UseBonusReels() ? bonusCollectionMeterSkeleton : collectionMeterSkeleton)->OwnerSceneObject().WorldPosition();
    const Sequence steps = Sequence::New(this);
    int number = 0;
    scale.Begin(symbols.Count());
    for (const Ref<BaseReelSymbolComponent>& symbol : symbols) {
        ++number;
        AppendFlight(steps, symbol, place, OwnSetting(collectSoundSetting) + ToText(std::min(number, collectSounds)));
        steps.AppendCallback({this, [=, this] { CollectOne(number, symbols.Count()); }}).AppendInterval(pauseSeconds);
    }
    steps.AppendCallback({this, [=, this] {
                              const auto words = CallOutView::Of(*this);
                              if (words && words->IsTelling()) words->WhenTold(done);
                              else done();
                          }});
}

void PlayOrKeepMachineView::AppendFlight(const Sequence& steps, Ref<BaseReelSymbolComponent> symbol, Vec2 place, const std::string& sound) {
    const auto launch = [=, this] {
        NoteProgress();
        AudioUtils::PlayAudioClip(sound);
        Cast<CollectSymbolView>(symbol)->Launch();
    };
    steps.AppendCallback({this, launch}).AppendInterval(launchSeconds);
    if (!flyItem) return;
    const auto takeOff = [=, this] {
        flyItem->SetActive(true);
        flyItem->SetWorldPosition(symbol->SymbolImage()->OwnerSceneObject().WorldPosition());
    };
    steps.AppendCallback({this, takeOff}).AppendInterval(pauseSeconds);
    steps.Append(Tween::MoveWorld(flyItem, place, flySeconds).Ease(flyEase));
    steps.AppendCallback({this, [this] { flyItem->SetActive(false); }});
}

// Adds the `number`-th of this spin's `newSymbols` to the meter. The record already counts all of them.
void PlayOrKeepMachineView::CollectOne(int number, int newSymbols) {
    if (const std::string sound = OwnSetting("TrailAccLandSoundIdPrefix"); !sound.empty())
        AudioUtils::PlayAudioClip(sound + ToText(std::min(number, collectSounds)));
    PlayThenLive(UseBonusReels() ? bonusCollectionMeterSkeleton : collectionMeterSkeleton, "Attention");
    const int stepBefore = ReachedStep();
    UpdateMeter(number + NumberInCurrentMode() - newSymbols);
    scale.Next();
    if (ReachedStep() > stepBefore) OnRewardReached(ReachedStep());
}

void PlayOrKeepMachineView::OnRewardReached(int step) {
    if (step < SortedPays().Count() - 1) return;
    if (const auto words = CallOutView::Of(*this)) words->Tell(GetLocalizedString("PlayOrKeepTopPrize"), Delegate<void()>());
}

}
