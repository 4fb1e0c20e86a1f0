#pragma once
#include "engine/core/Enum.h"
#include "framework/core/config/ConfigRecords.h"

namespace Com::Velquor::Pelmont {

ENUM(TriggerTypesEnum, None, Get, Have, Use, Event)

// A row that says what is to be counted, and up to which number.
class ITriggerVO : public virtual IValueObject {
public:
    virtual TriggerTypesEnum TriggerTypeEnum() const = 0;
    // What is counted, such as "NumberOfSpins". ITriggersManager chooses the class of the trigger by it.
    virtual const std::string& TriggerSubtype() const = 0;
    // The ids of the machines, symbols or other things that count. If the list is empty or begins with "ANY", all of them count.
    virtual List<std::string> TriggerTargetItemId() const = 0;
    virtual std::int64_t TriggerAmount() const = 0;
    // The trigger's name in the log.
    virtual std::string TriggerString() const = 0;
    virtual bool IsIncrementCount() const = 0;
};

// A condition on the player's progress, such as a level.
class IRequirementVO : public virtual ITriggerVO {};

}
