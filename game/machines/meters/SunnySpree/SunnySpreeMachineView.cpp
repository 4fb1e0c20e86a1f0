/*
 * Drives the meter that gathers the collected symbols during the free game. When the opening
 * message closes, the first symbol flies from the message to a place above the meter and drops in
 * once the meter has opened. Later symbols come from the results renderer, which calls
 * AddCollectedSymbolToMeter for each and then WidenFullMeter with the new count. On a resume,
 * ShowMode rebuilds the meter at once from the logic's list.
 */
#include "engine/ui/layout/Layout.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/FreeHint.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSettings.h"
#include "game/machines/meters/SunnySpree/SunnySpreeViews.h"

namespace Com::Velquor::Corvane::SunnySpree {

COMPONENT(SunnySpreeCollectedSymbolView)
COMPONENT(SunnySpreeMachineView)

namespace {

// The number of slots at each width of the meter. The last is also the count at which the bag is
// full.
constexpr int SmallMeter = 4, MidMeter = 8, LargeMeter = 11;
// A collected symbol turns to gold in its place on the reels, at `SizeOnReels`, before it flies to the meter.
constexpr float FlightSeconds = 0.5f, GildSeconds = SunnySpreeMachineView::CollectSeconds - FlightSeconds, SizeOnReels = 2.2f;
// The first collected symbol waits above the meter, at `SizeAboveMeter`, until the meter has opened.
constexpr float SizeAboveMeter = 1.5f, OpeningSeconds = 0.8f;

}

void SunnySpreeCollectedSymbolView::Show(const SlotSymbolVO& symbol) {
    const bool isWoman = symbol.Id == GameSettings().SunnySpreeWomanSymbolId();
    womanImage->OwnerSceneObject().SetActive(isWoman);
    symbolImage->OwnerSceneObject().SetActive(!isWoman);
    // The setting is called a prefix but is appended to the asset id.
    if (!isWoman) ImageExtension::LoadSprite(symbolImage, symbol.SpriteAssetId + GameSettings().SunnySpreeGoldSymbolPrefix());
}

void SunnySpreeCollectedSymbolView::Populate(const SlotSymbolVO& symbol) {
    Show(symbol);
    symbolImage->SetAlpha(0);
    // The symbol is fully visible after 0.45 seconds. The woman has an image of her own, which
    // doesn't take part in this fade.
    Tween::Fade(symbolImage, 1, 0.35f).Delay(0.1f);
    Sparkle();
}

SunnySpreeFreeGameLogicController& SunnySpreeMachineView::FreeLogic() const {
    return *Cast<SunnySpreeFreeGameLogicController>(FreeGameLogicController());
}

Vec2 SunnySpreeMachineView::MeterSize(int slots) const {
    // Each slot takes its symbol's width plus 5, and the whole meter 25 more. With a symbol width
    // of 100, four slots make 4 * 105 + 25 = 445. The height stays.
    return {float(slots * (5 + collectedSymbolWidth) + 25), symbolCollectionMeterTransform->Height()};
}

bool SunnySpreeMachineView::IsBagFull() const { return FreeLogic().CollectedSymbolsList().Count() >= LargeMeter; }

// Goes by the logic's list, which already holds all symbols of the spin. If a spin raises it from
// 9 to 11, the hint changes as the first of the two sets off.
void SunnySpreeMachineView::TellHint() { TellFreeHint(*this, IsBagFull() ? "SunnySpreeFullBagHint" : "SunnySpreeFreeHint"); }

void SunnySpreeMachineView::ResetCollectionMeter(int slots) {
    TellHint();
    collectedSymbolsContainer->RemoveAllChildren();
    // Zero slots need a case of their own, as MeterSize(0) would still leave a strip 25 wide.
    symbolCollectionMeterTransform->SetSize(slots == 0 ? Vec2{0, symbolCollectionMeterTransform->Height()} : MeterSize(slots));
}

void SunnySpreeMachineView::Widen(int slots) {
    for (const auto& particles : collectedSymbolMeterParticles) particles->Play();
    const auto rest = [this] {
        for (const auto& particles : collectedSymbolMeterParticles) particles->Stop();
    };
    // The particles play just as long as the meter grows.
    Tween::Size(symbolCollectionMeterTransform, MeterSize(slots), WidenSeconds).Snap().OnComplete({this, rest});
}

bool SunnySpreeMachineView::WidenFullMeter(int symbols) {
    // Tests for the exact count, so the meter widens once at 4 and once at 8, but not at 5. The
    // caller waits for the widening if this returns true.
    if (symbols != SmallMeter && symbols != MidMeter) return false;
    Widen(symbols == SmallMeter ? MidMeter : LargeMeter);
    return true;
}

void SunnySpreeMachineView::AddCollectedSymbolToMeter(const SlotSymbolVO& symbol, std::optional<Vec2> from) {
    const auto view = collectedSymbolTemplate->Instantiate<SunnySpreeCollectedSymbolView>(collectedSymbolsContainer);
    view->Populate(symbol);
    // Without a starting point the symbol simply appears in its slot, with no sound or flight.
    // ShowMode uses this to refill the meter.
    if (!from) return;
    TellHint();
    AudioUtils::PlayAudioClip(GameSettings().SunnySpreeCollectSymbolSoundId());
    // Lays out the meter with its new slot before the symbol's figure is placed. A later layout would move the figure in mid-flight.
    Layout::Rebuild(*collectedSymbolsContainer);
    const auto figure = view->OwnerSceneObject().Find("figure");
    // Only the figure is moved out to the reels, while its view keeps the slot. Flying to {0, 0}
    // therefore brings it home. Delay and flight add up to CollectSeconds, the time that the
    // results renderer waits after the last symbol.
    figure->SetWorldPosition(*from);
    figure->SetScale(SizeOnReels);
    Tween::MoveAnchored(figure, {0, 0}, FlightSeconds).Delay(GildSeconds).Ease(Ease::InOutCubic);
    Tween::Scale(figure, 1, FlightSeconds).Delay(GildSeconds).Ease(Ease::InCubic);
}

// Called when the free game's opening message is closed. The message has shown the first collected symbol. This symbol now flies to the
// meter, which opens. Meanwhile the first free spin already turns.
void SunnySpreeMachineView::OnFreeGamesSequenceComplete() {
    Base::OnFreeGamesSequenceComplete();
    // On a resume, ShowMode fills the meter instead.
    if (IsResuming()) return;
    RequestSpin(); // at once, as the spin would otherwise wait for the hold below
    ResetCollectionMeter(0);
    if (const auto first = FreeLogic().CollectedSymbolsList().At(0)) FetchFromDoors(*first);
    Widen(SmallMeter);
    // The wait of 0.8 seconds outlasts the flight of 0.5, so the symbol has reached its place
    // above the meter when it is taken in.
    CallAfter(OpeningSeconds, Hold("the opening of the meter", {this, &SunnySpreeMachineView::TakeInFirstSymbol}));
}

void SunnySpreeMachineView::FetchFromDoors(const SlotSymbolVO& symbol) {
    const auto view = collectedSymbolTemplate->Instantiate<SunnySpreeCollectedSymbolView>(firstSymbolPlace);
    view->Show(symbol);
    const auto figure = view->OwnerSceneObject().Find("figure"), shown = freeGamesSequenceView->OwnerSceneObject().Find("symbol");
    // Starts with the place and scale of the symbol in the message, so that the figure seems to be
    // that same symbol.
    figure->SetWorldPosition(shown->WorldPosition());
    figure->SetScale(shown->Scale());
    Tween::MoveAnchored(figure, {0, 0}, FlightSeconds).Ease(Ease::InOutCubic);
    Tween::Scale(figure, SizeAboveMeter, FlightSeconds).Ease(Ease::InOutCubic);
}

void SunnySpreeMachineView::TakeInFirstSymbol() {
    const auto view = firstSymbolPlace->GetInChildren<SunnySpreeCollectedSymbolView>();
    // Nothing waits here if the list was empty when the message closed.
    if (!view) return;
    AudioUtils::PlayAudioClip(GameSettings().SunnySpreeCollectSymbolSoundId());
    // Resets the view, not its figure, which is still at SizeAboveMeter and shrinks to 1 below.
    view->OwnerSceneObject().SetParentAndResetTransform(collectedSymbolsContainer);
    view->Sparkle();
    Tween::Scale(view->OwnerSceneObject().Find("figure"), 1, 0.3f).Ease(Ease::OutBack);
}

void SunnySpreeMachineView::ShowMode(MachineMode mode) {
    Base::ShowMode(mode);
    if (mode == MachineMode::Base || !IsResuming()) return;
    const SymbolRows symbols = mode == MachineMode::Free
                                   ? FreeLogic().CollectedSymbolsList()
                                   : Cast<SunnySpreeBonusGameLogicController>(BonusGameLogicController())->CollectedSymbolsList();
    // A meter that is just full has already been widened in play, so 3 symbols give 4 slots, 4
    // give 8, and 8 give 11.
    ResetCollectionMeter(symbols.Count() >= MidMeter ? LargeMeter : symbols.Count() >= SmallMeter ? MidMeter : SmallMeter);
    for (const auto& symbol : symbols) AddCollectedSymbolToMeter(*symbol);
}

}
