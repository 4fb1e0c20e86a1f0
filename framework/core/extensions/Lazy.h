#pragma once
#include <functional>
#include <optional>
#include <stdexcept>

namespace Com::Velquor::Pelmont {

// A value that is computed when it is first read. An initializer that throws is tried again at the next read.
// It cannot be copied, since its initializer usually points at the object that holds it.
template <class T> class Lazy {
public:
    explicit Lazy(std::function<T()> initializer) : initializer(std::move(initializer)) {
        if (!this->initializer) throw std::invalid_argument("initializer");
    }
    Lazy(const Lazy&) = delete;
    Lazy& operator=(const Lazy&) = delete;

    const T& Value() const {
        if (!value) value.emplace(initializer());
        return *value;
    }

private:
    std::function<T()> initializer;
    mutable std::optional<T> value;
};

}
