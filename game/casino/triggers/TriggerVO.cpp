/*
 * Registers the two tables of trigger rows and converts a row's raw text into the enum type, the
 * list of target ids and a line for logs.
 */
#include "game/casino/triggers/TriggerVO.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane {

using GlobalTriggersConfigController = BaseGameConfigController<GlobalTriggerVO>;
using RequirementsConfigController = BaseGameConfigController<IRequirementVO>;

CONFIG_TABLE(GlobalTriggers, GlobalTriggerVO, GlobalTriggersConfigController)
CONFIG_TABLE(Requirements, RequirementVO, RequirementsConfigController)

TriggerTypesEnum TriggerVO::TriggerTypeEnum() const { return MiscUtils::TryParseEnum<TriggerTypesEnum>(TriggerType); }

// Empty parts are dropped: "a&b" and "a&&b" both give two ids. "ANY" gets no special treatment and
// comes back as a list with that one entry.
List<std::string> TriggerVO::TriggerTargetItemId() const { return Text::Split(TriggerTargetItemId_, '&', Text::Empties::Drop); }

std::string TriggerVO::TriggerString() const {
    return Format("ID: [{0}] Type[{1}] Subtype: [{2}] Amount: [{3}] Target: [{4}]", Id, TriggerType, TriggerSubtype_, TriggerAmount_,
                  TriggerTargetItemId_);
}

}
