#include "engine/ui/layout/Layout.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSettings.h"
#include "game/machines/meters/SunnySpree/SunnySpreeViews.h"

namespace Com::Velquor::Corvane::SunnySpree {

COMPONENT(SunnySpreeCollectedSymbolView)
COMPONENT(SunnySpreeMachineView)

namespace {

constexpr int SmallMeter = 4, MidMeter = 8, LargeMeter = 11;
constexpr float WidenSeconds = 1, PauseSeconds = 1;
// A symbol turns to gold on the reels, as large as it is there, before it flies.
constexpr float GildSeconds = 1, FlightSeconds = 0.6f, SizeOnReels = 2.2f;

}

void SunnySpreeCollectedSymbolView::Populate(const SlotSymbolVO& symbol) {
    const bool isWoman = symbol.Id == GameSettings().SunnySpreeWomanSymbolId();
    womanImage->OwnerSceneObject().SetActive(isWoman);
    symbolImage->OwnerSceneObject().SetActive(!isWoman);
    if (!isWoman) ImageExtension::LoadSprite(symbolImage, symbol.SpriteAssetId + GameSettings().SunnySpreeGoldSymbolPrefix());
    symbolImage->SetAlpha(0);
    Tween::Fade(symbolImage, 1, 0.8f).Delay(0.2f);
    particlesContainer->SetActive(true);
}

SunnySpreeFreeGameLogicController& SunnySpreeMachineView::FreeLogic() const {
    return *Cast<SunnySpreeFreeGameLogicController>(FreeGameLogicController());
}

Vec2 SunnySpreeMachineView::MeterSize(int slots) const {
    return {float(slots * (5 + collectedSymbolWidth) + 25), symbolCollectionMeterTransform->Height()};
}

void SunnySpreeMachineView::ResetCollectionMeter(int slots) {
    collectedSymbolsContainer->RemoveAllChildren();
    symbolCollectionMeterTransform->SetSize(slots == 0 ? Vec2{0, symbolCollectionMeterTransform->Height()} : MeterSize(slots));
}

void SunnySpreeMachineView::Widen(const Sequence& sequence, int slots) {
    const auto toggleSparks = [this](bool isOn) {
        for (const auto& particles : collectedSymbolMeterParticles) isOn ? particles->Play() : particles->Stop();
    };
    sequence.AppendCallback({this, [=] { toggleSparks(true); }})
        .Append(Tween::Size(symbolCollectionMeterTransform, MeterSize(slots), WidenSeconds).Snap())
        .AppendCallback({this, [=] { toggleSparks(false); }})
        .AppendInterval(PauseSeconds);
}

void SunnySpreeMachineView::GrowCollectionSymbolMeter(const Sequence& sequence, int symbols) {
    if (symbols == SmallMeter) Widen(sequence, MidMeter);
    if (symbols == MidMeter) Widen(sequence, LargeMeter);
}

void SunnySpreeMachineView::AddCollectedSymbolToMeter(const SlotSymbolVO& symbol, std::optional<Vec2> from) {
    const auto view = collectedSymbolTemplate->Instantiate<SunnySpreeCollectedSymbolView>(collectedSymbolsContainer);
    view->Populate(symbol);
    if (!from) return;
    AudioUtils::PlayAudioClip(GameSettings().SunnySpreeCollectSymbolSoundId());
    Layout::Rebuild(*collectedSymbolsContainer); // the figure would move along when its slot gets its place
    const auto figure = view->OwnerSceneObject().Find("figure");
    figure->SetWorldPosition(*from);
    figure->SetScale(SizeOnReels);
    Tween::MoveAnchored(figure, {0, 0}, FlightSeconds).Delay(GildSeconds).Ease(Ease::InOutCubic);
    Tween::Scale(figure, 1, FlightSeconds).Delay(GildSeconds).Ease(Ease::InCubic);
}

// The first free spin turns while the meter opens and takes in the symbol that the doors have shown.
void SunnySpreeMachineView::OnFreeGamesSequenceComplete() {
    Base::OnFreeGamesSequenceComplete();
    if (IsResuming()) return;
    ResetCollectionMeter(0);
    const auto addFirst = [this] {
        // A quick first spin may have collected more, which the results will bring.
        if (const auto first = FreeLogic().CollectedSymbolsList().At(0))
            AddCollectedSymbolToMeter(*first, OwnerSceneObject().WorldPosition());
    };
    const Sequence opening = Sequence::New(this);
    Widen(opening, SmallMeter);
    opening.AppendCallback(Hold("the opening of the meter", {this, addFirst}));
}

void SunnySpreeMachineView::ShowMode(MachineMode mode) {
    Base::ShowMode(mode);
    if (mode == MachineMode::Base || !IsResuming()) return;
    const SymbolRows symbols = mode == MachineMode::Free
                                   ? FreeLogic().CollectedSymbolsList()
                                   : Cast<SunnySpreeBonusGameLogicController>(BonusGameLogicController())->CollectedSymbolsList();
    ResetCollectionMeter(symbols.Count() >= MidMeter ? LargeMeter : symbols.Count() >= SmallMeter ? MidMeter : SmallMeter);
    for (const auto& symbol : symbols) AddCollectedSymbolToMeter(*symbol);
}

}
