#include "engine/ui/graphics/Label.h"
#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSettings.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane::EmberTripleMax {

// The jackpots' meters on the page where the player chooses his bet before he enters the machine. A setting says which jackpots are left
// out.
class EmberTripleMaxLauncherProgressivesValuesDisplayView : public ProgressivesValuesDisplayView {
public:
    void Populate(const JackpotDisplayOptions& given) override {
        JackpotDisplayOptions options = given;
        if (const auto excluded = GameSettings().EmberTripleMaxExcludeProgressiveFromLauncherList(); !excluded.IsEmpty())
            options.excludeJackpots = excluded;
        Base::Populate(options);
    }

    FIELDS(EmberTripleMaxLauncherProgressivesValuesDisplayView, ProgressivesValuesDisplayView)
};

COMPONENT(EmberTripleMaxLauncherProgressivesValuesDisplayView)

}
