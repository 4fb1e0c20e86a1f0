#pragma once
#include "engine/core/List.h"
#include <string>
#include <string_view>

namespace Com::Velquor {

// A regular expression over UTF-8 text. Patterns come from the settings too, so a bad one logs an error and matches nothing.
class Regex {
public:
    explicit Regex(std::string_view pattern);
    Regex(const Regex&) = delete;
    Regex& operator=(const Regex&) = delete;
    ~Regex();

    bool IsValid() const { return code != nullptr; }
    // True when the pattern matches anywhere in the text.
    bool IsMatch(std::string_view text) const;
    // The parts of the text between the matches. An empty match doesn't split the text.
    List<std::string> Split(std::string_view text) const;

private:
    void* code = nullptr;
};

}
