#include "game/features/dailybonus/wheel/BonusWheel.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/StringExtensions.h"
#include "game/features/dailybonus/BonusManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(BonusWheel)

bool BonusWheel::Populate() {
    rows = BonusManager::WheelVos();
    if (rows.Count() != wedgeColors.Count()) {
        GameEngine::LogError("Number of BonusWheelVOs does not match the number of defined slices.");
        rows.Clear();
    }
    Lay(rows);
    for (int i = 0; i < rows.Count(); ++i) {
        Wedges()[i]->SetColor(wedgeColors[i]);
        if (!rows[i]->Color.empty()) Guarded([&] { Wedges()[i]->SetColor(StringExtensions::StringToColor(rows[i]->Color)); });
        Wedges()[i]->SetText(FormatCount(rows[i]->RewardAmount, {.form = CountForm::Short}));
    }
    return !rows.IsEmpty();
}

}
