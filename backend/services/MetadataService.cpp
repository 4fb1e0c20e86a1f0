#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "framework/services/metadata/MetadataRecords.h"

namespace Com::Velquor::Server {
namespace {

struct SocialLoginSwitch {
    bool IsOn = true;

    FIELDS(SocialLoginSwitch, void, IsOn)
};

Pelmont::RequestMetadataResponse Metadata(Call& call) {
    Pelmont::RequestMetadataResponse reply;
    reply.EnableSocialMediaLogin = call.Core().Store().Shared().Peek<SocialLoginSwitch>().IsOn;
    return reply;
}

std::string SwitchSocialLogin(Call& call, const DevCommand::Words& words) {
    if (words[0] != "on" && words[0] != "off") Throw("Say on or off");
    call.Core().Store().Shared().Get<SocialLoginSwitch>()->IsOn = words[0] == "on";
    return "ok";
}

const ServiceMethod requestMetadata("metadataService/requestMetadata", Metadata, {.lead = Lead::Config});
const DevCommand socialLoginCommand("social <on|off>", SwitchSocialLogin);

}
}
