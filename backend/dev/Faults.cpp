#include "backend/dev/Faults.h"
#include <algorithm>

namespace Com::Velquor::Server {

std::optional<Fault> Faults::Take(std::initializer_list<Fault::Kind> kinds, std::string_view subject, bool isBatch) {
    for (int i = 0; i < pending.Count(); ++i) {
        const Fault fault = pending[i];
        const bool matches = fault.match.empty() ? isBatch : subject.find(fault.match) != subject.npos;
        if (!matches || std::ranges::find(kinds, fault.kind) == kinds.end()) continue;
        if (--pending[i].times <= 0) pending.RemoveAt(i);
        return fault;
    }
    return std::nullopt;
}

}
