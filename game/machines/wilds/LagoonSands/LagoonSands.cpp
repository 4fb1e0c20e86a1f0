#include "framework/core/config/ConfigTable.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsLogic.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsReels.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSettings.h"

namespace Com::Velquor::Corvane::LagoonSands {

CONFIG_TABLE(LagoonSandsTriggerSymbolsInfo, LagoonSandsTriggerSymbolsInfoVO)

MACHINE(LagoonSands, LagoonSandsBaseGameLogicController, LagoonSandsFreeGameLogicController)

// At each bet, one fruit, the "trigger symbol", can win the next free game. The chalkboard shows it. After each free game it is another
// fruit's turn, and the progress bar shows which ones have already won. The cocktail glass, which is full during a free game, is only
// decoration.
class LagoonSandsMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        ChangeChalboardSymbolImage();
        ImageExtension::LoadSprite(chalkboardSymbolCounter, GameSettings().LagoonSandsChalkboardSymbolCountSprite());
    }

    void ShowMode(MachineMode mode) override {
        SetProgressBarStatus();
        if (mode != MachineMode::Free) return;
        if (const auto row = TriggerSymbol()) cocktailMeterSkeletonComponent->SetSkin(row->CocktailMeterColor);
        cocktailMeterSkeletonComponent->Play("MeterFill");
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        UpdateChalkboardSymbol();
        SetProgressBarStatus();
    }

    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override {
        return reelIndex != NumberOfReels() - 1 && scattersFound >= GameSettings().LagoonSandsMinTriggerSymbolsCount() - 1;
    }

    // Returns whether turbo mode must wait for reels that turn longer. The base function also returns true if a scatter has landed, but
    // here nearly every spin has one.
    bool SetAnticipationSounds() override {
        return Base::SetAnticipationSounds() && ExtendedReelSpinTimesArr().Any([](int extraMS) { return extraMS > 0; });
    }

    void OnAllReelsStopped() override {
        int rows = 0;
        for (const auto& reel : Reels()) rows = std::max(rows, Cast<LagoonSandsReelView>(reel)->PlayWildTransformAnimation());
        if (rows == 0) return Base::OnAllReelsStopped();
        CallAfter(Cast<LagoonSandsReelView>(Reels().First())->RiseSeconds(rows),
                  Hold("the rising wilds", {this, [this] { Base::OnAllReelsStopped(); }}));
    }

    void OnFreeGameEnded() override {
        Base::OnFreeGameEnded();
        cocktailMeterSkeletonComponent->Play("MeterDeplete");
        SetProgressBarStatus();
    }

    void OnFeatureCompleteSequenceEnded() override {
        UpdateChalkboardSymbol();
        Base::OnFeatureCompleteSequenceEnded();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        chalkboardTransform->SetAnchoredPosition(chalkboardMovePos);
        ChangeChalboardSymbolImage();
        Tween::MoveAnchored(chalkboardTransform, chalkboardInitPos, ResumeSlideSeconds);
    }

private:
    static constexpr float ResumeSlideSeconds = 2;

    Ptr<LagoonSandsStateInfo> State() const {
        return PerBet::Find(ActiveController()->Newest<LagoonSandsSlotDataSTO>()->StateInfoMap.ProgressInfoList, *ActiveController());
    }

    Ptr<LagoonSandsTriggerSymbolsInfoVO> TriggerSymbol() const {
        const std::string id = State()->CurrentTriggerSymbol;
        return GameEngine::GetVO<LagoonSandsTriggerSymbolsInfoVO>(id.empty() ? firstTriggerSymbol : id);
    }

    void SetProgressBarStatus() {
        List<int> used;
        for (const std::string& id : State()->Marked())
            if (const auto row = GameEngine::GetVO<LagoonSandsTriggerSymbolsInfoVO>(id)) used.Add(row->Index);
        for (int slot = 0; slot < progressSymbolsTransform.Count(); ++slot) {
            progressSymbolsTransform[slot]->FindChild("used")->SetActive(used.Contains(slot));
            progressSymbolsTransform[slot]->FindChild("unused")->SetActive(!used.Contains(slot));
        }
    }

    void UpdateChalkboardSymbol() {
        const float seconds = GameSettings().LagoonSandsChalkboardTransitionDuration();
        Sequence::New(this)
            .Append(Tween::MoveAnchored(chalkboardTransform, chalkboardMovePos, seconds))
            .AppendCallback({this, &LagoonSandsMachineView::ChangeChalboardSymbolImage})
            .Append(Tween::MoveAnchored(chalkboardTransform, chalkboardInitPos, seconds))
            .AppendCallback(Hold("the chalkboard", {}));
    }

    void ChangeChalboardSymbolImage() {
        if (const auto row = TriggerSymbol()) ImageExtension::LoadSprite(chalkboardImage, row->ChalkboardSprite);
    }

    Ref<Image> chalkboardImage, chalkboardSymbolCounter;
    Ref<SceneObject> chalkboardTransform;
    Vec2 chalkboardInitPos, chalkboardMovePos;
    // The fruit that can win the free game at a bet that the player has never used, as the id of its row in the table
    // LagoonSandsTriggerSymbolsInfo.
    std::string firstTriggerSymbol;
    Ref<SkeletonAnimationControllerComponent> cocktailMeterSkeletonComponent;
    List<Ref<SceneObject>> progressSymbolsTransform;

    FIELDS(LagoonSandsMachineView, BaseSlotsMachineView, chalkboardImage, chalkboardSymbolCounter, chalkboardTransform, chalkboardInitPos,
           chalkboardMovePos, firstTriggerSymbol, cocktailMeterSkeletonComponent, progressSymbolsTransform)
};

COMPONENT(LagoonSandsMachineView)

}
