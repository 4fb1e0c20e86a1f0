#include "engine/core/values/Random.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SugarPaws/SugarPawsSettings.h"
#include "game/machines/wilds/SugarPaws/SugarPawsSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SugarPaws {

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
PLAIN_ROW(SugarPawsWildReelVO, BaseValueObject)
CONFIG_TABLE(SugarPawsWildReels, SugarPawsWildReelVO)

// Counts a cell as wild if a cat has thrown a wild on it. But a scatter below that wild still counts as a scatter.
template <class Mode> class SugarPawsLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        const auto data = this->template Data<SugarPawsSlotDataSTO>();
        if (data && !shown.IsDrawn() && !shown.IsForScatters()) shown.Cells(data->WildMap, GameSettings().SugarPawsWildSymbolId());
    }
};
using SugarPawsBaseGameLogicController = SugarPawsLogic<BaseGameLogicController>;
using SugarPawsFreeGameLogicController = SugarPawsLogic<BaseFreeGameLogicController>;

MACHINE(SugarPaws, SugarPawsBaseGameLogicController, SugarPawsFreeGameLogicController)

// Two cats take turns at throwing wilds onto the turning reels. The reels stop only after the last throw.
class SugarPawsMachineView : public BaseSlotsMachineView {
public:
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        wildsToThrow = ThrownCells();
        if (wildsToThrow.IsEmpty()) return Base::OnSpinResultReadyEvent(event);
        Random::Shared().Shuffle(wildsToThrow);
        StartAvalanche(event);
    }

    // The functions beginning with `Anim` are called by the animation of a throw.

    void AnimPlayAvalancheSound() {
        AudioUtils::PlayAudioClip(GameSettings().SugarPawsAvalancheAudioId());
        for (int i = 0; i < std::min(flyingWilds.Count(), wildsToThrow.Count()); ++i) Fly(flyingWilds[i], wildsToThrow[i]);
    }

    void AnimStickWilds() {
        // Each throw puts two wilds on the reels. A fourth throw is always the last, and puts all that are left there.
        for (int i = 0; !wildsToThrow.IsEmpty() && (i < WildsToAThrow || currentAvalanche == MostThrows); ++i) {
            const Cell cell = wildsToThrow.TakeAt(0);
            Reels()[cell.col]->Covers().Stick(cell.row, GameSettings().SugarPawsWildSymbolId())->PlayLanding();
        }
    }

    void AnimCheckSequenceComplete() {
        if (wildsToThrow.IsEmpty()) std::exchange(onAllThrown, {})();
    }

private:
    static constexpr int WildsToAThrow = 2, MostThrows = 4;
    static constexpr float ThrowSeconds = 2.5f, FlightSeconds = 0.45f, ArcHeight = 1.5f;

    List<Cell> ThrownCells() const {
        const auto data = Data<SugarPawsSlotDataSTO>();
        if (!data) GameEngine::LogError("The reply is no SugarPawsSlotDataSTO");
        return Rules::CellText::Read(data ? data->WildMap : "").Where([&](Cell cell) {
            return Reels().HasIndex(cell.col) && cell.row < Reels()[cell.col]->NumberOfDisplayedSymbols();
        });
    }

    void StartAvalanche(const Ptr<IGameEvent>& event) {
        onAllThrown = Hold("the avalanche", {this, [=, this] { Base::OnSpinResultReadyEvent(event); }});
        currentAvalanche = 0;
        const int throws = std::min((wildsToThrow.Count() + 1) / WildsToAThrow, MostThrows);
        for (int later = 1; later < throws; ++later) CallAfter(later * ThrowSeconds, {this, &SugarPawsMachineView::TriggerAvalanche});
        TriggerAvalanche();
    }

    bool IsLeftCatsThrow() const { return currentAvalanche % 2 == 1; }

    void TriggerAvalanche() {
        const int number = ++currentAvalanche;
        (IsLeftCatsThrow() ? leftCatText : rightCatText)->SetText(GetLocalizedString("SugarPawsAndCashAvalanche" + ToText(number)));
        AudioUtils::PlayAudioClip(number == 1   ? GameSettings().SugarPawsAvalancheVO1Id()
                                  : number == 2 ? GameSettings().SugarPawsAvalancheVO2Id()
                                                : GameSettings().SugarPawsAvalancheVO3Id());
        avalancheAnimator->SetTrigger(IsLeftCatsThrow() ? "TriggerLeftCat" : "TriggerRightCat");
    }

    void Fly(const Ref<SceneObject>& wild, Cell cell) {
        const Vec2 from = (IsLeftCatsThrow() ? leftCat : rightCat)->WorldPosition(),
                   to = Reels()[cell.col]->GetImageWorldRect(cell.row).Center();
        wild->SetWorldPosition(from);
        wild->SetActive(true);
        const auto land = [wild] { wild->SetActive(false); };
        Tween::Path(wild, {(from + to) * 0.5f + Vec2{0, ArcHeight}, to}, FlightSeconds).Ease(Ease::Linear).OnComplete({this, land});
    }

    List<Cell> wildsToThrow;
    Delegate<void()> onAllThrown;
    int currentAvalanche = 0;

    Ref<Animator> avalancheAnimator;
    Ref<Label> leftCatText, rightCatText;
    Ref<SceneObject> leftCat, rightCat;
    List<Ref<SceneObject>> flyingWilds;

    CALLS(SugarPawsMachineView, AnimPlayAvalancheSound, AnimStickWilds, AnimCheckSequenceComplete)
    FIELDS(SugarPawsMachineView, BaseSlotsMachineView, avalancheAnimator, leftCatText, rightCatText, leftCat, rightCat, flyingWilds)
};

COMPONENT(SugarPawsMachineView)

}
