#include "game/casino/registry/Machine.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/machines/classic/MoonLamp/MoonLampSettings.h"
#include "game/machines/classic/MoonLamp/MoonLampSlotDataSTO.h"
#include "game/machines/kit/cascade/Cascade.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::MoonLamp {

// Tells analytics how many steps a cascade had.
template <class Mode> class MoonLampLogic : public CascadeLogic<Mode> {
public:
    using CascadeLogic<Mode>::CascadeLogic;

    std::string ExtraAnalyticsParam() const override {
        const auto data = this->template Data<MoonLampSlotDataSTO>();
        return data && data->IsWildFeature() ? Format("cfs={0}", data->BlowUpLocations.Count()) : Mode::ExtraAnalyticsParam();
    }
};

using MoonLampBaseGameLogicController = MoonLampLogic<BaseGameLogicController>;
using MoonLampFreeGameLogicController = MoonLampLogic<BaseFreeGameLogicController>;

MACHINE(MoonLamp, MoonLampBaseGameLogicController, MoonLampFreeGameLogicController)

// A symbol that may have a text, which says what the player gets when the symbol bursts.
class MoonLampReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override { return Base::IsValidComponent() && (!hasRewardText || rewardText); }
    bool HasRewardText() const { return hasRewardText; }

    void SetRewardText(std::string_view text) {
        if (hasRewardText) rewardText->SetText(text);
        ToggleRewardTextVisibilty(true);
    }

    void ToggleRewardTextVisibilty(bool isOn) {
        if (hasRewardText) rewardText->OwnerSceneObject().SetActive(isOn);
    }

    void OnReturnedToPool() override {
        ToggleRewardTextVisibilty(false);
        Base::OnReturnedToPool();
    }

private:
    bool hasRewardText = false;
    Ref<Label> rewardText;

    OPTIONAL(rewardText)
    FIELDS(MoonLampReelSymbolView, BaseReelSymbolComponent, hasRewardText, rewardText)
};

// Cascading reels, on which silver ingots give coins when they burst, and gold ingots and moon lamps give free spins. Each free spin lights
// a lantern in the sky. The last free spin is a long cascade, in which the lanterns fly to the symbols that burst.
class MoonLampMachineView : public CascadeMachineView {
public:
    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        fireworks->SetActive(false);
        LightLanterns(mode == MachineMode::Free ? FreeGameLogicController()->CurrentNumberOfSpins() : 0);
    }

    void StartSpin() override {
        Base::StartSpin();
        if (IsInFreeGame()) LightLanterns(FreeGameLogicController()->CurrentNumberOfSpins());
    }

    // Before the last free spin's cascade, a message and fireworks announce the "festival", in which all lanterns fly to the reels.
    void PreOnAllReelsStopped() override {
        if (!IsFestival()) return Base::PreOnAllReelsStopped();
        fireworks->SetActive(true);
        CallOutView::Of(*this)->Tell(GetLocalizedString("MoonLampFestival"),
                                     Hold("the festival's call", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(IsWildFeature() ? "MOON_LAMP_CASCADE_FEATURE" : featureGameType);
    }

    void AnnounceStep(int step, double seconds) override {
        SetSymbolsRewardText(step);
        if (IsFestival()) SetOffLanterns(step, float(seconds));
    }

protected:
    std::string ExplosionSymbolId() const override { return MoonLampSlotDataSTO::Explosion; }
    std::string ExplosionSoundId() const override { return OwnSetting("ExplosionSoundId"); }

    void StartPreBlowUpEffect(int step) override {
        if (EnvironmentConfig::EnableDetailedSlotsLogs()) PrintWinsDetails(step);
    }

private:
    static constexpr float FlightSeconds = 0.8f, SecondsBetweenFlights = 0.08f;

    bool IsFestival() const { return IsInFreeGame() && Data()->NumberOfFreeSpins == 0 && IsWildFeature(); }

    void LightLanterns(int number) {
        for (int i = 0; i < lanterns.Count(); ++i) lanterns[i]->SetActive(i < number);
    }

    // Sends some of the lit lanterns to the symbols that this step removes, so that the lanterns arrive as the symbols burst.
    void SetOffLanterns(int step, float seconds) {
        const auto lit = lanterns.Where([](const Ref<SceneObject>& lantern) { return lantern->IsActive(); });
        const SymbolViews targets = SymbolsRemovedIn(step);
        const int stepsLeft = Data<MoonLampSlotDataSTO>()->BlowUpLocations.Count() - step;
        const int share = (lit.Count() + stepsLeft - 1) / stepsLeft;
        for (int i = 0; i < share && !targets.IsEmpty(); ++i) {
            const Ref<SceneObject> lantern = lit[i];
            const Vec2 home = lantern->WorldPosition();
            const auto land = [=] {
                lantern->SetActive(false);
                lantern->SetWorldPosition(home);
            };
            Tween::Path(lantern, {home, targets[i % targets.Count()]->OwnerSceneObject().WorldPosition()}, FlightSeconds)
                .Delay(std::max(seconds - FlightSeconds - SecondsBetweenFlights * float(share - 1 - i), 0.0f))
                .Ease(Ease::InQuad)
                .OnComplete({this, land});
        }
    }

    void SetSymbolsRewardText(int step) {
        const WildFeatureInfo& info = Data<MoonLampSlotDataSTO>()->WildFeatureInfos[step];
        const auto plus = [&](std::int64_t amount) { return Format(GetLocalizedString("PlusNumber"), FormatCount(amount)); };
        int silver = 0, gold = 0;
        for (const auto& removed : SymbolsRemovedIn(step)) {
            const auto view = Cast<MoonLampReelSymbolView>(removed);
            if (!view->HasRewardText()) continue;
            const std::string& id = view->SymbolId();
            if (id == MoonLampSlotDataSTO::SilverIngot && info.AdditionalRewards.HasIndex(silver))
                view->SetRewardText(plus(info.AdditionalRewards[silver++]));
            else if (id == MoonLampSlotDataSTO::GoldIngot && info.AwardedFreeSpins.HasIndex(gold))
                view->SetRewardText(plus(info.AwardedFreeSpins[gold++]) + "\n" + GetLocalizedString("FreeSpins"));
            else view->SetRewardText(id == MoonLampSlotDataSTO::Lamp ? plus(1) : "");
        }
    }

    void PrintWinsDetails(int step) const {
        const auto print = [](const auto& amounts, const char* each, const char* total) {
            std::int64_t sum = 0;
            for (const auto amount : amounts) {
                GameEngine::DebugMsg("Pay: {0} [{1}]", each, amount);
                sum = Saturate::Add(sum, amount);
            }
            if (sum > 0) GameEngine::DebugMsg("Total Additional {0}: [{1}]", total, sum);
        };
        const WildFeatureInfo& info = Data<MoonLampSlotDataSTO>()->WildFeatureInfos[step];
        print(info.AdditionalRewards, "Silver Ingot Reward", "Reward");
        print(info.AwardedFreeSpins, "Gold Ingot Free Spins Awarded", "Free Spins");
    }

    List<Ref<SceneObject>> lanterns;
    Ref<SceneObject> fireworks;

    FIELDS(MoonLampMachineView, CascadeMachineView, lanterns, fireworks)
};

COMPONENT(MoonLampReelSymbolView)
COMPONENT(MoonLampMachineView)

PLAIN_VIEW(MoonLampFreeIntroSequence, BaseFreeGameIntroSequenceView)
PLAIN_VIEW(MoonLampFreeOutroSequence, BaseFreeGameOutroSequenceView)
PLAIN_VIEW(MoonLampAdditionalSequenceView, BaseFreeGameAdditionalSequenceView)
PLAIN_VIEW(MoonLampHyperBonusPopupView, BaseHyperBonusPopupView)
PLAIN_VIEW(MoonLampHyperBonusButtonView, BaseHyperBonusButtonView)

}
