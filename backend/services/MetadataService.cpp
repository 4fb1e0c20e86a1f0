#include "backend/ServiceMethod.h"
#include "backend/dev/FeatureSwitch.h"
#include "framework/services/metadata/MetadataRecords.h"

namespace Com::Velquor::Server {
namespace {

const FeatureSwitch socialSwitch("social");

Pelmont::RequestMetadataResponse Metadata(Call& call) {
    Pelmont::RequestMetadataResponse reply;
    reply.EnableSocialMediaLogin = !socialSwitch.IsOff(call);
    return reply;
}

const ServiceMethod requestMetadata("metadataService/requestMetadata", Metadata, {.lead = Lead::Config});
const DevCommand socialLoginCommand("social <on|off>", SwitchFeature<socialSwitch>);

}
}
