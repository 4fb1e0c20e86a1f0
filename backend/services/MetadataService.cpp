#include "backend/ServiceMethod.h"
#include "framework/services/metadata/MetadataRecords.h"

namespace Com::Velquor::Server {
namespace {

// This backend links no social accounts, so it keeps their sign-in buttons hidden.
Pelmont::RequestMetadataResponse Metadata(Call&) { return {}; }

const ServiceMethod requestMetadata("metadataService/requestMetadata", Metadata, {.lead = Lead::Config});

}
}
