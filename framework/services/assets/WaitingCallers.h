#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor::Pelmont {

// The callers that wait for one load of an asset or a bundle. Each is called once when the load ends, in the order of their requests.
template <class Loaded> class WaitingCallers {
public:
    using Callback = Delegate<void(Ptr<Loaded>)>;

    void Add(Callback onSuccess, Callback onFail) {
        onSuccessDelegates.Add(std::move(onSuccess));
        onFailDelegates.Add(std::move(onFail));
    }

    void Remove(const Callback& onSuccess, const Callback& onFail) {
        onSuccessDelegates.Remove(onSuccess);
        onFailDelegates.Remove(onFail);
    }

    bool IsEmpty() const {
        const auto isAlive = [](const Callback& callback) { return bool(callback); };
        return !onSuccessDelegates.Any(isAlive) && !onFailDelegates.Any(isAlive);
    }

    void Clear() { *this = {}; }

    // Calls everybody who waits. If a callback asks for the same thing again, it waits for the next load.
    void Answer(bool isSuccess, const Ptr<Loaded>& loaded) {
        const WaitingCallers answered = std::exchange(*this, {});
        for (const auto& callback : isSuccess ? answered.onSuccessDelegates : answered.onFailDelegates) callback(loaded);
    }

private:
    List<Callback> onSuccessDelegates, onFailDelegates;
};

}
