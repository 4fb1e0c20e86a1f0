/*
 * Decides when a player may be asked for a rating, and shows the popup that suits the occasion.
 * Startup registers one of two managers as `IRateUs`, and the lobby check and other callers go
 * through that service. `ShouldDisplayPopup` gives a first answer, then `DisplayPopup` tests the
 * conditions again, as an asset may have been loading in between. The occasions share a universal
 * date on the device and a one-time key in the player's stats, so what happens on one occasion can
 * hold back the others.
 */
#include "game/features/rateus/RateUsManagers.h"

#include "engine/platform/Device.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/rateus/RateUsPopupView.h"
#include "game/features/rateus/RateUsSettings.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Reason = RateUsReasonsEnum;

const StartUpStep startUp(StartUp::RateUs, [] {
    // Both conditions must hold for the native manager. An iOS device with the setting off gets
    // the game's own popups.
    if (GameEngine::IsIOS() && GameSettings<RateUsSettings>().AllowIOSNativeRateUsPrompt())
        RegisterNew<NativePromptRateUsManager, IRateUs>();
    else RegisterNew<PopupRateUsManager, IRateUs>();
});

// Returns true if the popup is on screen or its asset is still loading. In the second case,
// `whenLoaded` finishes the job later.
bool CheckForRateUs(PlayerHomeView& lobby) {
    const auto* rateUs = GameEngine::FindService<IRateUs>();
    if (!rateUs) return false;
    // Checkout comes before the lobby occasion. It has just passed its test if it is chosen, so
    // only the lobby reason needs another one below.
    const Reason reason = rateUs->ShouldDisplayPopup(Reason::Checkout) ? Reason::Checkout : Reason::Lobby;
    if (reason == Reason::Lobby && !rateUs->ShouldDisplayPopup(reason)) return false;

    // This may run long after the check has returned, so it keeps its own copy of `reason` and
    // looks the service up again.
    const auto display = [&lobby, reason] {
        return GameEngine::GetService<IRateUs>()->DisplayPopup(reason, {&lobby, &PlayerHomeView::ContinueQueueOrShowContent});
    };
    const Delegate<void(bool)> whenLoaded(&lobby, [&lobby, display](bool isLoaded) {
        // The check has already returned true by now. If loading fails or the player may no longer
        // be asked, the lobby has to be told to move on, as no popup will call
        // `ContinueQueueOrShowContent`.
        if (!isLoaded || !display()) lobby.Windows().SkipCurrent();
    });
    const std::string assetId = rateUs->AssetIdForPopup(reason);
    const bool isAtHand = assetId.empty() || lobby.Windows().CheckIfAssetsAreLoaded({assetId}, whenLoaded);
    return !isAtHand || display();
}

const LobbyPopupCheck check(LobbyCheck::RateUs, CheckForRateUs);

// One occasion to ask for a rating, with its popup. If there is a `dateKey`, the device stores under it when the popup was last shown, and
// the next one comes only `intervalHours` later.
struct RateUsOccasion {
    std::string assetId;
    const char* variant = "";
    const char* dateKey = nullptr;
    std::int64_t intervalHours = 0;
};

RateUsOccasion OccasionOf(Reason reason) {
    using Manager = PopupRateUsManager;
    const auto settings = GameSettings<RateUsSettings>();
    switch (reason) {
    // The lobby setting is in days and the others in hours: 3 days become 72 hours here. The
    // booking and checkout occasions leave the key null and the interval 0.
    case Reason::Lobby: return {"RateUsPopup", "lobby", Manager::LAST_RATE_US_DATE_KEY, settings.RateUsDayInterval() * 24LL};
    case Reason::BigWin:
        return {settings.RateUsBigWinPopupId(), "big_win", Manager::LAST_RATE_US_BIG_WIN_DATE_KEY, settings.RateUsBigWinHourInterval()};
    case Reason::RoomBooking: return {settings.RateUsRoomBookedPopupId(), "room_booked"};
    case Reason::BuffetBooking: return {settings.RateUsBuffetBookedPopupId(), "buffet_booked"};
    case Reason::Checkout: return {settings.RateUsCheckoutPopupId(), "checkout"};
    default: return {};
    }
}

DateTime StoredDate(const char* key, DateTime otherwise) {
    return DateTimeExtensions::SafeParse(GameEngine::LocalPlayerDataManager()->GetString(key), otherwise);
}

bool HaveHoursPassed(const char* dateKey, std::int64_t hours) {
    // Without a stored date, the minimum date makes the interval count as over. With 72 hours, a
    // popup shown on Monday at noon allows the next from Thursday at noon, that moment included.
    return ServerTime::Now() >= StoredDate(dateKey, DateTime::MinValue()).AddHours(hours);
}

bool IsOldEnough() {
    return CorvaneEngine::PlayerStats()->AgeInDaysWithoutUtcOffset() >= GameSettings<RateUsSettings>().RateUsPopupMinPlayerAge();
}

bool IsPastCheckoutDate(std::string_view asker) {
    // The maximum date stands for a missing entry, so a player without a checkout date is never
    // past it.
    const bool isPast = StoredDate(IRateUs::RATE_US_CHECKOUT_DATE, DateTime::MaxValue()) < ServerTime::Now();
    GameEngine::DebugMsg("--- DEBUG Checkout Rate Us {0}:{1}. HasCheckoutDate: {2} IsPastCheckoutDate: {1}", asker, isPast,
                         GameEngine::LocalPlayerDataManager()->HasEntry(IRateUs::RATE_US_CHECKOUT_DATE));
    return isPast;
}

bool MayAsk(Reason reason) {
    const auto settings = GameSettings<RateUsSettings>();
    const Ref<PlayerStatsStateController> stats = CorvaneEngine::PlayerStats();
    // All occasions use the same one-time key, so agreeing to rate once ends the requests on every
    // one of them.
    if (reason == Reason::None || !IsOldEnough() || stats->WasOneTimePopupDisplayed(settings.RateUsPopupKey())) return false;
    if (reason == Reason::Lobby && (!settings.EnableRateUsLobbyPopup() || stats->PlayerLevel() < settings.RateUsMinimumLevel()))
        return false;

    const RateUsOccasion occasion = OccasionOf(reason);
    // An interval of 0 skips the universal interval too, and keeps a null `dateKey` from being
    // read. Otherwise both must be over: with a universal interval of 48 hours, a popup shown 24
    // hours ago blocks the lobby one even if the lobby's own interval has passed.
    return occasion.intervalHours == 0 ||
           (HaveHoursPassed(PopupRateUsManager::LAST_RATE_US_UNIVERSAL_DATE_KEY, settings.RateUsUniversalHourInterval()) &&
            HaveHoursPassed(occasion.dateKey, occasion.intervalHours));
}

bool IsBooking(Reason reason) { return reason == Reason::RoomBooking || reason == Reason::BuffetBooking; }

}

bool PopupRateUsManager::ShouldDisplayPopup(Reason reason) const {
    if (!IsOldEnough()) {
        GameEngine::DebugMsg("Preventing Rate Us Popup due to player age");
        return false;
    }
    return reason == Reason::Checkout ? IsPastCheckoutDate("ShouldDisplayPopup") : MayAsk(reason);
}

std::string PopupRateUsManager::AssetIdForPopup(Reason reason) const { return OccasionOf(reason).assetId; }

bool PopupRateUsManager::DisplayPopup(Reason reason, Delegate<void()> onAnswered) {
    // `MayAsk` knows nothing of the checkout date, so that is tested separately.
    if ((reason == Reason::Checkout && !IsPastCheckoutDate("DisplayCheckoutPopup")) || !MayAsk(reason)) return false;
    const RateUsOccasion occasion = OccasionOf(reason);
    const Ref<RateUsPopupView> popup = RateUsPopupView::InstantiatePopup(occasion.assetId);
    // Nothing has been stored yet, so a missing asset doesn't use up the occasion.
    if (!popup) return false;

    const auto storage = GameEngine::LocalPlayerDataManager();
    const std::string now = ServerTime::Now().ToString();
    if (occasion.dateKey) storage->SetString(occasion.dateKey, now);
    // Bookings and checkout set this date as well, though they don't wait for it themselves. They
    // thus delay the lobby and big win popups.
    storage->SetString(LAST_RATE_US_UNIVERSAL_DATE_KEY, now);
    // Each stored checkout date leads to one popup at most.
    if (reason == Reason::Checkout) storage->DeleteEntry(RATE_US_CHECKOUT_DATE);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordRateUsDisplayed(occasion.variant);
    GameEngine::DispatchEvent(RateUsEvents::OnDisplayed);

    // `variant` points to a string literal, so the copied pointer outlives `occasion`.
    popup->Populate({this, [this, variant = occasion.variant, onAnswered](bool hasRated) {
                         RateUsResponse(hasRated, variant);
                         onAnswered();
                     }});
    return true;
}

void PopupRateUsManager::RateUsResponse(bool hasRated, std::string_view variant) {
    const auto settings = GameSettings<RateUsSettings>();
    if (hasRated) {
        Device::OpenAddress(GameEngine::IsAndroid() ? settings.RateUsGameLinkAndroid() : settings.RateUsGameLinkIos());
        // Only a yes sets the key. After "maybe later", the player can be asked again.
        CorvaneEngine::PlayerStats()->OnOneTimePopupDisplayed(settings.RateUsPopupKey());
    }
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        hasRated ? analytics->RecordRateUsClicked(variant) : analytics->RecordRateUsDismissed(variant);
}

// Big wins have a limit of one, while room and buffet bookings share a count with a limit of two.
// Other reasons give false, so the lobby check shows nothing with this manager.
bool NativePromptRateUsManager::ShouldDisplayPopup(Reason reason) const {
    const auto storage = GameEngine::LocalPlayerDataManager();
    if (reason == Reason::BigWin) return IsOldEnough() && storage->GetInt(BIG_WIN_SEEN_COUNT_KEY) < 1;
    return IsBooking(reason) && IsOldEnough() && storage->GetInt(BOOKING_SEEN_COUNT_KEY) < 2;
}

bool NativePromptRateUsManager::DisplayPopup(Reason reason, Delegate<void()>) {
    const auto storage = GameEngine::LocalPlayerDataManager();
    // `HaveHoursPassed` treats a missing date as long past, hence the test for an empty string
    // first. After 365 * 24 = 8760 hours, the date and both counts are deleted, and the limits
    // start afresh.
    const bool isNewYear = !storage->GetString(NATIVE_FIRST_SEEN_KEY).empty() && HaveHoursPassed(NATIVE_FIRST_SEEN_KEY, 365 * 24);
    if ((reason == Reason::BigWin || IsBooking(reason)) && IsOldEnough() && isNewYear)
        for (const char* key : {NATIVE_FIRST_SEEN_KEY, BIG_WIN_SEEN_COUNT_KEY, BOOKING_SEEN_COUNT_KEY}) storage->DeleteEntry(key);
    return false;
}

}
