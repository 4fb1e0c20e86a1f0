#include "game/machines/wheels/NeonBayDial/NeonBayDialWheelView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSettings.h"

namespace Com::Velquor::Corvane::NeonBayDial {

namespace NeonBayDialWedgeColorMap {

struct Colors {
    const char *background, *text;
};

Colors Of(const NeonBayDialWedgesInfoVO& row) {
    if (row.IsMultiplier)
        return {"#002978FF", row.Value == 20 ? "#FFB900FF" : row.Value == 12 || row.Value == 15 ? "#F23535FF" : "#427AFFFF"};
    switch (row.Value) {
    case 1: return {"#0088F9BD", "#FFFFFFFF"};
    case 2: return {"#33FF0093", "#FFFFFFFF"};
    case 3: return {"#FF0000B4", "#FFCECEFF"};
    default: return {"#FFFFFFFF", "#FFFFFFFF"};
    }
}

}

// A wedge of the wheel. It shows a multiple of the bet, or "free spins" and the wild with which they are played.
class NeonBayDialWedgeView : public WheelWedge {
public:
    bool IsValidComponent() override { return multiplierImages.Count() == NeonBayDialStateEntry::Levels && Base::IsValidComponent(); }

    void UpdateWedge(const NeonBayDialWedgesInfoVO& row) {
        const auto [background, text] = NeonBayDialWedgeColorMap::Of(row);
        SetColor(Color::Parse(background));
        SetText(Format("{0}X", row.Value));
        (row.IsMultiplier ? label : freeSpinsText)->SetColor(Color::Parse(text));
        label->OwnerSceneObject().SetActive(row.IsMultiplier);
        freeSpinsText->OwnerSceneObject().SetActive(!row.IsMultiplier);
        for (int i = 0; i < multiplierImages.Count(); ++i) multiplierImages[i]->SetActive(!row.IsMultiplier && i == row.Value - 1);
    }

private:
    Ref<Label> freeSpinsText;
    List<Ref<SceneObject>> multiplierImages;

    FIELDS(NeonBayDialWedgeView, WheelWedge, freeSpinsText, multiplierImages)
};

COMPONENT(NeonBayDialWedgeView)
COMPONENT(NeonBayDialFreeSpinMeterView)
COMPONENT(NeonBayDialWheelView)

void NeonBayDialFreeSpinMeterView::UpdateAllMeter(const NeonBayDialStateEntry& state) {
    counts = {state.X1NumOfSpins, state.X2NumOfSpins, state.X3NumOfSpins};
    for (int i = 0; i < spinsTexts.Count(); ++i) spinsTexts[i]->SetText(ToText(counts[i]));
}

void NeonBayDialFreeSpinMeterView::UpdateIndividualMeter(int index) {
    if (!meters.HasIndex(index)) return;
    for (int i = 0; i < meters.Count(); ++i) meters[i]->SetActive(i == index);
}

void NeonBayDialFreeSpinMeterView::Increment() {
    if (skeletons.IsEmpty()) IncrementSequence();
    else CallAfter(0.5, {this, &NeonBayDialFreeSpinMeterView::IncrementSequence});
}

void NeonBayDialFreeSpinMeterView::IncrementSequence() {
    for (int i = 0; i < counts.Count(); ++i) {
        if (counts[i] >= NeonBayDialStateEntry::MAX_NUM_OF_SPINS) continue;
        spinsTexts[i]->SetText(ToText(++counts[i]));
        if (skeletons.IsEmpty()) continue;
        skeletons[i]->SetAnimation(0, "Increment");
        AudioUtils::PlayAudioClip(GameSettings().NeonBayDialFSIncrementSoundPrefix() + ToText(i + 1));
    }
}

void NeonBayDialWheelView::Populate() {
    auto rows = GameEngine::GetVOList<NeonBayDialWedgesInfoVO>();
    rows.Sort([](const auto& a, const auto& b) { return a->Index < b->Index; });
    wheel->Lay(rows);
    for (int i = 0; i < rows.Count(); ++i) Cast<NeonBayDialWedgeView>(wheel->Wedges()[i])->UpdateWedge(*rows[i]);
    Hide();
}

void NeonBayDialWheelView::Appear(const NeonBayDialStateEntry& state) {
    Show();
    wheel->ResetWedgesState();
    fsMeterView->UpdateAllMeter(state);
}

void NeonBayDialWheelView::StartWheel(std::string_view wedgeId, Delegate<void()> onStopped) {
    const auto& settings = GameSettings();
    fsMeterView->Increment();
    AudioUtils::PlayAudioClip(settings.NeonBayDialWheelLoopSoundId());
    wheel->Turn(wedgeId, {settings.NeonBayDialNumberOfWheelSpins(), settings.NeonBayDialWheelSpinTime()},
                {this, [onStopped] {
                     AudioUtils::StopAudioClip(GameSettings().NeonBayDialWheelLoopSoundId(), 1);
                     AudioUtils::PlayAudioClip(GameSettings().NeonBayDialWheelWinSoundId());
                     onStopped();
                 }});
}

}
