#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Pelmont {

// Roughly where the device is, as a geolocation service tells it.
struct LocationQueryJsonResponse {
    std::string ip, country_code, country_name, region_code, region_name, city, zip_code, time_zone;

    FIELDS(LocationQueryJsonResponse, void, ip, country_code, country_name, region_code, region_name, city, zip_code, time_zone)
};

}
