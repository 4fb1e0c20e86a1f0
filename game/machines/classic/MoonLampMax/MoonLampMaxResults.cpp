#include "game/machines/classic/MoonLampMax/MoonLampMax.h"
#include "game/machines/classic/MoonLampMax/MoonLampMaxSettings.h"

namespace Com::Velquor::Corvane::MoonLampMax {

// Shows all winning lines in the time that a single line usually takes, so that the player sees them all before their symbols burst. The
// text with the line's win has another colour for each kind of win, that is, each entry of the pay table.
class MoonLampMaxResultsRenderer : public CascadeResultsRenderer {
public:
    void SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) override {
        Base::SetWinsTextTo(value, animationDurationMs, std::move(onComplete));
        if (animationDurationMs > 0) WinBoxAnimator()->SetBool("IsRacking", true);
    }

protected:
    void OnWinTuneStarted(const BaseAudioEvent& event) override {
        const BaseSlotsMachineView& machine = *parentMachineView;
        if (machine.IsInFreeGame() && machine.FreeGameLogicController()->IsLastSpin())
            shouldPlayIncrementSound = HasCoinsToCount() && !machine.HasJackpotWins() && !machine.IncrementLoopId().empty();
        Base::OnWinTuneStarted(event);
    }

    int LineDisplayTimeMS() const override { return Base::LineDisplayTimeMS() / std::max(CurrentPayResult().Count(), 1); }

    void ForceDrawLines() override {
        colorIndex = 0;
        lastPayEntry = nullptr;
        Base::ForceDrawLines();
    }

    void DrawLine(const SlotPayResult& result) override {
        Base::DrawLine(result);
        const auto& colors = GameSettings().MoonLampMaxResultLineTextColorsList();
        if (colors.IsEmpty() || std::exchange(lastPayEntry, result.PayEntryVO) == result.PayEntryVO) return;
        colorIndex = (colorIndex + 1) % colors.Count();
        lineWinText->SetColor(Color::Parse(colors[colorIndex]).WithAlpha(1));
    }

private:
    int colorIndex = 0;
    Ptr<SlotsPayTableEntryVO> lastPayEntry;

    FIELDS(MoonLampMaxResultsRenderer, CascadeResultsRenderer)
};

COMPONENT(MoonLampMaxResultsRenderer)

}
