#include "game/machines/picks/TaikoMax/TaikoMaxPick.h"

#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"

namespace Com::Velquor::Corvane::TaikoMax {

void TaikoMaxFeatureView::SetOwnerMachine(BaseSlotsMachineView& machine) {
    prizes->Populate({.configId = machine.ActiveSlotsConfigVO()->Id, .ownerMachine = &machine, .suppressMystery = true});
    revealSoundId = machine.OwnSetting("JackpotSymbolRevealSoundId");
}

void TaikoMaxFeatureView::Populate(const List<std::int64_t>& values, Delegate<void()> done) {
    Hide();
    prizes->LightsOff();
    prizes->FreezeAt(values);
    const auto record = prizes->OwnerMachine()->Data<TaikoMaxSlotDataSTO>();
    Open(record->JackpotRevealArray, std::move(done), !record->JackpotWonType.empty());
}

void TaikoMaxFeatureView::Appear() {
    Show();
    featureViewAnimator->SetBool("IsVisible", true);
}

void TaikoMaxFeatureView::ShowWin(const std::string& tier) {
    Base::ShowWin(tier);
    prizes->LightUp(ValueOf<JackpotTypeEnum>(tier));
}

// The messages before and after the pick, which take the reels' place and give it back.
class TaikoMaxFeatureSequence : public BaseSlotGameUISequenceView {
protected:
    TaikoMaxMachineView& Machine() const { return *Cast<TaikoMaxMachineView>(OwnerMachineView()); }
    Action Layouts(bool isVisible) {
        return {this, [this, isVisible] { Machine().ToggleMachineLayoutVisibility(isVisible); }};
    }

    Rows MessageRows(const char* homeViewTrigger) {
        return {{Step::Message, At(0), Trigger(Machine().HomeViewAnimator(), homeViewTrigger)},
                {Step::Message, At(0.5), {this, [this] { EnableNextButtonInteraction(); }}},
                {Step::Message, At(0.5), Visible(message, true)},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), Visible(message, false)}};
    }

private:
    Ref<Animator> message;

    FIELDS(TaikoMaxFeatureSequence, BaseSlotGameUISequenceView, message)
};

class TaikoMaxFeatureIntroSequence : public TaikoMaxFeatureSequence {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner) override {
        BaseSlotGameUISequenceView::StartSequence(std::move(owner));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(0), Play(Machine().OwnSetting("JackpotFeatureWinSoundId"))},
                     {Step::Message, At(0), Layouts(false)}};
        rows.AddRange(MessageRows("TriggerJPFeature"));
        rows.AddRange({{Step::Finish, At(0), Music(Machine().OwnSetting("FreeGameMusicLoopSoundId"))},
                       {Step::Finish, At(0.5), Trigger(Machine().HomeViewAnimator(), "Next")},
                       {Step::Finish, At(0.5), {this, [this] { Machine().ShowFeatureView(); }}},
                       {Step::Finish, At(2), Done()}});
        return rows;
    }
    void ExecuteOnSequenceCompleteLogic() override {}

    FIELDS(TaikoMaxFeatureIntroSequence, TaikoMaxFeatureSequence)
};

class TaikoMaxFeatureOutroSequence : public TaikoMaxFeatureSequence {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner) override {
        BaseSlotGameUISequenceView::StartSequence(std::move(owner));
        const auto record = Machine().Data<TaikoMaxSlotDataSTO>();
        const bool isWon = !record->JackpotWonType.empty();
        titleText->SetText(isWon ? "CONGRATULATIONS!" : "NO LUCK");
        youHaveWonText->SetText(isWon ? "YOU HAVE WON THE" : "YOU HAVE NOT WON");
        creditText->SetText(isWon ? "Credits" : "ANY JACKPOT");
        winningsText->SetText(FormatCount(record->AccumulatedWinnings));
        winningsText->OwnerSceneObject().SetActive(isWon);
        const auto jackpot = Machine().WonProgressivesDataVo();
        tierText->SetText(isWon && jackpot ? Format(GetLocalizedString("TaikoMaxWonTier"), GetLocalizedString(jackpot->Title)) : "");
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        Rows rows = MessageRows("TriggerBaseGame");
        rows.AddRange({{Step::Finish, At(0), Trigger(Machine().HomeViewAnimator(), "Next")},
                       {Step::Finish, At(0), Layouts(true)},
                       {Step::Finish, At(0.5), Done()}});
        return rows;
    }
    void ExecuteOnSequenceCompleteLogic() override { Machine().OnFeatureGameSequenceComplete(); }

private:
    Ref<Label> titleText, youHaveWonText, tierText, winningsText, creditText;

    FIELDS(TaikoMaxFeatureOutroSequence, TaikoMaxFeatureSequence, titleText, youHaveWonText, tierText, winningsText, creditText)
};

COMPONENT(TaikoMaxFeatureView)
COMPONENT(TaikoMaxFeatureIntroSequence)
COMPONENT(TaikoMaxFeatureOutroSequence)

}
