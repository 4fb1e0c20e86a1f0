#pragma once
#include "engine/core/Fields.h"

#include <string>

namespace Com::Velquor::Pelmont {

// A record of the player's state, with an id that is unique among the records of its type.
class ITransferObject {
public:
    virtual ~ITransferObject() = default;
    virtual std::string TOId() const = 0;
    virtual void SetTOId(std::string_view id) = 0;
};

}
