#pragma once
#include "engine/core/files/Files.h"

#include <optional>

namespace Com::Velquor::Cook {

// A temporary folder in which the cook runs other programs. It is deleted with this object.
class Booth {
public:
    void Write(std::string_view name, std::string_view bytes) const;
    std::string Read(std::string_view name) const;

    // Runs a program: `words` are its name and its arguments, and no shell interprets them. Throws an `Error` with the first line that a
    // failed program printed.
    template <class Error> void Run(List<std::string> words) const {
        if (const auto complaint = Try(std::move(words))) throw Error(*complaint);
    }

private:
    std::optional<std::string> Try(List<std::string> words) const;

    Files::TemporaryFolder folder;
};

}
