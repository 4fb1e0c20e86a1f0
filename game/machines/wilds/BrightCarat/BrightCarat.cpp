#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/BrightCarat/BrightCaratSettings.h"
#include "game/machines/wilds/BrightCarat/BrightCaratSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::BrightCarat {

// The logic of the base game. It passes the multipliers that the reply names to the symbols, which show them.
class BrightCaratBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

protected:
    void Replace(Shown& shown) const override {
        const auto entry = Data<BrightCaratSlotDataSTO>()->MultiplierMapInfo.Find([&](const auto& info) {
            return info && shown.IsOnStrip(Rules::CellText::Read(info->Location).At(0, {-1}).col, info->ResultIndex);
        });
        if (entry) shown.SetMark(entry->CurrentMultiplier);
    }
};

MACHINE(BrightCarat, BrightCaratBaseGameLogicController)

// A symbol on the reels. It can show a badge with its multiplier.
class BrightCaratReelSymbolView : public BaseReelSymbolComponent {
public:
    static constexpr int winningMultipliers[] = {2, 3, 5};

    bool IsValidComponent() override {
        return multipliersChildObject.Count() == std::ssize(winningMultipliers) && Base::IsValidComponent();
    }

    void ShowMark(std::int64_t mark) override {
        multiplier = std::ranges::count(winningMultipliers, mark) > 0 ? mark : 1;
        multiplierParent->SetActive(multiplier > 1);
        for (int i = 0; i < multipliersChildObject.Count(); ++i) multipliersChildObject[i]->SetActive(winningMultipliers[i] == multiplier);
    }

    // The number on the symbol's badge, or 1 if it has none.
    std::int64_t Multiplier() const { return multiplier; }
    Ref<SceneObject> Badge() const {
        return multipliersChildObject.Find([](const auto& badge) { return badge->IsActive(); });
    }

private:
    std::int64_t multiplier = 1;

    Ref<SceneObject> multiplierParent;
    List<Ref<SceneObject>> multipliersChildObject;

    FIELDS(BrightCaratReelSymbolView, BaseReelSymbolComponent, multiplierParent, multipliersChildObject)
};

// Gems with a badge multiply the wins of which they are part. Before such a win is counted, its badges fly together and show by how much
// they multiply it in all.
class BrightCaratMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        PlayLogo("Idle");
        iconeFiveAnimator->SetBool("isFive", true);
    }

    void StartSpin() override {
        Base::StartSpin();
        PlayLogo("Idle");
    }

    void OnReelStopped(Ref<BaseReelView> reelView) override {
        Base::OnReelStopped(std::move(reelView));
        PlayLogo(Data()->MatchesWins >= 1 ? "animation" : "Idle");
    }

    void PreOnAllReelsStopped() override {
        const Gems gems = MultipliedGems();
        if (gems.IsEmpty() || IsInCompetitiveGame()) return Base::PreOnAllReelsStopped();
        Start(Multiply(gems, Hold("the badges", {this, [this] { Base::PreOnAllReelsStopped(); }})));
    }

private:
    using Gems = List<Ref<BrightCaratReelSymbolView>>;

    static constexpr float FlightSeconds = 0.35f, ReadingSeconds = 0.65f;
    static constexpr int Chimes = 3;

    static std::int64_t Product(const Gems& gems) {
        std::int64_t product = 1;
        for (const auto& gem : gems) product *= gem->Multiplier();
        return product;
    }

    // The symbols whose badges fly together, to show by how much they multiply a win. There is room for only one such number, so these are
    // the symbols of the win that is multiplied most.
    Gems MultipliedGems() const {
        Gems best;
        for (const Ptr<SlotPayResult>& win : CurrentPayResultsList()) {
            Gems gems;
            for (int i = 0; win->LineVO && i < std::min(win->MatchCount, NumberOfReels()); ++i)
                gems.Add(Cast<BrightCaratReelSymbolView>(Reels()[i]->GetSymbolView(win->LineVO->Reels[i])));
            gems = gems.Where([](const auto& gem) { return gem->Multiplier() > 1; });
            if (Product(gems) > Product(best)) best = gems;
        }
        return best;
    }

    Routine Multiply(Gems gems, Delegate<void()> done) {
        std::int64_t product = 1;
        for (int i = 0; i < gems.Count(); ++i) {
            Answer<> arrived;
            Fly(gems[i]->Badge(), arrived);
            co_await arrived;
            flyingBadge->OwnerSceneObject().SetActive(false);
            productText->SetText(Format("×{0}", product *= gems[i]->Multiplier()));
            productAnimator->SetInteger("Badges", std::min(i + 1, Chimes));
        }
        co_await Seconds{IsInTurboMode() ? ReadingSeconds / 2 : ReadingSeconds};
        productAnimator->SetInteger("Badges", 0);
        productAnimator->SetTrigger("Leave");
        done();
    }

    void Fly(const Ref<SceneObject>& badge, Delegate<void()> onArrival) {
        const Ref<SceneObject> flying = &flyingBadge->OwnerSceneObject();
        flyingBadge->SetSprite(badge->Get<Image>()->GetSprite());
        flying->SetActive(true);
        flying->SetWorldPosition(badge->WorldPosition());
        flying->SetScale(1);
        Tween::Scale(flying, 2, FlightSeconds).Ease(Ease::InQuad);
        Tween::MoveWorld(flying, productAnimator->OwnerSceneObject().WorldPosition(), FlightSeconds)
            .Ease(Ease::InQuad)
            .OnComplete(std::move(onArrival));
    }

    void PlayLogo(const char* state) { topLogoSkeletonAnimation->Play(state, {}, {}, true); }

    Ref<Skeleton4AnimationControllerComponent> topLogoSkeletonAnimation;
    Ref<Animator> iconeFiveAnimator, productAnimator;
    Ref<Label> productText;
    Ref<Image> flyingBadge;

    FIELDS(BrightCaratMachineView, BaseSlotsMachineView, topLogoSkeletonAnimation, iconeFiveAnimator, productAnimator, productText,
           flyingBadge)
};

COMPONENT(BrightCaratReelSymbolView)
COMPONENT(BrightCaratMachineView)

}
