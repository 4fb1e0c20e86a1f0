#include "game/features/scratchers/window/ScratcherView.h"

#include "engine/animation/Animator.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/scratchers/ScratchersManager.h"
#include "game/features/scratchers/ScratchersSettings.h"
#include "game/features/scratchers/window/ScratcherFieldView.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/settings/SettingsConfigController.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(ScratcherView)

namespace {

// A round brush with a soft and slightly uneven rim.
Ptr<Texture> MakeBrush(int size) {
    const float radius = float(size) / 2;
    List<Color> pixels;
    for (int i = 0; i < size * size; ++i) {
        const Vec2 at = Vec2{float(i % size) + 0.5f - radius, float(i / size) + 0.5f - radius} / radius;
        const float angle = std::atan2(at.y, at.x), rim = 0.95f + 0.03f * std::sin(angle * 11) + 0.02f * std::sin(angle * 23);
        pixels.Add({std::clamp((rim - at.Length()) / 0.2f, 0.f, 1.f), 0, 0, 0});
    }
    const auto brush = Create<Texture>(size, size, "scratcher brush");
    brush->SetPixels(0, 0, size, size, pixels);
    return brush;
}

}

void ScratcherView::OnComponentDestroyed() {
    if (!scratcherVo || !GameEngine::HasService<ITimeManager>()) return;
    AudioUtils::StopAudioClip(GameSettings<ScratchersSettings>().ScratchingSound());
    if (vfxAnimator) vfxAnimator->OwnerSceneObject().Destroy();
    // Puts the card back into the list if another window has replaced this one, such as the store.
    if (auto* manager = GameEngine::FindService<ScratchersManager>(); manager && currentStep < Step::Outro) manager->PutBack(scratcherTo);
}

void ScratcherView::Populate(Delegate<void(Ptr<Withheld>)> closed, Ptr<ScratcherTO> ticket) {
    onClose = std::move(closed);
    scratcherTo = std::move(ticket);
    scratcherVo = GameEngine::GetVO<ScratcherVO>(scratcherTo->ScratcherVoId);
    if (!scratcherVo) Throw(Format("The scratch card [{0}] has no row", scratcherTo->ScratcherVoId));
    const ScratcherTypeEnum type = scratcherVo->ScratcherTypeEnum();

    scratcherBrush = MakeBrush(brushSize);
    ticketContainer->Populate(this);
    ShowFace(type);
    PopulateFields(type, RestoreProgress());
    nextButton->SetOnClick({this, &ScratcherView::OnNextButtonClick});
    revealButton->SetOnClick({this, &ScratcherView::OnRevealClick});
    for (const auto& [event, isClear] : {std::pair(PlayerHUDEvent::OnSettingsDisplayed, false), {PlayerHUDEvent::OnSettingsClosed, true}})
        GameEngine::AddEventListener(event, {this, [this, isShown = isClear] { ToggleTicketBack(isShown); }});

    descriptionText->SetText(GetLocalizedString(ScratchersManager::GetWinSourceLocalizationKey(scratcherTo->WinSourceEnum())));
    rewardText->SetText(GetLocalizedString(scratcherVo->Title));
    FontExtensions::LoadMaterial(rewardText, Format("NotoSerifBold{0}", type));
    instructionText->SetText(Format(GetLocalizedString("ScratcherFindMatches"), ScratcherMatchesToWin));
    AudioUtils::PlayAudioClip(GameSettings<ScratchersSettings>().ScratcherRewarded());
    currentStep = Step::Start;
    NextStep();
}

// The fields of this card that the player scratched before a restart of the game. The device remembers them only for the card that was
// opened last.
List<int> ScratcherView::RestoreProgress() const {
    const auto device = GameEngine::LocalPlayerDataManager();
    const std::string& guid = scratcherTo->ScratcherGUID;
    const std::string saved = device->GetString(LOCAL_DATA_SCRATCHER_FEILDS_KEY);
    if (guid.empty() || device->GetString(LOCAL_DATA_SCRATCHER_GUID_KEY) != guid) {
        device->SetString(LOCAL_DATA_SCRATCHER_FEILDS_KEY, "");
        device->SetString(LOCAL_DATA_SCRATCHER_GUID_KEY, guid);
        return {};
    }
    if (!saved.ends_with(',')) return {};
    return Text::Split(saved, ',', Text::Empties::Drop).Select([](const std::string& index) { return Parse::Int(index).value_or(-1); });
}

void ScratcherView::PopulateFields(ScratcherTypeEnum type, const List<int>& restored) {
    scratcherFieldsContainer->RemoveAllChildren();
    scratcherFields.Clear();
    completedFields.Clear();
    revealedRewards.Clear();
    for (int i = 0; i < scratcherTo->ScratcherGrid.Count(); ++i) {
        const auto field = scratcherFields.Add(scratcherFieldTemplate->Instantiate<ScratcherFieldView>(scratcherFieldsContainer));
        field->OwnerSceneObject().SetName(Format("field{0}", i));
        field->Populate(this, type, scratcherTo->ScratcherGrid[i], i, restored.Contains(i));
        if (restored.Contains(i)) OnFieldCompleted(*field);
    }
}

void ScratcherView::OnPointerDown(Vec2 screenPoint) {
    for (const Ref<ScratcherFieldView>& field : scratcherFields) field->OnPointerDown(screenPoint);
}

void ScratcherView::OnFieldCompleted(const ScratcherFieldView& field) {
    if (completedFields.Contains(field.FieldIndex())) return;
    completedFields.Add(field.FieldIndex());
    ++revealedRewards.Ensure(field.Reward());

    const auto device = GameEngine::LocalPlayerDataManager();
    const std::string saved = device->GetString(LOCAL_DATA_SCRATCHER_FEILDS_KEY), index = std::to_string(field.FieldIndex());
    if (!Text::Split(saved, ',').Contains(index)) device->SetString(LOCAL_DATA_SCRATCHER_FEILDS_KEY, saved + index + ",");
}

bool ScratcherView::IsMatchesFound() const {
    return revealedRewards.Values().Any([](int count) { return count >= ScratcherMatchesToWin; });
}

void ScratcherView::OnPointerUp() {
    if (!isScratchingEnabled || !IsMatchesFound()) return;
    for (const Ref<ScratcherFieldView>& field : scratcherFields)
        if (revealedRewards.Get(field->Reward()) >= ScratcherMatchesToWin) field->TriggerWin();
    isScratchingEnabled = false;
    AudioUtils::PlayAudioClip(GameSettings<ScratchersSettings>().ScratcherMatchSoundId());
    NextStep();
}

void ScratcherView::OnRevealClick() {
    AudioUtils::PlayButtonSound();
    for (const Ref<ScratcherFieldView>& field : scratcherFields) field->Clear();
    OnPointerUp();
}

void ScratcherView::NextStep() {
    autoSkip.Stop();
    isNextButtonInteractionEnabled = false;
    currentStep = Step(int(currentStep) + 1);
    switch (currentStep) {
    case Step::Intro: {
        const auto effect = VFXTemplate->Instantiate<ScratcherVFXView>();
        effect->Populate(scratcherVo->ScratcherTypeEnum());
        vfxAnimator = effect->OwnerSceneObject().Get<Animator>();
        GameEngine::DispatchEvent(ScratchersEvents::OnShown);
        revealButton->SetInteractable(false);
        return OfferNextStep(GameSettings().GenericAutoDismissPopupTimeMS());
    }
    case Step::Scratch:
        nextButton->OwnerSceneObject().SetActive(false);
        sequenceAnimator->SetTrigger("Next");
        vfxAnimator->SetTriggerIfActive("Next");
        return revealButton->SetInteractable(true);
    case Step::Win:
        revealButton->OwnerSceneObject().SetActive(false);
        nextButton->OwnerSceneObject().SetActive(true);
        return OfferNextStep(GameSettings().ShortAutoDismissPopupTimeMS());
    case Step::Outro: InvokeRewards(); [[fallthrough]];
    case Step::Finish: return sequenceAnimator->SetTrigger("Next");
    default: return;
    }
}

void ScratcherView::AnimationComplete() {
    switch (currentStep) {
    case Step::Outro: return OfferNextStep(GameSettings().GenericAutoDismissPopupTimeMS());
    case Step::Scratch: return StartScratching();
    case Step::Finish: return SequenceComplete();
    default: return;
    }
}

void ScratcherView::ToggleTicketBack(bool isShown) {
    if (vfxAnimator) vfxAnimator->OwnerSceneObject().SetActive(isShown);
}

void ScratcherView::StartScratching() {
    if (vfxAnimator) vfxAnimator->OwnerSceneObject().Destroy();
    isScratchingEnabled = true;
    AudioUtils::PlayAudioClip(GameSettings<ScratchersSettings>().ScratchingSound());
    GameEngine::AudioManager()->ChangeClipVolume(GameSettings<ScratchersSettings>().ScratchingSound(), 0);
    OnPointerUp(); // checks for a win, as the player may have scratched the winning fields before a restart of the game
}

void ScratcherView::InvokeRewards() {
    for (const char* key : {LOCAL_DATA_SCRATCHER_GUID_KEY, LOCAL_DATA_SCRATCHER_FEILDS_KEY})
        GameEngine::LocalPlayerDataManager()->DeleteEntry(key);
    FitShowTo(scratcherVo->RewardAmount);
    GameEngine::GetService<ScratchersManager>()->CollectScratcher(scratcherTo, scratcherVo, {this, &ScratcherView::OnCollectAnswered});
    winningsText->SetText("0");
    counting = TweenUtils::TweenNumber(0, scratcherVo->RewardAmount, winningsText);
    AudioUtils::PlayAudioClip(GameSettings<ScratchersSettings>().ScratcherResultSoundId());
}

void ScratcherView::FitShowTo(std::int64_t prize) {
    const double share = double(prize) / double(std::max<std::int64_t>(CorvaneEngine::PlayerStats()->RegularCurrency(), 1));
    const float size = std::clamp(float(1 + 0.3 * std::log10(share * 10 + 1e-6)), 0.4f, 1.f);
    heap->SetScale(size);
    manyCoins->SetActive(size > 0.7f);
}

// Called when the backend has paid the prize or refused it: only now may the player continue. If he closed the window earlier, the backend
// could still list the card, and the window would open again.
void ScratcherView::OnCollectAnswered(bool isPaid) {
    if (isPaid) prize = Create<Withheld>(GameSettings().RegularCurrencyId(), scratcherVo->RewardAmount);
    const bool wantsToGoOn = bool(std::exchange(spinner, {}));
    AnimationComplete();
    if (wantsToGoOn) NextStep();
}

void ScratcherView::SequenceComplete() {
    autoSkip.Stop();
    std::exchange(onClose, {})(std::exchange(prize, {}));
}

void ScratcherView::OnNextButtonClick() {
    const bool lacksOnlyAnswer = currentStep == Step::Outro && !isNextButtonInteractionEnabled && !counting.IsActive();
    if (lacksOnlyAnswer) spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    if (!isNextButtonInteractionEnabled) return;
    AudioUtils::PlayNextButtonSound();
    if (!TweenUtils::FinishCount(counting, *nextButton)) NextStep();
}

void ScratcherView::OfferNextStep(int autoSkipMS) {
    isNextButtonInteractionEnabled = true;
    autoSkip.Stop();
    autoSkip = CallAfter(autoSkipMS / 1000.0, {this, &ScratcherView::NextStep});
}

}
