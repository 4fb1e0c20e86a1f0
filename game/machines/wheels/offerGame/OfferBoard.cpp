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

// An offer is added up prize by prize: the prize lights up, flies to the sum, and the sum counts up. These are the seconds for each step.
constexpr float LitSeconds = 0.2f, FlightSeconds = 0.35f, CountSeconds = 0.4f;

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
    offerCredits.Bind(currentOfferText, CountForm::Plain);
    offerCoins.Bind(offerCoinsText);
    // Forget which offer an earlier game showed last. Only a game that is resumed needs this number.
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

List<std::string> OfferBoard::Offers() const {
    const auto data = machine->Data<OfferSlotDataSTO>();
    return data && data != taken ? data->FeatureStops : List<std::string>();
}

List<int> OfferBoard::StopsOf(int offer) const {
    List<int> stops;
    for (const std::string& part : Text::Split(Offers().At(offer), '@', Text::Empties::Drop))
        if (const auto stop = Parse::Int(part)) stops.Add(*stop);
    return stops;
}

std::int64_t OfferBoard::WorthOfOffer(int offer) const {
    return WorthOf(StopsOf(offer).Select([&](int stop) { return rules.stopOf(stop).value_or(OfferStop()); }));
}

std::int64_t OfferBoard::BestWorth() const {
    std::int64_t best = 0;
    for (const auto& one : positions)
        for (const auto& two : positions)
            for (const auto& three : positions)
                if (one != two && two != three && one != three) best = std::max(best, WorthOf({one->Stop(), two->Stop(), three->Stop()}));
    return best;
}

int OfferBoard::OffersLeft() const {
    const int tryAgains = GameSettings().Get<SettingKind::Int>(machine->Title() + "FeatureTotalOffer");
    return std::min(tryAgains, Offers().Count() - 1) - offerIndex;
}

std::string OfferBoard::AnalyticsParam() const {
    return Format(machine->OwnSetting("FeatureAnalyticsExtraParamPrefix"), offerIndex + 1, CalculateRewardAmount());
}

void OfferBoard::SetOfferIndex(int index) { GameEngine::LocalPlayerDataManager()->SetInt(OfferIndexKey(), offerIndex = index); }

void OfferBoard::StartFeature(std::int64_t factor, Delegate<void(std::int64_t)> onRewarded) {
    ShowPrizes(Saturate::Multiply(machine->Data()->BetMultiplier, factor));
    partOfBetText->SetText(factor > 1 ? Format(GetLocalizedString("OfferPartOfBetTimes"), factor) : GetLocalizedString("OfferPartOfBet"));
    rewarded = std::move(onRewarded);
    // Resumes at the stored offer. Begins with the first one if this game has no offer with that number.
    const int stored = GameEngine::LocalPlayerDataManager()->GetInt(OfferIndexKey());
    SetOfferIndex(Offers().HasIndex(stored) ? stored : 0);
    if (bestOfferText) bestOfferText->SetText(FormatCount(Saturate::Multiply(BestWorth(), coinsPerCredit)));
    choice->SetActive(true);
    animator->SetBool("IsFeatureActive", true);
    Roll();
}

void OfferBoard::Roll() {
    machine->NoteProgress();
    Describe(DescriptionKeyOf(offerIndex));
    ShowRungs(false);
    AudioUtils::PlayAudioClip(machine->OwnSetting("FeatureRollupSoundId"));
}

void OfferBoard::PopulateOffer() {
    if (rewarded) Start(Reveal());
}

// Shows the three prizes of the offer one by one, and adds them up. Multipliers come last.
Routine OfferBoard::Reveal() {
    for (const auto& position : positions) position->Set("IsSelecting", true);
    offersLeftText->SetText(OffersLeft() > 0 ? ToText(OffersLeft()) : GetLocalizedString("GrandCoinCounterFinal"));
    offerCredits.Set(0);
    offerCoins.Set(0);
    counterContainer->SetActive(true);

    List<Ref<OfferPositionView>> prizes;
    for (const int stop : StopsOf(offerIndex))
        if (const auto position = positions.At(std::int64_t(stop) - rules.firstStop)) prizes.Add(position);
    std::ranges::stable_partition(prizes, [](const auto& prize) { return !prize->Stop().isMultiplier; });
    List<OfferStop> caught;
    for (const Ref<OfferPositionView>& prize : prizes) {
        machine->NoteProgress();
        prize->Set("IsSelected", true);
        AudioUtils::PlayAudioClip(GrandCoin::GameSettings().GrandCoinFeatureRewardLightUpSoundId());
        co_await Seconds{LitSeconds};
        flyingPrize->Populate(prize->Stop());
        flyingPrize->ShowWorth(coinsPerCredit);
        flyingPrize->OwnerSceneObject().SetWorldPosition(prize->OwnerSceneObject().WorldPosition());
        flyingPrize->ToggleVisibility(true);
        Tween::MoveWorld(&flyingPrize->OwnerSceneObject(), catcher->WorldPosition(), FlightSeconds).Ease(Ease::InQuad);
        co_await Seconds{FlightSeconds};
        flyingPrize->ToggleVisibility(false);
        animator->SetTrigger(prize->Stop().isMultiplier ? "Multiply" : "Catch");
        caught.Add(prize->Stop());
        offerCredits.CountTo(WorthOf(caught), CountSeconds);
        offerCoins.CountTo(Saturate::Multiply(WorthOf(caught), coinsPerCredit), CountSeconds);
        co_await Seconds{CountSeconds};
    }
    OfferPopulated();
}

void OfferBoard::OfferPopulated() {
    offerCredits.Set(CalculateRewardAmount());
    offerCoins.Set(Saturate::Multiply(CalculateRewardAmount(), coinsPerCredit));
    animator->SetTrigger("Offer");
    ShowRungs(true);
    if (OffersLeft() > 0) SetFeatureButtons(true);
    else CallAfter(finalOfferSeconds, {this, &OfferBoard::TakeOffer});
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
    animator->SetTrigger("Take");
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
    machine->ActiveController()->PayLater(amount);
    std::exchange(rewarded, nullptr)(amount);
    taken = machine->Data<OfferSlotDataSTO>();
    SetOfferIndex(0);
}

// Shows an error, after which the game restarts. The player then sees the same offer again, unless the backend has already paid it.
void OfferBoard::OnFeatureRewardedFailed() {
    ClearPositions();
    machine->ActiveController()->OnGameError();
}

void OfferBoard::Describe(const char* textKey) {
    descriptionText->SetText(GetLocalizedString(textKey));
    descriptionContainer->SetActive(true);
    counterContainer->SetActive(false);
}

void OfferBoard::ShowRungs(bool isOffered) {
    for (int offer = 0; offer < offerRungs.Count(); ++offer) {
        const bool isPassed = offer < offerIndex, isMade = isPassed || (offer == offerIndex && isOffered);
        offerRungs[offer]->SetBool("IsPassed", isPassed);
        offerRungs[offer]->SetBool("IsActive", offer == offerIndex);
        offerRungs[offer]->OwnerSceneObject().Find("amount")->Get<Label>()->SetText(
            isMade ? FormatCount(Saturate::Multiply(WorthOfOffer(offer), coinsPerCredit)) : "");
    }
}

void OfferBoard::SetFeatureButtons(bool isActive) {
    animator->SetBool("IsOffered", isActive);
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
