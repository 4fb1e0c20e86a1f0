#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/UndeadEmpress/UndeadEmpressSettings.h"
#include "game/machines/keeps/UndeadEmpress/UndeadEmpressSlotDataSTO.h"
#include "game/machines/keeps/WalkingKeeps.h"

namespace Com::Velquor::Corvane::UndeadEmpress {

PLAIN_ROW(UndeadEmpressWalkingWildVO, WalkingWildVO)
CONFIG_TABLE(UndeadEmpressWalkingWilds, UndeadEmpressWalkingWildVO)

PLAIN_ROW(UndeadEmpressBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(UndeadEmpressBonusGamePays, UndeadEmpressBonusGamePayVO)

struct Wilds {
    using Record = UndeadEmpressSlotDataSTO;
    using Row = UndeadEmpressWalkingWildVO;
    static constexpr const char *plainWild = "UE_WR_X", *wildOfLevel = "UE_Wild{0}X";
};

// In the free game, the wilds show the empress as a skull.
struct Skulls : Wilds {
    static constexpr const char* wildOfLevel = "UE_Undead{0}X";
};

MACHINE(UndeadEmpress, WalkingKeepsLogic<Wilds>, StuckKeepsLogic<Skulls>)

// Symbols that show souls are collected on a meter. At each of its four tiers, the player can play a bonus game. The wilds show the
// empress. In the base game they walk down the reels, one row with each spin.
class UndeadEmpressMachineView : public WalkingKeepsMachineView {
public:
    void ShowMode(MachineMode mode) override {
        WalkingKeepsMachineView::ShowMode(mode);
        ShowPower(UseBonusReels() ? ReachedStep() + 1 : 0);
    }

protected:
    Pays BonusGamePays() const override { return PaysOf<UndeadEmpressBonusGamePayVO>(); }
    void OnWildsStuck(const SymbolViews& stuck) override { OnWildsShown(stuck); }

    void OnRewardReached(int step) override {
        AudioUtils::PlayAudioClip(OwnSetting("WWWinSoundId"));
        empress->SetTrigger("Win");
        ShowPower(step + 1);
        WalkingKeepsMachineView::OnRewardReached(step);
    }

    // Collects the souls of this spin. After the last spin of the bonus game, a sign then says how many there were in all, before the
    // message about the win appears.
    void Collect(const SymbolViews& souls, Delegate<void()> done) override {
        const auto tell = [=, this] {
            if (!Run().IsOver() || ReachedStep() < 0) return done();
            freedText->SetText(Format(GetLocalizedString("UndeadEmpressFreed"), Record()->Collected().bonusCount));
            freedSign->SetActive(true);
            CallAfter(SignSeconds, done);
        };
        WalkingKeepsMachineView::Collect(souls, {this, tell});
    }

private:
    static constexpr float SignSeconds = 1.8f;

    // The more steps the player reaches on the bonus game's ladder of prizes, the more of the empress's skull is seen, and the larger the
    // fire is.
    void ShowPower(int steps) {
        const float share = float(steps) / float(bonusGameRewardTiles.Count());
        Tween::Fade(skull, share, 0.6f);
        fire->SetActive(steps > 0);
        Tween::Scale(fire, 0.4f + 0.6f * share, 0.6f);
    }

    Ref<Animator> empress;
    Ref<CanvasGroup> skull;
    Ref<SceneObject> fire, freedSign;
    Ref<Label> freedText;

    FIELDS(UndeadEmpressMachineView, WalkingKeepsMachineView, empress, skull, fire, freedSign, freedText)
};

COMPONENT(UndeadEmpressMachineView)

}
