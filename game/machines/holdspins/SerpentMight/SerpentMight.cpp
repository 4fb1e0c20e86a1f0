// The machine's tables, rules and reels.
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightMachineView.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSettings.h"

namespace Com::Velquor::Corvane::SerpentMight {

// The client only carries these two along.
PLAIN_ROW(SerpentMightRespinWeightVO, BaseValueObject)
PLAIN_ROW(SerpentMightFreeGamesMultiplierWeightVO, BaseValueObject)

CONFIG_TABLE(SerpentMightPrizeWeights, SerpentMightPrizeWeightVO)
CONFIG_TABLE(SerpentMightRespinWeights, SerpentMightRespinWeightVO)
CONFIG_TABLE(SerpentMightFreeGamesMultiplierWeights, SerpentMightFreeGamesMultiplierWeightVO)

// The strips' placeholder shows what the reply names, and a wild while it names nothing.
template <class Mode> class WithInnerSymbol : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        if (shown.Id() != GameSettings().SerpentMightInnerSymbolId()) return Mode::Replace(shown);
        const std::string& inner = this->template Data<SerpentMightSlotDataSTO>()->InnerSymbolId;
        shown.As(inner.empty() ? this->SlotsConfigVO()->WildSymbolsVOs().First()->Id : inner);
    }
};

// Holds blue and golden orbs.
class SerpentMightBaseGameLogicController : public WithInnerSymbol<HoldSpinLogic<BaseRespinBaseGameLogicController>> {
public:
    using WithInnerSymbol::WithInnerSymbol;

    List<std::string> HeldSymbolIds() const override {
        return {GameSettings().SerpentMightBlueOrbSymbolId(), GameSettings().SerpentMightGoldOrbSymbolId()};
    }
};

using SerpentMightFreeGameLogicController = WithInnerSymbol<BaseFreeGameLogicController>;

MACHINE(SerpentMight, SerpentMightBaseGameLogicController, SerpentMightFreeGameLogicController)

// The third reel turns to gold for one spin, and starts the next one on its ordinary strip.
class SerpentMightReelView : public BaseRespinReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        // Respins may lie between the two spins, so the last reply doesn't tell whether the reel is golden.
        const bool isGolden = reelSymbolsSet.IsEmpty() && ReelNumber() == SerpentMightMachineView::GoldenReel &&
                              OwnerMachineView()->IsInStandardGame() &&
                              currentSymbolsSet == StripIn(GameSettings().SerpentMightGoldFeatureReelSetId());
        Base::Spin(result, isGolden ? StripIn(GameSettings().SerpentMightDefaultBaseSetId()) : reelSymbolsSet, extendTimeByMS, stopSoundId);
    }

private:
    ReelStrip StripIn(const std::string& setId) const { return ActiveController()->GetPositionReelsSymbols(setId)[ReelNumber()]; }

    FIELDS(SerpentMightReelView, BaseRespinReelView)
};

// Any symbol. An orb that respins hold is gripped by claws, which open when it is collected.
class SerpentMightReelSymbolView : public HoldSpinSymbolView {
public:
    bool IsValidComponent() override { return (!isRespinSymbol || clawsImage) && Base::IsValidComponent(); }

    void ToggleClaw(bool isOn) {
        if (clawsImage) clawsImage->SetActive(isOn);
    }

    void Grip() {
        ToggleClaw(IsRespinSymbol());
        if (IsRespinSymbol()) clawsImage->Get<Animator>()->SetTrigger("Grip");
    }

    void ToggleCollectAnimation(bool isEnabled) override {
        Base::ToggleCollectAnimation(isEnabled);
        ToggleClaw(!isEnabled);
    }

    void OnReturnedToPool() override {
        Base::OnReturnedToPool();
        ToggleClaw(false);
    }

private:
    Ref<SceneObject> clawsImage;

    OPTIONAL(clawsImage)
    FIELDS(SerpentMightReelSymbolView, HoldSpinSymbolView, clawsImage)
};

// A cell of the respins, whose claws grip an orb as it lands.
class SerpentMightIndependentReelView : public HoldSpinCellView {
public:
    void MatchSymbol(const std::string& symbolId) override {
        Base::MatchSymbol(symbolId);
        Grip();
    }

protected:
    void StartBounceSequence() override {
        if (IsRespinSymbol()) AudioUtils::PlayAudioClip(GameSettings().SerpentMightSymbolsRespinLandSoundId());
        Grip();
        Base::StartBounceSequence();
    }

private:
    void Grip() { Cast<SerpentMightReelSymbolView>(DisplayedSymbol())->Grip(); }

    FIELDS(SerpentMightIndependentReelView, HoldSpinCellView)
};

COMPONENT(SerpentMightReelView)
COMPONENT(SerpentMightReelSymbolView)
COMPONENT(SerpentMightIndependentReelView)

}
