/*
 * Writes a receipt as the Base64 of its JSON, a point and a signature over that Base64, and reads
 * it back only if the signature matches.
 */
#include "framework/services/purchases/PurchaseRecords.h"

#include "engine/core/Json.h"
#include "engine/core/files/Digest.h"

namespace Com::Velquor::Pelmont {

namespace {

std::string SignatureOf(std::string_view body) {
    const std::string key = "stand-in app store";
    return Digest::Sha256Hex(key + Digest::Sha256Hex(key + std::string(body)));
}

}

std::string StandInReceipt::Signed() const {
    const std::string body = Digest::ToBase64(ToJson(*this));
    return body + "." + SignatureOf(body);
}

std::optional<StandInReceipt> StandInReceipt::Verify(std::string_view text) {
    // Base64 has no point in its alphabet, so the first one ends the body. Text without one is
    // refused.
    const std::size_t point = text.find('.');
    if (point == text.npos || text.substr(point + 1) != SignatureOf(text.substr(0, point))) return std::nullopt;
    const std::optional<std::string> json = Digest::FromBase64(text.substr(0, point));
    return json ? std::optional(*FromJson<StandInReceipt>(*json)) : std::nullopt;
}

}
