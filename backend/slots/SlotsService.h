#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Spin;

// Hears every spin and purchase once it is booked: for the features that count them.
struct SpinHook : Registered<SpinHook> {
    using Hear = void (*)(Call&, const Spin&);
    explicit SpinHook(Hear hear) : hear(hear) {}
    Hear hear;
};

}
