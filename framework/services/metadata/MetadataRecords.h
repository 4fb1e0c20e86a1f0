#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Pelmont {

// Switches of the backend that the client needs before a player has signed in.
struct RequestMetadataResponse : BaseServiceResponse {
    bool EnableSocialMediaLogin = false;

    FIELDS(RequestMetadataResponse, BaseServiceResponse, EnableSocialMediaLogin)
};

}
