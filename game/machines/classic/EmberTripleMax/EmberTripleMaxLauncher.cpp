#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSettings.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane::EmberTripleMax {

// The meters on its launcher, where a setting says which jackpots are left out.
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
