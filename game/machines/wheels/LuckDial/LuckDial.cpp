#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/wheels/LuckDial/LuckDialSettings.h"
#include "game/machines/wheels/LuckDial/LuckDialSlotDataSTO.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/slots/info/BasePayTableView.h"

namespace Com::Velquor::Corvane::LuckDial {

constexpr int DoubleBetIndex = 1, WheelReel = 2;

struct LuckDialWedgesInfoVO : BaseValueObject {
    int Index = 0;
    std::int64_t Multiplier = 0;
    std::string WedgeColor;
    float Rotation = 0;

    FIELDS(LuckDialWedgesInfoVO, BaseValueObject, Index, Multiplier, WedgeColor, Rotation)
};

// An ordinary spin costs one credit. A spin with the double bet costs two, and two more symbols are wild in it.
class LuckDialBaseGameLogicController : public SideBetLogic<> {
public:
    using SideBetLogic::SideBetLogic;

    std::int64_t MinBetAt(int additionalBetIndex) const override { return additionalBetIndex == DoubleBetIndex ? 2 : 1; }

    void SetAdditionalBetIndex(int value) override {
        SideBetLogic::SetAdditionalBetIndex(value);
        GameEngine::LogEntry("OnAdditionalBetIndexChangedEvent: {0}", value);
    }

    bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbol, int col, int row) const override {
        const auto data = Data<LuckDialSlotDataSTO>();
        if (data && data->IsDoubleBetEnabled && symbol && (symbol->Id == "LUD_LUD" || symbol->Id == "LUD_DD")) return true;
        return SideBetLogic::IsWildSymbol(symbol, col, row);
    }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<LuckDialSlotDataSTO>();
        if (!data || data->TotalAdditionalPay < 1 || data->WheelWedgeVoId.empty()) return {};
        const auto wedge = GameEngine::GetVO<LuckDialWedgesInfoVO>(data->WheelWedgeVoId);
        return wedge ? Format("CREDIT {0} >> {1}X = {2}", MinBet(), wedge->Multiplier, data->TotalAdditionalPay) : "";
    }
};

MACHINE(LuckDial, LuckDialBaseGameLogicController)
CONFIG_TABLE(LuckDialWedgesInfo, LuckDialWedgesInfoVO)

// Switches the double bet on and off. There is one button for each state, and only one of them is shown.
class LuckDialAdditionalBetToggleButton : public SideBetSelector {
public:
    void Populate(Ref<BaseSlotsMachineView> machine) override {
        doubleBetOnButton->SetOnClick({this, [this] { Choose(0); }});
        doubleBetOffButton->SetOnClick({this, [this] { Choose(DoubleBetIndex); }});
        Base::Populate(std::move(machine));
    }

    int HighestLevel() const override { return DoubleBetIndex; }
    bool IsOn() const { return CurrentBetIndex() == DoubleBetIndex; }

    Delegate<void()> toggleCallback;

protected:
    void ShowLevel(bool isInteractable) override {
        doubleBetOnButton->OwnerSceneObject().SetActive(IsOn());
        doubleBetOffButton->OwnerSceneObject().SetActive(!IsOn());
        for (const auto& button : {doubleBetOnButton, doubleBetOffButton}) button->SetInteractable(isInteractable);
        for (const auto& text : betTexts) text->SetText(Format(GetLocalizedString("SideBetTotal"), FormatCount(BetAt(DoubleBetIndex))));
        if (std::exchange(wasOn, IsOn()) != IsOn()) toggleCallback();
    }

private:
    bool wasOn = true;

    Ref<Button> doubleBetOnButton, doubleBetOffButton;
    List<Ref<Label>> betTexts;

    FIELDS(LuckDialAdditionalBetToggleButton, SideBetSelector, doubleBetOnButton, doubleBetOffButton, betTexts)
};

// Three reels with one line, and beside them their pay table and a wheel. The wheel can only be won with the double bet. With that bet, a
// ladybird runs around the wheel as the reels stop.
class LuckDialMachineView : public WheelMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        for (const auto& tile : machinePayTableRoot->GetAllInChildren<SimplePayTableTileView>()) tile->Populate();
        ChangeBetContents(true);
        SideBet::Announce(DoubleBetIndex);
        bet2xToggleButton->toggleCallback = {this, &LuckDialMachineView::OnDoubleBetButtonToggle};
        bet2xToggleButton->Populate(this);
        bet2xButtonTooltip->Populate("");
        bet2xButtonTooltip->ToggleTooltip(true);
    }

    void StartSpin() override {
        Base::StartSpin();
        ToggleWheelLight();
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        if (bet2xToggleButton->IsOn()) wheelLap->SetTrigger(Format("Reel{0}", reel->ReelNumber()));
        Base::OnReelStopped(std::move(reel));
    }

protected:
    void PopulateWheel() override {
        const auto rows = LayWheel<LuckDialWedgesInfoVO>();
        for (int i = 0; i < rows.Count(); ++i) {
            wheelView->Wedges()[i]->SetColor(Color::Parse(rows[i]->WedgeColor));
            wheelView->Wedges()[i]->SetText(ToText(rows[i]->Multiplier));
        }
    }

    void ToggleWheelButton(bool isUsable) override {
        Base::ToggleWheelButton(isUsable);
        wheelButtonGlow->SetBoolIfActive("IsActive", isUsable);
    }

private:
    void OnDoubleBetButtonToggle() {
        bet2xButtonTooltip->ToggleTooltip(false);
        ChangeBetContents(bet2xToggleButton->IsOn());
        wheelView->ResetWedgesState();
        ToggleWheelLight();
    }

    void ChangeBetContents(bool isDoubleBet) {
        const Color color = creditBetText->GetColor().WithAlpha(isDoubleBet ? 1 : 0.5f);
        for (const auto& label : {creditBetText, jpCounterText}) label->SetColor(color);
        for (const auto& overlay : {secondCreditBetOverlay, wheelOverlay}) overlay->SetActive(!isDoubleBet);
        runner->SetAlpha(isDoubleBet ? 1 : 0);
    }

    void ToggleWheelLight() {
        wheelLights->ResetAllTriggers();
        wheelLights->SetTrigger(bet2xToggleButton->IsOn() ? "Idle" : "Off");
    }

    Ref<Label> creditBetText, jpCounterText;
    Ref<LuckDialAdditionalBetToggleButton> bet2xToggleButton;
    Ref<BaseTooltip> bet2xButtonTooltip;
    Ref<SceneObject> machinePayTableRoot, secondCreditBetOverlay, wheelOverlay;
    Ref<CanvasGroup> runner;
    Ref<Animator> wheelButtonGlow, wheelLights, wheelLap;

    FIELDS(LuckDialMachineView, WheelMachineView, creditBetText, jpCounterText, bet2xToggleButton, bet2xButtonTooltip, machinePayTableRoot,
           secondCreditBetOverlay, wheelOverlay, runner, wheelButtonGlow, wheelLights, wheelLap)
};

// Cherries and the symbol that wins a turn of the wheel pay without filling the line. For such a win, highlights only the symbols that have
// won it, not the whole line.
class LuckDialResultsRenderer : public CustomPayResultsRenderer {
protected:
    bool IsCustomPay(std::string_view matchSymbol) const override { return matchSymbol == "LUD_SP" || matchSymbol == "LUD_CH"; }

    bool IsLit(const SlotPayResult& win, int reel) const override {
        return win.PayEntryVO->MatchSymbol == "LUD_SP" ? reel == WheelReel : CustomPayResultsRenderer::IsLit(win, reel);
    }

    FIELDS(LuckDialResultsRenderer, CustomPayResultsRenderer)
};

COMPONENT(LuckDialAdditionalBetToggleButton)
COMPONENT(LuckDialMachineView)
COMPONENT(LuckDialResultsRenderer)

}
