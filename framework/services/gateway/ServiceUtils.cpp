/*
 * Builds the path of a service's address from the gateway's player id and configuration version
 * and the caller's own fields. Values are escaped one by one before they are joined, so that the
 * separators stay as they are.
 */
#include "framework/services/gateway/ServiceUtils.h"
#include "engine/net/Url.h"
#include "framework/core/GameEngine.h"
#include "framework/services/gateway/IGateway.h"

namespace Com::Velquor::Pelmont::ServiceUtils {

std::string PrepFields(bool addPlayerId, bool addGameConfigVersion, const List<ServiceField>& fields, bool maskSecrets) {
    std::string path;
    const auto append = [&](const std::string& escaped) { path.append(path.empty() ? "" : "/").append(escaped); };
    if (addPlayerId) append(PlayerIdField());
    if (addGameConfigVersion) append(GameConfigVersionField());
    // Later empty fields keep their place: "7", "" and "x" give "7//x".
    for (const ServiceField& field : fields) append(maskSecrets && field.isSecret ? Url::Masked : Url::Escape(field.text));
    return path;
}

std::string PlayerIdField() { return Url::Escape(GameEngine::Gateway()->PlayerId()); }

std::string GameConfigVersionField() { return Url::Escape(GameEngine::Gateway()->GameConfigVersion()); }

std::string PlayerIdAndConfigFields() { return PlayerIdField() + "/" + GameConfigVersionField(); }

}
