#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Hears that a client which has lost an answer gets it again. The method has run only once.
struct RepeatHook : Registered<RepeatHook> {
    using Hear = void (*)(Call&, std::string_view method); // "service/method"
    explicit RepeatHook(Hear hear) : hear(hear) {}
    Hear hear;
};

}
