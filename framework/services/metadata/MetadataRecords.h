#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Pelmont {

// The backend's switches that hold before there is a player.
struct RequestMetadataResponse : BaseServiceResponse {
    bool EnableSocialMediaLogin = false;

    FIELDS(RequestMetadataResponse, BaseServiceResponse, EnableSocialMediaLogin)
};

}
