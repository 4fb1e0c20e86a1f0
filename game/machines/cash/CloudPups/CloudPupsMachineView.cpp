// The functions that begin each free game are in CloudPupsOpenings.cpp.
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"

#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/CloudPups/CloudPupsSettings.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::CloudPups {

COMPONENT(CloudPupsMachineView)

namespace {

using Record = CloudPupsSlotDataSTO;

const char* IntroOf(const std::string& mode) {
    if (mode == Record::FG_MODE_BUZZSAW) return "SawFeature";
    if (mode == Record::FG_MODE_MANSION) return "HouseFeature";
    return mode == Record::FG_MODE_MEGAHAT ? "HatFeature" : "FeatureWin";
}

std::int64_t SumOf(const Houses& houses, std::int64_t CloudPupsTransferSymbol::*part) {
    std::int64_t sum = 0;
    for (const auto& house : houses) sum = Saturate::Add(sum, (*house).*part);
    return sum;
}

}

void CloudPupsMachineView::OnPopulate() {
    Base::OnPopulate();
    List<Wheel::Place> wedges;
    for (int i = 0; i < std::ssize(Record::WheelModes); ++i) wedges.Add({ToText(i), DegreesPerWedge * float(i)});
    wheel->Lay(wedges);
    for (int i = 0; i < wedges.Count(); ++i) wheel->Wedges()[i]->OwnerSceneObject().Find(Record::WheelModes[i])->SetActive(true);
}

// In the base game, clears the houses that pups have built in the free game. If a free game is resumed, shows its houses again. In a new
// one, `OpenFreeGame` builds the first ones.
void CloudPupsMachineView::ShowMode(MachineMode mode) {
    if (mode == MachineMode::Base) {
        for (const auto& house : AllHouses()) house->Clear();
        RestWheel();
        gate->SetActive(false);
        wolfSkeleton->Hide();
        wheelStage->SetBool("IsVisible", true);
    } else if (IsResuming()) {
        for (const auto& house : ListedHouses()) HouseAt(house->Place())->ShowFrame(house->Level);
        if (Record()->WheelIndex >= 0) wheel->Set(ToText(Record()->WheelIndex));
    }
}

Ref<CloudPupsHouseView> CloudPupsMachineView::HouseAt(Cell cell) const {
    return Reels().HasIndex(cell.col) ? Cast<CloudPupsReelView>(Reels()[cell.col])->GetStickySymbol(cell.row) : nullptr;
}

List<Ref<CloudPupsHouseView>> CloudPupsMachineView::AllHouses() const {
    List<Ref<CloudPupsHouseView>> houses;
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) houses.Add(HouseAt({reel->ReelNumber(), row}));
    return houses;
}

Houses CloudPupsMachineView::ListedHouses() const {
    return Record()->TransferSymbols.Where([&](const auto& house) {
        if (house && HouseAt(house->Place())) return true;
        GameEngine::LogError("[{0}] has no place for a house of its reply", Title());
        return false;
    });
}

void CloudPupsMachineView::StartSpin() {
    for (const auto& symbol : std::exchange(sawnSymbols, {})) symbol->ToggleImage(true);
    for (const auto& house : AllHouses()) house->HideReward();
    if (IsInStandardGame() && !IsFreeGameTriggered() && Record()->WheelIndex >= 0) RestWheel();
    Base::StartSpin();
}

void CloudPupsMachineView::PreOnAllReelsStopped() {
    // The last free spin also pays the coins of all houses on the reels. `CollectHouses` adds them to the win meter afterwards.
    if (IsLastFreeSpin()) ResultsRenderer()->Withhold(TotalAdditionalPay());
    if (!IsInFreeGame() || Record()->TransferSymbols.IsEmpty()) return Base::PreOnAllReelsStopped();
    Start(UpdateStickySymbols(Hold("the houses", {this, [this] { Base::PreOnAllReelsStopped(); }})));
}

void CloudPupsMachineView::OnResultRenderCompleted() {
    ToggleLightBar(false);
    if (!IsLastFreeSpin()) {
        if (IsInStandardGame() && HasJackpotWins()) EndJackpot();
        return Base::OnResultRenderCompleted();
    }
    Start(CollectHouses(Hold("the wolf", {this, [this] { Base::OnResultRenderCompleted(); }})));
}

void CloudPupsMachineView::EndJackpot() {
    if (Record()->IsHyperBonus) {
        ToggleHyperBonusOffer(true);
        RecordSpinResultAnalytics();
    }
}

void CloudPupsMachineView::RestWheel() {
    wheel->ResetWedgesState();
    wheel->Drift(IdleDegreesPerSecond);
}

void CloudPupsMachineView::StartWheelSpin(Delegate<void()> done) { Start(SpinWheel(Hold("the wheel", std::move(done)))); }

Routine CloudPupsMachineView::SpinWheel(Delegate<void()> done) {
    const std::string mode = Record()->FreeGameMode;
    featureIntro->OwnerSceneObject().SetActive(true);
    featureIntro->SetTrigger("FeatureIdle");
    for (const auto& saw : ResultScatters(Reels())) saw->ToggleAnimation(true);
    SwitchSymbolAnimation("Landing");
    wheelStage->SetBool("IsForward", true);
    AudioUtils::PlayAudioClip(GameSettings().CloudPupsWheelSpinSoundId());
    Answer<> stopped;
    wheel->Turn(ToText(Record()->WheelIndex), {.turns = WheelTurns, .seconds = WheelSeconds, .ease = {}}, stopped);
    co_await stopped;

    AudioUtils::PlayAudioClip(GameSettings().CloudPupsFeatureStartSoundId());
    co_await Seconds{0.5};
    const Ref<SceneObject> card = featureIntro->OwnerSceneObject().FindChild(mode);
    if (card) card->SetActive(true);
    featureIntro->SetTrigger("FeatureWin");
    co_await Seconds{1};
    featureIntro->SetTrigger(IntroOf(mode));
    co_await Seconds{2};
    if (card) card->SetActive(false);
    featureIntro->OwnerSceneObject().SetActive(false);
    wheelStage->SetBool("IsForward", false);
    SwitchSymbolAnimation("Win");
    done();
}

void CloudPupsMachineView::SwitchSymbolAnimation(const char* animation) {
    const std::string saw = ActiveSlotsConfigVO()->ScatterSymbolsVOs().First()->Id;
    if (const auto film = GetOffScreenAnimationSceneObject(saw)) film->Get<Skeleton>()->SetAnimation(0, animation, true);
}

Ref<BaseReelSymbolComponent> CloudPupsMachineView::SymbolIn(const CloudPupsTransferSymbol& house) const {
    return Reels()[house.Col]->CurrentResultSymbols()[house.Row];
}

Routine CloudPupsMachineView::UpdateStickySymbols(Delegate<void()> done) {
    Houses houses = ListedHouses();
    houses.Sort([](const auto& a, const auto& b) { return a->Place() < b->Place(); });
    buildings.Begin(houses.Count([&](const auto& house) { return HouseAt(house->Place())->StickyLevel() < house->Level; }));
    for (const auto& house : houses) {
        if (house->IsTarget) continue;
        Routine building = BuildFrame(HouseAt(house->Place()), house->Level);
        co_await building;
        const Cell target{house->TargetCol, house->TargetRow};
        const auto next = house->IsSource ? Record()->GetTransferSymbol(target) : nullptr;
        if (!next || !HouseAt(target)) continue;
        Routine flight = FlyHat(house->Place(), target);
        co_await flight;
        Routine nextBuilding = BuildFrame(HouseAt(target), next->Level);
        co_await nextBuilding;
    }
    if (Record()->FreeGameMode == Record::FG_MODE_MANSION) {
        Routine rents = CollectRents();
        co_await rents;
    }
    done();
}

Routine CloudPupsMachineView::BuildFrame(Ref<CloudPupsHouseView> house, int level) {
    if (house->StickyLevel() >= level) co_return;
    house->BuildFrame(level);
    Routine work = WaitForBuilders(house);
    co_await work;
}

// Plays the sound for building a house, and waits until it is built.
Routine CloudPupsMachineView::WaitForBuilders(Ref<CloudPupsHouseView> house) {
    const CloudPupsSettings settings = GameSettings();
    const std::string sounds[] = {settings.CloudPupsFrameRopeSoundId(), settings.CloudPupsFrameWoodSoundId(),
                                  settings.CloudPupsFrameGoldSoundId()};
    NoteProgress();
    AudioUtils::PlayAudioClip(sounds[house->StickyLevel()]);
    co_await Seconds{house->StickyLevel() == CloudPupsTransferSymbol::GoldLevel ? 1.2 : 1.0};
    co_await Seconds{0.2};
    buildings.Next();
}

Routine CloudPupsMachineView::FlyHat(Cell from, Cell to) {
    const auto centreOf = [&](Cell cell) { return Reels()[cell.col]->GetImageWorldRect(cell.row).Center(); };
    flyingHat->SetActive(true);
    flyingHat->SetWorldPosition(centreOf(from));
    Tween::MoveWorld(flyingHat, centreOf(to), 1);
    co_await Seconds{1};
    flyingHat->SetActive(false);
}

// Shows the rent (`ExtraValue`) that each house has earned so far, and pays all rents after the last free spin. Only the free game
// `FG_MODE_MANSION` has rents.
Routine CloudPupsMachineView::CollectRents() {
    const Houses houses = ListedHouses();
    for (const auto& house : houses) {
        if (house->ExtraValue == 0 || house->IsTarget) continue;
        HouseAt(house->Place())->ShowReward(house->ExtraValue);
        SymbolIn(*house)->ToggleAnimation(true);
    }
    if (!IsLastFreeSpin()) co_return;
    if (const std::int64_t rents = SumOf(houses, &CloudPupsTransferSymbol::ExtraValue); rents > 0) ResultsRenderer()->Bring(rents, 1);
    co_await Seconds{1.5};
    for (const auto& house : houses) {
        HouseAt(house->Place())->HideReward();
        SymbolIn(*house)->ToggleAnimation(false);
    }
}

Routine CloudPupsMachineView::CollectHouses(Delegate<void()> done) {
    ToggleAllSymbolsAnimations(false);
    ResultsRenderer()->ClearAllSymbolsHighlights();
    const Houses houses = ListedHouses().Where([&](const auto& house) { return HouseAt(house->Place())->IsStanding(); });
    buildings.Begin(houses.Count());
    for (const auto& house : houses) {
        SymbolIn(*house)->ToggleImage(false);
        const auto view = HouseAt(house->Place());
        view->BuildHouse();
        Routine building = WaitForBuilders(view);
        co_await building;
    }
    wheelStage->SetBool("IsVisible", false);
    gate->SetActive(true);
    wolfSkeleton->Show();
    co_await Seconds{0.5};

    for (int level = 0; level < CloudPupsTransferSymbol::NUM_OF_LEVELS; ++level) {
        const Houses group = houses.Where([&](const auto& house) { return house->Level == level; });
        if (group.IsEmpty()) continue;
        NoteProgress();
        wolfSkeleton->Play("Huff");
        AudioUtils::PlayAudioClip(GameSettings().CloudPupsWolfPuffSoundId());
        co_await Seconds{1.5};
        poofVfx->SetActive(true);
        AudioUtils::PlayAudioClip(GameSettings().CloudPupsHouseCollapseSoundId());
        for (const auto& house : group) HouseAt(house->Place())->Fall(house->Value);
        ResultsRenderer()->Bring(SumOf(group, &CloudPupsTransferSymbol::Value), 1.5f);
        co_await Seconds{2};
        poofVfx->SetActive(false);
    }
    wolfSkeleton->Play("Idle", {}, {}, true);
    for (const auto& house : houses) SymbolIn(*house)->ToggleImage(true);
    ResultsRenderer()->Bring(ResultsRenderer()->Withheld(), 0);
    done();
}

}
