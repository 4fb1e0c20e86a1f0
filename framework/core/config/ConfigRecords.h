#pragma once
#include "engine/core/Fields.h"

#include <string>

namespace Com::Velquor::Pelmont {

// A row of a configuration table. All code shares the rows of a table, so they must never be changed.
class IValueObject {
public:
    virtual ~IValueObject() = default;
    virtual const std::string& VOId() const = 0;
    virtual void SetVOId(std::string_view id) = 0;
};

// The base of every row: `struct GemVO : BaseValueObject { int Price = 0; FIELDS(GemVO, BaseValueObject, Price) };`
struct BaseValueObject : virtual IValueObject {
    const std::string& VOId() const override { return Id; }
    void SetVOId(std::string_view id) override { Id = id; }

    std::string Id;

    FIELDS(BaseValueObject, void, Id)
};

// One key and its value as text.
struct SettingVO : BaseValueObject {
    std::string Value;

    FIELDS(SettingVO, BaseValueObject, Value)
};

}
