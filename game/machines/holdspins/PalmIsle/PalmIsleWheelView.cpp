#include "game/machines/holdspins/PalmIsle/PalmIsleWheelView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSettings.h"

namespace Com::Velquor::Corvane {
CONFIG_TABLE(PalmIsleWheelInfo, PalmIsleWheelInfoVO)
}

namespace Com::Velquor::Corvane::PalmIsle {

COMPONENT(PalmIsleWheelWedgeView)
COMPONENT(PalmIsleWheelView)

void PalmIsleWheelWedgeView::ShowRow(const PalmIsleWheelInfoVO& row, const PalmIsleCashSpinsStateEntry& meters) {
    cashMultiplierTile->ToggleVisibility(row.IsMultiplier);
    cashSpinsTile->ToggleVisibility(!row.IsMultiplier);
    if (row.IsMultiplier) return cashMultiplierText->SetText(FormatCount(row.Value) + " X");
    if (row.Value < 1 || row.Value > int(meters.Meters().size()))
        return GameEngine::LogError("Wheel wedge is not acceptable, found wedge value: {0}", row.Value);
    const auto& meter = meters.Meters()[row.Value - 1];
    cashSpinsTile->SetSkin(Format("x{0}", meter.level));
    cashSpinsNumberText->SetText(FormatCount(meters.*meter.count));
}

void PalmIsleWheelWedgeView::OnWin() {
    for (const auto& tile : {cashMultiplierTile, cashSpinsTile})
        if (tile->IsVisible()) tile->Play("Win", {}, {}, true);
}

void PalmIsleWheelView::StartSequence(const PalmIsleSlotDataSTO& data, std::int64_t collected, Delegate<void()> leaves,
                                      Delegate<void()> done) {
    const auto won = GameEngine::GetVO<PalmIsleWheelInfoVO>(data.WheelWedgeVoId);
    if (!won) return done();
    meters = data.StateForWheel ? *data.StateForWheel : PalmIsleCashSpinsStateEntry();
    prize = data.TotalAdditionalPay;
    Turn(won->Index, 3, std::move(done), std::move(leaves));
    orbMeterView->Populate(collected);
}

void PalmIsleWheelView::ShowRow(const Ref<BandWedgeView>& wedge, int index) {
    if (const auto row = GameEngine::GetVO<PalmIsleWheelInfoVO>(Format("PalmIsleWheelInfo_{0}", index)))
        Cast<PalmIsleWheelWedgeView>(wedge)->ShowRow(*row, meters);
}

void PalmIsleWheelView::ShowPrize(Delegate<void()> done) {
    if (prize < 1) return done();
    orbMeterView->ResetValue({this, [this, done] {
                                  AudioUtils::PlayAudioClip(GameSettings().PalmIsleCashMultiplySoundId());
                                  prizeCount.Bind(Cast<PalmIsleWheelWedgeView>(CentreWedge())->CashMultiplierText());
                                  prizeCount.Set(0);
                                  prizeCount.CountTo(prize, 0.5f, done);
                              }});
}

}
