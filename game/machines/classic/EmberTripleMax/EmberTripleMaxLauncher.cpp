#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSettings.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane::EmberTripleMax {

// The jackpots' meters on the machine's launcher, without the jackpots that a setting excludes.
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
