#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/machine/Anticipation.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr int ScattersForFreeGame = 3;
constexpr float MusicFadeSeconds = 0.5f;

}

int BaseSlotsMachineView::ConfigExtendedSpinTimeMS() const { return GameSettings().WinStreakExtendedSpinTimeMS(); }
float BaseSlotsMachineView::ConfigAnticipationVFXSpinTimeMultiplier() const { return GameSettings().AnticipationVFXSpinTimeMultiplier(); }
float BaseSlotsMachineView::ConfigAnticipationVFXSpinTimeTurboMultiplier() const {
    return GameSettings().AnticipationVFXSpinTimeTurboMultiplier();
}
std::string BaseSlotsMachineView::AnticipationSoundPrefix() const {
    for (const char* name : {"AnticipationSoundPrefix", "AnticipationPrefix", "BonusAttentionSoundIdPrefix", "GoldAttentionPrefix"})
        if (const std::string own = OwnSetting(name); !own.empty()) return own;
    return GameSettings().WinStreakExtendedSoundPrefix();
}

std::string BaseSlotsMachineView::WindUpSoundId() const { return GameSettings().WinStreakWindUpSoundId(); }

int SuspenseMS(const BaseSlotsMachineView& machine) {
    const float stretch = !GameSettings().AnticipationVFXEnabled() ? 1
                          : machine.IsInTurboMode()                ? machine.ConfigAnticipationVFXSpinTimeTurboMultiplier()
                                                                   : machine.ConfigAnticipationVFXSpinTimeMultiplier();
    return Saturate::ToInt(stretch * float(machine.ConfigExtendedSpinTimeMS()));
}

// Whether a pay line runs only through `cells` on the first `reels` reels. On a machine without lines, each of these reels needs just one
// of the cells, in any row.
static bool IsOnLine(const BaseSlotsMachineView& machine, const List<Cell>& cells, int reels) {
    const auto isOn = [&](const Ptr<SlotLineVO>& line) {
        for (int reel = 0; reel < reels; ++reel)
            if (!cells.Contains({reel, line->Reels.At(reel, -1)})) return false;
        return true;
    };
    const std::string& lines = machine.ActiveSlotsConfigVO()->LineSetId;
    if (!lines.empty()) return GameEngine::GetConfigController<SlotLinesSetsConfigController>()->GetSetLines(lines).Any(isOn);
    for (int reel = 0; reel < reels; ++reel)
        if (!cells.Any([&](Cell cell) { return cell.col == reel; })) return false;
    return true;
}

static List<Cell> CellsShowing(const BaseSlotsMachineView& machine, int window, const std::string& symbol) {
    return window == Windows::Main ? machine.ActiveController()->CellsShowing(symbol)
                                   : static_cast<const WindowsMachineView&>(machine).CellsShowing(window, symbol);
}

std::optional<int> WindowWithJackpotLine(const WindowsMachineView& machine) {
    const std::string symbol = machine.OwnSetting("LineJackpotSymbolId");
    if (symbol.empty()) return {};
    for (const int window : machine.SpunWindows())
        if (IsOnLine(machine, CellsShowing(machine, window, symbol), machine.NumberOfReels())) return window;
    return {};
}

static const OwnJackpotRule* OwnRuleOf(const BaseSlotsMachineView& machine) {
    return dynamic_cast<const OwnJackpotRule*>(machine.ActiveController().Get());
}

std::string NearJackpotSymbol(const BaseReelView& reel) {
    const BaseSlotsMachineView& machine = *reel.OwnerMachineView();
    const OwnJackpotRule* own = OwnRuleOf(machine);
    if (!machine.IsInStandardGame()) return own ? own->NearJackpotSymbol(reel.ReelNumber()) : "";
    const auto windows = Cast<WindowsMachineView>(reel.OwnerMachineView());
    const int window = windows ? windows->ExtraWindows().WindowOf(reel) : Windows::Main;
    if (const std::string symbol = machine.OwnSetting("LineJackpotSymbolId"); !symbol.empty()) {
        if (reel.ReelNumber() != machine.NumberOfReels() - 1) return {};
        return IsOnLine(machine, CellsShowing(machine, window, symbol), machine.NumberOfReels() - 1) ? symbol : "";
    }
    if (window != Windows::Main) return {};
    if (own) return own->NearJackpotSymbol(reel.ReelNumber());
    const std::string symbol = machine.OwnSetting("CountJackpotSymbolId");
    if (symbol.empty()) return {};
    const int landed = CellsShowing(machine, window, symbol).Count([&](Cell cell) { return cell.col < reel.ReelNumber(); });
    return FromJson<List<int>>(machine.OwnSetting("CountsBeforeJackpot"))->Contains(landed) ? symbol : "";
}

std::string NextJackpotSymbol(const BaseReelView& reel) {
    const auto windows = Cast<WindowsMachineView>(reel.OwnerMachineView());
    const ReelViews& reels = windows ? windows->ReelsOf(windows->ExtraWindows().WindowOf(reel)) : reel.OwnerMachineView()->Reels();
    const auto next = reels.Find([](const Ref<BaseReelView>& other) { return !other->IsStopped(); });
    return next ? NearJackpotSymbol(*next) : "";
}

static AnticipationPlan PlanWithoutHopes(const BaseSlotsMachineView& machine) {
    return {0, List<int>::Filled(machine.NumberOfReels(), 0), List<std::string>::Filled(machine.NumberOfReels(), "")};
}

static void HopeForJackpot(const BaseSlotsMachineView& machine, AnticipationPlan& plan) {
    const int extraMS = SuspenseMS(machine);
    for (int reel = 1; reel < plan.extraMS.Count(); ++reel) {
        const Ref<BaseReelView> view = machine.Reels()[reel];
        if (plan.extraMS[reel] > plan.extraMS[reel - 1] || NearJackpotSymbol(*view).empty()) continue;
        for (int later = reel; later < plan.extraMS.Count(); ++later) plan.extraMS[later] += extraMS;
        view->SetIsDramaticAnticipation(true);
    }
}

AnticipationPlan PlanAnticipation(const BaseSlotsMachineView& machine) {
    const int extraMS = SuspenseMS(machine), count = machine.NumberOfReels();
    AnticipationPlan plan = PlanWithoutHopes(machine);
    int scatterSounds = 0;
    for (int reel = 0; reel < count; ++reel) {
        if (machine.ShouldExtendSpinTime(reel, plan.scatters)) {
            for (int later = reel; later < count; ++later) plan.extraMS[later] += extraMS;
            // Lets the reel play its suspense animation, but only if it still turns. Otherwise it would play the animation in the next
            // spin.
            const Ref<BaseReelView> view = machine.Reels()[reel];
            if (view->IsSpinning()) view->SetIsDramaticAnticipation(true);
        }
        const int landed = machine.ActiveController()->NumberOfScattersInLastSpin(reel);
        plan.scatters += landed;
        if (!machine.IsPossibleToHitFreeGame(reel, plan.scatters)) break;
        const bool ringsBell = reel == count - 1 && machine.IsFreeGameTriggered();
        if (landed > 0 && !ringsBell && machine.ShouldPlayScatterAnticipationSound(reel, plan.scatters))
            plan.stopSounds[reel] = machine.AnticipationSoundPrefix() + ToText(++scatterSounds);
    }
    HopeForJackpot(machine, plan);
    return plan;
}

bool BaseSlotsMachineView::SetAnticipationSounds() {
    numberOfScatterSoundsPlayed = 0;
    extendedReelSpinTimesArr.Clear();
    overrideReelStopSoundArr.Clear();
    if (!IsInStandardGame() && !OwnRuleOf(*this)) return false;
    AnticipationPlan plan = IsInStandardGame() ? PlanAnticipation(*this) : PlanWithoutHopes(*this);
    if (!IsInStandardGame()) HopeForJackpot(*this, plan);
    if (plan.scatters == 0 && plan.extraMS.Last() == 0) return false;
    extendedReelSpinTimesArr = std::move(plan.extraMS);
    overrideReelStopSoundArr = std::move(plan.stopSounds);
    return true;
}

bool BaseSlotsMachineView::ShouldExtendSpinTime(int reelIndex, int scattersFound) const {
    if (extendsForThirdScatterOnly) return scattersFound == ScattersForFreeGame - 1;
    if (reelIndex == NumberOfReels() - 1 && ActiveSlotsConfigVO()->ScatterConfigTypeEnum() == ScattersConfigTypeEnum::MiddleReels)
        return false;
    return scattersFound >= ScattersForFreeGame - 1;
}

bool BaseSlotsMachineView::IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const {
    if (scattersFound == 1 && reelIndex == NumberOfReels() - 1) return false;
    switch (ActiveSlotsConfigVO()->ScatterConfigTypeEnum()) {
    case ScattersConfigTypeEnum::Special: return false;
    case ScattersConfigTypeEnum::MiddleReels: return scattersFound >= reelIndex;
    case ScattersConfigTypeEnum::AllReels: return scattersFound + NumberOfReels() - reelIndex - 1 >= ScattersForFreeGame;
    case ScattersConfigTypeEnum::Connected:
    case ScattersConfigTypeEnum::FirstReels: return scattersFound > reelIndex;
    default: return true;
    }
}

bool BaseSlotsMachineView::ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const {
    return IsPossibleToHitFreeGame(reelIndex, scattersFound);
}

bool BaseSlotsMachineView::ShouldPlayWindUpSound(Ref<BaseReelView> reel) const {
    if (const auto next = Reels().At(reel->ReelNumber() + 1); !isForcedStop && next && !NearJackpotSymbol(*next).empty()) return true;
    if (isForcedStop || numberOfScatterSoundsPlayed < ScattersForFreeGame - 1) return false;
    const int scatters = ActiveController()->NumberOfScattersInPreceedingReels(reel->ReelNumber(), true);
    if (scatters >= ScattersForFreeGame && ActiveSlotsConfigVO()->ScatterConfigTypeEnum() == ScattersConfigTypeEnum::MiddleReels)
        return false;
    return IsPossibleToHitFreeGame(reel->ReelNumber(), scatters);
}

void BaseSlotsMachineView::PlayReelStopSound(Ref<BaseReelView>, const std::string& overrideStopSoundId) {
    if (!overrideStopSoundId.empty()) ++numberOfScatterSoundsPlayed;
    const auto audio = ActiveSlotsConfigVO()->AudioConfigVO();
    const auto sounds = audio ? audio->StopSoundsVOs() : List<Ptr<IAudioManifestVO>>();
    if (sounds.IsEmpty()) return;
    AudioUtils::PlayAudioClip(overrideStopSoundId.empty() ? sounds[currentStopSoundIndex % sounds.Count()]->AssetId()
                                                          : overrideStopSoundId);
    currentStopSoundIndex = (currentStopSoundIndex + 1) % sounds.Count();
}

void BaseSlotsMachineView::SwitchGameAudio(const Ptr<SlotAudioConfigVO>& audioVO) {
    BaseSlotSymbolsResultRenderer::StopGameMusic();
    if (!audioVO) return;
    if (audioVO->MusicTypeEnum() == SlotGameMusicTypeEnum::Standard) AudioUtils::PlayAudioClip(audioVO->MusicLoopId, MusicFadeSeconds);
    AudioUtils::PlayAudioClip(audioVO->AmbientSound, MusicFadeSeconds);
}

void BaseSlotsMachineView::StartBaseGameAudio() { SwitchGameAudio(baseLogic->SlotsConfigVO()->AudioConfigVO()); }

void BaseSlotsMachineView::SwitchToBonusGameAudio() {
    SwitchGameAudio(ActiveSlotsConfigVO()->AudioConfigVO());
    StartIncrementLoop();
}

void BaseSlotsMachineView::PlayInteractiveSpinMusic() {
    const auto audio = ActiveSlotsConfigVO()->AudioConfigVO();
    if (!audio || audio->MusicTypeEnum() != SlotGameMusicTypeEnum::Interactive) return;
    if (currentInteractiveMusicIndex >= audio->InteractiveMusicLoopsCount) currentInteractiveMusicIndex = 0;
    GameEngine::AudioManager()->ChangeMusicLoop(audio->InteractiveMusicLoopsNamePrefix + ToText(++currentInteractiveMusicIndex), 0.2f);
}

std::string BaseSlotsMachineView::IncrementLoopId() const { return IsInFreeGame() ? OwnSetting("FreeGameIncrementLoopSoundId") : ""; }

void BaseSlotsMachineView::StartIncrementLoop() {
    const std::string loop = IncrementLoopId();
    if (loop.empty()) return;
    AudioUtils::PlayAudioClip(loop);
    GameEngine::AudioManager()->ToggleMute(loop, true);
}

}
