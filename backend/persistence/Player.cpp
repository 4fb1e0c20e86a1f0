/*
 * Serves a player's documents as JSON text or as typed records, and lists each one in `touched`
 * once until it is settled.
 */
#include "backend/persistence/Player.h"

namespace Com::Velquor::Server {

std::map<std::string, std::string> Player::Texts() const {
    std::map<std::string, std::string> texts;
    for (const auto& [name, document] : documents)
        if (HasDocument(name)) texts[name] = document.record ? document.record->Write() : document.text;
    return texts;
}

void Player::SetText(const std::string& name, std::string json) {
    Document& document = Touch(name);
    document.record.reset();
    document.text = std::move(json);
}

Player::Document& Player::Touch(const std::string& name) {
    // Map nodes never move, so pointers in `touched` and `news` survive later insertions. Erasing
    // an entry would leave them dangling; removal therefore only empties the text.
    NamedDocument& named = *documents.try_emplace(name).first;
    if (!std::exchange(named.second.isTouched, true)) touched.push_back(&named);
    return named.second;
}

std::vector<std::string> Player::KeysAfter(const std::string& prefix) const {
    std::vector<std::string> keys;
    // Sorted names put all matches side by side: from "Foo:a" and "Foo:b", the prefix "Foo:"
    // yields "a" and "b".
    for (auto at = documents.lower_bound(prefix); at != documents.end() && at->first.starts_with(prefix); ++at)
        if (HasDocument(at->first)) keys.push_back(at->first.substr(prefix.size()));
    return keys;
}

bool Player::HasDocument(const std::string& name) const {
    const auto found = documents.find(name);
    return found != documents.end() && (found->second.record || !found->second.text.empty());
}

}
