#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightMachineView.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSettings.h"

namespace Com::Velquor::Corvane::SerpentMight {

// The tables of these two rows are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
PLAIN_ROW(SerpentMightRespinWeightVO, BaseValueObject)
PLAIN_ROW(SerpentMightFreeGamesMultiplierWeightVO, BaseValueObject)

CONFIG_TABLE(SerpentMightPrizeWeights, SerpentMightPrizeWeightVO)
CONFIG_TABLE(SerpentMightRespinWeights, SerpentMightRespinWeightVO)
CONFIG_TABLE(SerpentMightFreeGamesMultiplierWeights, SerpentMightFreeGamesMultiplierWeightVO)

// Replaces the strips' placeholder by the symbol that the reply names, or by a wild if it names none.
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

// The logic of the base game, whose respins hold blue and golden orbs.
class SerpentMightBaseGameLogicController : public WithInnerSymbol<HoldSpinLogic<BaseRespinBaseGameLogicController>> {
public:
    using WithInnerSymbol::WithInnerSymbol;

    List<std::string> HeldSymbolIds() const override {
        return {GameSettings().SerpentMightBlueOrbSymbolId(), GameSettings().SerpentMightGoldOrbSymbolId()};
    }
};

using SerpentMightFreeGameLogicController = WithInnerSymbol<BaseFreeGameLogicController>;

MACHINE(SerpentMight, SerpentMightBaseGameLogicController, SerpentMightFreeGameLogicController)

// A reel of this machine. The third one may turn golden for a spin, with another strip. The next spin starts on the usual strip again.
class SerpentMightReelView : public BaseRespinReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        // Looks at the reel's strip to find out whether it was golden, as the last reply may be that of a respin.
        const bool isGolden = reelSymbolsSet.IsEmpty() && ReelNumber() == SerpentMightMachineView::GoldenReel &&
                              OwnerMachineView()->IsInStandardGame() &&
                              currentSymbolsSet == StripIn(GameSettings().SerpentMightGoldFeatureReelSetId());
        Base::Spin(result, isGolden ? StripIn(GameSettings().SerpentMightDefaultBaseSetId()) : reelSymbolsSet, extendTimeByMS, stopSoundId);
    }

private:
    ReelStrip StripIn(const std::string& setId) const { return ActiveController()->GetPositionReelsSymbols(setId)[ReelNumber()]; }

    FIELDS(SerpentMightReelView, BaseRespinReelView)
};

// A symbol of this machine. Claws hold an orb during respins, and open when the orb is collected.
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
