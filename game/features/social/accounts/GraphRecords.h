#pragma once
#include "engine/core/Json.h"
#include "game/Corvane.h"

// The records that the social network sends.
namespace Com::Velquor::Corvane {

struct FacebookPictureInfo {
    int height = 0;
    bool is_silhouette = false;
    std::string url;
    int width = 0;

    FIELDS(FacebookPictureInfo, void, height, is_silhouette, url, width)
};

struct FacebookPicture {
    FacebookPictureInfo data;

    FIELDS(FacebookPicture, void, data)
};

struct FacebookProfileLoadResponse {
    bool IsValid() const {
        return !first_name.empty() && !picture.data.url.empty() && picture.data.width > 0 && picture.data.height > 0 && id != 0;
    }

    std::string first_name;
    FacebookPicture picture;
    std::int64_t id = 0;
    std::string email;

    FIELDS(FacebookProfileLoadResponse, void, first_name, picture, id, email)
};

// One page of the list of friends.
struct FacebookFriendsInfo {
    struct DataEntry {
        std::string id;

        FIELDS(DataEntry, void, id)
    };
    struct Cursor {
        std::string after;

        FIELDS(Cursor, void, after)
    };
    struct Paging {
        Cursor cursors;
        std::string next; // empty on the last page

        FIELDS(Paging, void, cursors, next)
    };

    std::optional<List<DataEntry>> data;
    Paging paging;

    FIELDS(FacebookFriendsInfo, void, data, paging)
};

// Reads a record from an answer of the social network. Returns an empty one if the text can't be read.
template <class Record> Record ReadGraphRecord(std::string_view rawResult) {
    try {
        const Ptr<Record> record = FromJson<Record>(rawResult);
        return record ? *record : Record();
    } catch (const std::exception&) {
        return {};
    }
}

}
