// The pick before the free game: the player taps a scatter, and it shows the symbol that will have stacks on the reels. The choice makes no
// difference, as any scatter would show that symbol. The others then show symbols that he could have won.
#include "engine/core/values/NonZero.h"
#include "engine/core/values/Random.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartLogic.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::ThroneHeart {

struct ThroneHeartEvent : BaseSlotGameEvent {
    static constexpr const char* OnScatterSymbolsReady = "ThroneHeartEvent.OnScatterSymbolsReady";
    static constexpr const char* OnScatterSymbolPicked = "ThroneHeartEvent.OnScatterSymbolPicked";

    explicit ThroneHeartEvent(std::string_view eventType) : BaseSlotGameEvent(eventType, 0) {}
};

namespace {

Ptr<SlotSymbolVO> ChosenSymbol(const BaseSlotsMachineView& machine) {
    return Cast<ThroneHeartBaseGameLogicController>(machine.BaseGameLogicController())->ChosenSymbolVo();
}

void ShowSymbol(const Ref<Image>& image, const Ptr<SlotSymbolVO>& symbol) {
    if (symbol) ImageExtension::LoadSprite(image, symbol->SpriteAssetId);
}

}

// A scatter that the player can pick before the free game. When he taps it, it shows the symbol that will have stacks on the reels.
class ThroneHeartScatterView : public BaseReelSymbolComponent {
public:
    void Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel) override {
        Base::Populate(symbolVo, std::move(ownerReel));
        scatterButton->SetOnClick({this, &ThroneHeartScatterView::PickScatter});
        Cover();
    }

    void OnReturnedToPool() override {
        Cover();
        Base::OnReturnedToPool();
    }

    void PickScatter() {
        Open(ChosenSymbol(*Machine()), "showSymbol");
        GameEngine::Dispatch<ThroneHeartEvent>(ThroneHeartEvent::OnScatterSymbolPicked);
    }
    // Shows one of the symbols that weren't chosen, after the player has tapped another scatter.
    void ShowOther(const Ptr<SlotSymbolVO>& symbol) { Open(symbol, "showOther"); }
    bool IsOpen() const { return chosenSymbolAnimator->OwnerSceneObject().IsActive(); }

    // Shows the button with which the player picks this scatter. Only scatters in view need it, not those in the pool.
    void ToggleButton(bool isShown) { scatterButton->OwnerSceneObject().SetActive(isShown); }

private:
    void Open(const Ptr<SlotSymbolVO>& symbol, std::string_view trigger) {
        ShowSymbol(chosenSymbolImage, symbol);
        chosenSymbolAnimator->OwnerSceneObject().SetActive(true);
        chosenSymbolAnimator->SetTrigger(trigger);
    }

    void Cover() {
        chosenSymbolAnimator->OwnerSceneObject().SetActive(false);
        ToggleButton(false);
    }

    Ref<Image> chosenSymbolImage;
    Ref<Button> scatterButton;
    Ref<Animator> chosenSymbolAnimator;

    FIELDS(ThroneHeartScatterView, BaseReelSymbolComponent, chosenSymbolImage, scatterButton, chosenSymbolAnimator)
};

// The opening of the free game: the player picks a scatter, and then a message shows how many free spins he has won, and which symbol will
// have stacks on the reels. The clips of `pickAnimator` and `messageAnimator` must call `AnimationComplete` at their end.
class ThroneHeartFreeGamesSequenceView : public BaseFreeGamesSequenceView {
public:
    enum class Step { Start, Pick, CollectSymbol, Congrats, Finish };

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        pickAnimator->OwnerSceneObject().SetActive(false);
    }

    Rows CreateTimetable() override {
        const BaseSlotsMachineView& machine = *OwnerMachineView();
        ShowSymbol(chosenSymbolImage, ChosenSymbol(machine));
        return {{Step::Pick, At(0), Trigger(machine.HomeViewAnimator(), machine.AnimatorFreeGameTriggerName())},
                {Step::Pick, At(0), Active(pickAnimator, true)},
                {Step::Pick, At(0), {this, &ThroneHeartFreeGamesSequenceView::OpenPick}},
                {Step::CollectSymbol, At(0), {this, [this] { ToggleNext(true); }}},
                {Step::CollectSymbol, At(0), Trigger(pickAnimator, "Dismiss")},
                {Step::CollectSymbol, AfterAnimation(), Active(pickAnimator, false)},
                {Step::CollectSymbol, Then(0), Next()},
                {Step::Congrats, At(0), Active(messageAnimator, true)},
                {Step::Congrats, At(0), Music(IntroLoopSoundId())},
                {Step::Congrats, AfterAnimation(), FreshenReels()},
                {Step::Congrats, Then(0), Ready()},
                {Step::Finish, At(0), Trigger(messageAnimator, "Dismiss")},
                {Step::Finish, AfterAnimation(), Active(messageAnimator, false)},
                {Step::Finish, Then(0), Done()}};
    }

private:
    List<Ref<ThroneHeartScatterView>> ScattersInView() const { return ResultSymbols<ThroneHeartScatterView>(OwnerMachineView()->Reels()); }

    void ToggleNext(bool isOn) {
        isOn ? ShowNextButton() : HideNextButton();
        OwnerMachineView()->ToggleNextButtonMode(isOn);
    }

    // Waits until the player has picked a scatter. If there is none in view, goes on at once.
    void OpenPick() {
        BaseSlotsMachineView& machine = *OwnerMachineView();
        ToggleNext(false);
        endPick = machine.Hold("the pick of a scatter", Next(), Waits::ForPlayer);
        GameEngine::AddEventListener(ThroneHeartEvent::OnScatterSymbolPicked,
                                     {this, &ThroneHeartFreeGamesSequenceView::OnScatterSymbolPicked});
        for (const auto& scatter : ScattersInView()) scatter->ToggleButton(true);
        GameEngine::Dispatch<ThroneHeartEvent>(ThroneHeartEvent::OnScatterSymbolsReady);
        if (ScattersInView().IsEmpty()) OnScatterSymbolPicked();
        else if (machine.IsInCompetitiveGame())
            battlePick = CallAfter(GenericAutoDismissMS() / 1000.0, {this, &ThroneHeartFreeGamesSequenceView::PickForPlayer});
    }

    void PickForPlayer() {
        const auto middle = Cast<ThroneHeartScatterView>(OwnerMachineView()->Reels()[2]->GetSymbolView(1));
        (middle ? middle : ScattersInView().First())->PickScatter();
    }

    void OnScatterSymbolPicked() {
        for (const auto& scatter : ScattersInView()) scatter->ToggleButton(false);
        StopWaiting();
        AudioUtils::PlayAudioClip(GameSettings().ThroneHeartBonusPickSoundId());
        std::exchange(endPick, nullptr)();
        ShowOthers();
    }

    // The scatters that the player hasn't picked show the other symbols, each of them equally often.
    void ShowOthers() {
        const auto chosen = ChosenSymbol(*OwnerMachineView());
        const auto others =
            GameSettings().ThroneHeartStackedSymbolIds().Where([&](const std::string& id) { return !chosen || id != chosen->Id; });
        auto thrones = ScattersInView().Where([](const auto& throne) { return !throne->IsOpen(); });
        Random::Shared().Shuffle(thrones);
        for (int i = 0; i < thrones.Count(); ++i)
            thrones[i]->ShowOther(GameEngine::GetVO<SlotSymbolVO>(others[i % NonZero(others.Count())]));
    }

    void StopWaiting() {
        GameEngine::RemoveEventListener(ThroneHeartEvent::OnScatterSymbolPicked,
                                        {this, &ThroneHeartFreeGamesSequenceView::OnScatterSymbolPicked});
        battlePick.Stop();
    }

    Delegate<void()> endPick;
    Running battlePick;

    Ref<Animator> pickAnimator;
    Ref<Image> chosenSymbolImage;

    FIELDS(ThroneHeartFreeGamesSequenceView, BaseFreeGamesSequenceView, pickAnimator, chosenSymbolImage)
};

COMPONENT(ThroneHeartScatterView)
COMPONENT(ThroneHeartFreeGamesSequenceView)

}
