#include "framework/core/TypeKey.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Pelmont {

std::string TypeInfo::FullName() const {
    std::string_view text = signature(); // "... [with T = Name]"
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    return Text::Replace(text, "::", ".");
}

std::string TypeInfo::Name() const {
    const std::string name = FullName();
    return name.substr(name.rfind('.', name.find('<')) + 1);
}

}
