#pragma once

namespace Com::Velquor::Pelmont {

// An Object that is used again instead of being made anew, such as a reel's symbol.
class IPoolObject {
public:
    virtual ~IPoolObject() = default;

    virtual void OnTakenFromPool() = 0;
    virtual void OnReturnedToPool() = 0;
    // Called when the pool has no more use for the object.
    virtual void Destroy() = 0;
};

}
