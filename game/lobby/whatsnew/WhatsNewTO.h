#pragma once
#include "engine/core/Fields.h"
#include "engine/core/JsonValue.h"
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(WhatsNewActions, None, HighRoller, HolidayEvent, Store, Offer, UpdateGame, LoyaltyRewards, Collections, PiggyBank, Raids, Invitational,
     GamePass, Journey, Puzzle)

// An announcement that the lobby shows, and what its buttons do.
struct WhatsNewTO {
    // What each button does. If its text is no known action, logs an error and returns None.
    WhatsNewActions PrimaryEnum() const;
    WhatsNewActions SecondaryEnum() const;
    WhatsNewActions CloseEnum() const;
    List<WhatsNewActions> Actions() const { return {PrimaryEnum(), SecondaryEnum(), CloseEnum()}; }
    DateTime CountdownDateTime() const { return DateTime::UnixEpoch().AddSeconds(CountdownTime); }

    std::string Id, PopupAssetId;
    std::int64_t StartTime = 0, EndTime = 0; // only used by the backend, like MinLevel
    std::int64_t Frequency = 0;              // seconds until it may be shown again; 0 shows it only once
    std::int64_t CountdownTime = 0;          // when the popup's countdown ends, in seconds since 1970
    std::string ContextId;
    int MinLevel = 0;
    JsonValue OfferTO;
    bool UseLocalization = false; // whether the texts below are keys of localized texts, and not the words themselves
    std::string Title, Body, PrimaryAction, PrimaryActionText;
    bool IsSecondaryActionVisible = false;
    std::string SecondaryAction, SecondaryActionText;
    bool IsCloseVisible = false;
    std::string CloseAction;

    FIELDS(WhatsNewTO, void, Id, PopupAssetId, StartTime, EndTime, Frequency, CountdownTime, ContextId, MinLevel, OfferTO, UseLocalization,
           Title, Body, PrimaryAction, PrimaryActionText, IsSecondaryActionVisible, SecondaryAction, SecondaryActionText, IsCloseVisible,
           CloseAction)
};

// The part of the player's data that has the announcements.
struct WhatsNewSlice {
    List<Ptr<WhatsNewTO>> WhatsNew;

    FIELDS(WhatsNewSlice, void, WhatsNew)
};

}
