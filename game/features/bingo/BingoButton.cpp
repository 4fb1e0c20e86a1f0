#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/features/bingo/BingoManager.h"
#include "game/features/bingo/window/BingoView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

namespace {

// The bingo button of a machine's bottom bar. It shows how many balls the player hasn't seen yet, and opens the bingo window, which closes
// when he leaves the machine.
class BingoButton : public Component {
public:
    static void Join(BaseSlotsHomeView& screen) {
        const Ref<BaseSlotsMachineView> machine = screen.SlotMachineView();
        if (!machine->BottomBarView() || !machine->IsBingoEnabled() || !GameEngine::HasService<BingoManager>()) return;
        SceneObject& button = machine->BottomBarView()->BingoButton()->OwnerSceneObject();
        button.SetActive(true);
        button.GetOrAdd<BingoButton>()->Populate(machine->BottomBarView());
    }

private:
    static Ref<BingoManager> Bingo() { return GameEngine::GetService<BingoManager>(); }

    void Populate(Ref<BottomBarView> bottomBar) {
        bar = std::move(bottomBar);
        bar->BingoButton()->SetOnClick({this, &BingoButton::OnBingoButtonClick});
        GameEngine::AddEventListener(BingoEvents::OnNewNumberDropped, {this, &BingoButton::OnNewBingoNumberDropped});
        GameEngine::AddEventListener(BingoEvents::OnRoundStarted, {this, &BingoButton::OnBingoRoundStarted});
        GameEngine::AddEventListener(BingoEvents::OnRoundEnded, {this, &BingoButton::OnBingoRoundEnded});
        Bingo()->CacheCardData();
        if (Bingo()->IsRoundExpired()) OnBingoRoundEnded();
        else OnNewBingoNumberDropped();
    }

    void OnDestroy() override {
        if (bingoView) bingoView->Destroy();
    }

    void OnBingoButtonClick() {
        AudioUtils::PlayButtonSound();
        Start(OpenWindow());
    }

    Routine OpenWindow() {
        const std::string assetId = "BingoView";
        if (Answer<> loaded; !GameEngine::AssetsManager()->IsAssetLoaded(assetId)) {
            const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
            GameEngine::AssetsManager()->LoadAssetsBatch({assetId}, loaded, {}, true);
            co_await loaded;
            if (!loaded.HasCome()) co_return;
        }
        bingoView = Bingo()->LoadBingoView();
        Show("HasBalls", false);
        Show("IsExpiredSoon", false);
    }

    void OnNewBingoNumberDropped() {
        // The backend ends a round some seconds later than the client, so balls may still drop when the round is over here. They are
        // announced only if the card has won.
        if (Bingo()->IsRoundExpired() && !Bingo()->IsPrizeDue()) return;
        const int count = Bingo()->NewNumbersCount();
        Show("HasBalls", count > 0);
        if (count <= 0) return;
        bar->BingoBallsText()->SetText(std::to_string(count));
        // The button urges the player in the last minute of a round, and also when he must claim a prize before more balls can drop.
        Show("IsExpiredSoon", Bingo()->IsRoundExpiredSoon() || Bingo()->IsPrizeDue());
    }

    void OnBingoRoundStarted() { Show("IsExpired", false), Show("IsExpiredSoon", false); }
    void OnBingoRoundEnded() { Show("IsExpired", true); }
    void Show(std::string_view look, bool isOn) { bar->BingoAnimator()->SetBoolIfActive(look, isOn); }

    Ref<BottomBarView> bar;
    Ref<BingoView> bingoView;
};

const GuestOf<BaseSlotsHomeView> button(BingoButton::Join);

}

}
