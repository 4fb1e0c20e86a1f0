#include "game/machines/wheels/offerGame/OfferBoard.h"

#include "engine/core/text/Parse.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/data/gateway/BackendService.h"
#include "game/machines/wheels/GrandCoin/GrandCoinSettings.h"

namespace Com::Velquor::Corvane {

COMPONENT(OfferPositionView)
COMPONENT(OfferBoard)

namespace {

constexpr float SecondsPerStop = 1;

const char* DescriptionKeyOf(int offerIndex) {
    constexpr const char* keys[] = {"GrandCoinDescription1", "GrandCoinDescription2", "GrandCoinDescription3", "GrandCoinDescriptionFinal"};
    return keys[std::min(offerIndex, 3)];
}

}

void OfferPositionView::Populate(const OfferStop& value) {
    stop = value;
    multiplierFace->SetActive(stop.isMultiplier);
}

void OfferPositionView::ShowWorth(std::int64_t coinsPerCredit) {
    const auto coins = [&] {
        return FormatCount(Saturate::Multiply(stop.value, coinsPerCredit), {.form = CountForm::Short, .decimals = 1});
    };
    valueText->SetText(stop.isMultiplier ? Format("×{0}", stop.value) : coins());
}

bool OfferBoard::IsValidComponent() {
    return positions.Count() == OfferStop::OnBoard && buttonGlows.Count() == 2 && Base::IsValidComponent();
}

void OfferBoard::Populate(Ref<BaseSlotsMachineView> owner, Rules value) {
    machine = std::move(owner);
    rules = std::move(value);
    for (int i = 0; i < positions.Count(); ++i) positions[i]->Populate(rules.stopOf(rules.firstStop + i).value_or(OfferStop()));
    ShowPrizes(machine->BaseGameLogicController()->PendingPlayerBetMultiplier());
    takeOfferButton->SetOnClick({this, [this] {
                                     AudioUtils::PlayHappyButtonSound();
                                     TakeOffer();
                                 }});
    tryAgainButton->SetOnClick({this, &OfferBoard::TryAgain});
    // Only this device knows the offer's number, and an offer game can end without it: given up, or paid by a reply that got lost.
    if (!machine->IsResuming()) GameEngine::LocalPlayerDataManager()->DeleteEntry(OfferIndexKey());
    Reset();
}

void OfferBoard::ShowPrizes(std::int64_t worthOfCredit) {
    coinsPerCredit = worthOfCredit;
    for (const auto& position : positions) position->ShowWorth(coinsPerCredit);
}

void OfferBoard::Reset() {
    animator->SetBool("IsFeatureActive", false);
    ClearPositions();
    SetFeatureButtons(false);
    choice->SetActive(false);
    Describe(restingTextKey.c_str());
}

// The offers

List<std::string> OfferBoard::Offers() const {
    const auto data = machine->Data<OfferSlotDataSTO>();
    return data ? data->FeatureStops : List<std::string>();
}

List<int> OfferBoard::CurrentStops() const {
    List<int> stops;
    for (const std::string& part : Text::Split(Offers().At(offerIndex), '@', Text::Empties::Drop))
        if (const auto stop = Parse::Int(part)) stops.Add(*stop);
    return stops;
}

std::int64_t OfferBoard::CalculateRewardAmount() const {
    return WorthOf(CurrentStops().Select([&](int stop) { return rules.stopOf(stop).value_or(OfferStop()); }));
}

std::string OfferBoard::AnalyticsParam() const {
    return Format(machine->OwnSetting("FeatureAnalyticsExtraParamPrefix"), offerIndex + 1, CalculateRewardAmount());
}

void OfferBoard::SetOfferIndex(int index) { GameEngine::LocalPlayerDataManager()->SetInt(OfferIndexKey(), offerIndex = index); }

// The game

void OfferBoard::StartFeature(std::int64_t factor, Delegate<void(std::int64_t)> onRewarded, Delegate<void()> onFailed) {
    ShowPrizes(Saturate::Multiply(machine->Data()->BetMultiplier, factor));
    partOfBetText->SetText(factor > 1 ? Format(GetLocalizedString("OfferPartOfBetTimes"), factor) : GetLocalizedString("OfferPartOfBet"));
    rewarded = std::move(onRewarded);
    failed = std::move(onFailed);
    // The stored index may be that of a game which was never finished.
    const int stored = GameEngine::LocalPlayerDataManager()->GetInt(OfferIndexKey());
    SetOfferIndex(Offers().HasIndex(stored) ? stored : 0);
    choice->SetActive(true);
    animator->SetBool("IsFeatureActive", true);
    Roll();
}

void OfferBoard::Roll() {
    machine->NoteProgress();
    Describe(DescriptionKeyOf(offerIndex));
    AudioUtils::PlayAudioClip(machine->OwnSetting("FeatureRollupSoundId"));
}

void OfferBoard::PopulateOffer() {
    if (!rewarded) return;
    for (const auto& position : positions) position->Set("IsSelecting", true);
    const List<int> stops = CurrentStops();
    const Sequence reveal = Sequence::New(this);
    for (int i = 0; i < std::min(stops.Count(), OfferStop::InOffer); ++i) {
        const auto lightUp = [position = positions.At(Saturate::ToInt(std::int64_t(stops[i]) - rules.firstStop))] {
            if (position) position->Set("IsSelected", true);
            AudioUtils::PlayAudioClip(GrandCoin::GameSettings().GrandCoinFeatureRewardLightUpSoundId());
        };
        reveal.AppendCallback({this, lightUp}).AppendInterval(SecondsPerStop);
    }
    reveal.AppendCallback({this, &OfferBoard::OfferPopulated});
}

void OfferBoard::OfferPopulated() {
    const int tryAgains = std::min(GameSettings().Get<SettingKind::Int>(machine->Title() + "FeatureTotalOffer"), Offers().Count() - 1);
    const int offersLeft = tryAgains - offerIndex;
    offersLeftText->SetText(offersLeft > 0 ? ToText(offersLeft) : GetLocalizedString("GrandCoinCounterFinal"));
    currentOfferText->SetText(ToText(CalculateRewardAmount()));
    offerCoinsText->SetText(FormatCount(Saturate::Multiply(CalculateRewardAmount(), coinsPerCredit)));
    counterContainer->SetActive(true);
    descriptionContainer->SetActive(false);

    if (offersLeft > 0) SetFeatureButtons(true);
    else if (finalOfferSeconds > 0) CallAfter(finalOfferSeconds, {this, &OfferBoard::TakeOffer});
    else TakeOffer();
}

void OfferBoard::TryAgain() {
    SetOfferIndex(offerIndex + 1);
    SetFeatureButtons(false);
    ClearPositions();
    animator->SetTrigger("ReplayIntro");
    Roll();
}

void OfferBoard::TakeOffer() {
    machine->NoteProgress();
    SetFeatureButtons(false);
    Velquor::Start(RequestReward());
    animator->SetBool("IsFeatureActive", false);
    if (!keepsTakenOfferLit) ClearPositions();
}

Routine OfferBoard::RequestReward() {
    const BackendService<FeatureRewardSelectionServiceResponse, std::string, int> service{"slotsService", rules.rewardMethod};
    auto reward = service(machine->BaseGameLogicController()->SlotsConfigVO()->Id, offerIndex);
    co_await reward;
    if (reward) OnFeatureRewarded(reward->FeatureRewardAmount);
    else OnFeatureRewardedFailed();
}

void OfferBoard::OnFeatureRewarded(std::int64_t amount) {
    const auto logic = machine->ActiveController();
    const auto data = logic->Data<OfferSlotDataSTO>();
    data->TotalAdditionalPay = Saturate::Add(data->TotalAdditionalPay, amount);
    logic->StoreAdditionalPayIfApplicable(logic->Coins(amount));
    std::exchange(rewarded, nullptr)(amount);
    data->FeatureStops.Clear();
    SetOfferIndex(0);
}

// The error popup restarts the game, which resumes at this offer unless the backend has paid it.
void OfferBoard::OnFeatureRewardedFailed() {
    ClearPositions();
    failed();
    machine->ActiveController()->OnGameError();
}

// What it shows

void OfferBoard::Describe(const char* textKey) {
    descriptionText->SetText(GetLocalizedString(textKey));
    descriptionContainer->SetActive(true);
    counterContainer->SetActive(false);
}

void OfferBoard::SetFeatureButtons(bool isActive) {
    takeOfferButton->SetInteractable(isActive);
    tryAgainButton->SetInteractable(isActive);
    for (const auto& glow : buttonGlows) glow->SetBool("IsGlowing", isActive);
    const std::string flash = machine->OwnSetting("FeatureSelectionButtonFlashSoundId");
    if (isActive) AudioUtils::PlayAudioClip(flash);
    else AudioUtils::StopAudioClip(flash);
}

void OfferBoard::ClearPositions() {
    for (const auto& position : positions) {
        position->Set("IsSelecting", false);
        position->Set("IsSelected", false);
    }
}

}
