#pragma once
#include "framework/core/config/ConfigRecords.h"

namespace Com::Velquor::Pelmont {

// A row of the configuration that names an action of the game, such as opening a window.
class IScriptedActionVO : public virtual IValueObject {
public:
    virtual const std::string& ScriptedActionCategory() const = 0;
    virtual const std::string& ScriptedActionSubCategory() const = 0;
    // The action that runs after this one; empty if there is none.
    virtual Ptr<IScriptedActionVO> ChainedScriptedAction() const = 0;
    // Written as "key=value&key=value".
    virtual const std::string& ScriptedActionCustomParams() const = 0;
    // The value of one parameter, as text. `StringToTypeValue` converts it.
    virtual std::string GetActionParamValue(std::string_view key) const = 0;
};

}
