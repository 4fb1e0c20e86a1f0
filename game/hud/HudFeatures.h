#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

// What the HUD asks the features around it. Each is a service that exists only while its feature does; without it its button stays hidden.
namespace Com::Velquor::Corvane {

// The store's window, and the events of its purchases.
class IStoreWindow : public virtual IGameService {
public:
    static constexpr const char* OnOpenStoreRequest = "StoreManagerEvent.OnOpenStoreRequest";
    static constexpr const char* OnPurchaseRequest = "StoreManagerEvent.OnPurchaseRequest";
    static constexpr const char* OnPurchaseSuccess = "StoreManagerEvent.OnPurchaseSuccess";
    static constexpr const char* OnPurchaseFailed = "StoreManagerEvent.OnPurchaseFailed";
    static constexpr const char* OnPurchaseCanceled = "StoreManagerEvent.OnPurchaseCanceled";

    virtual bool IsStoreOpen() const = 0;
    virtual void OpenStore() = 0;
    virtual void CloseStore() = 0;
};

// The free gift that waits in the store now and then.
class IGiftBox : public virtual IGameService {
public:
    static constexpr const char* GiftBoxChanged = "GiftBoxEvent.GiftBoxChanged";

    virtual bool IsGiftBoxReady() const = 0;
};

// The chat with a VIP's personal host, which is reached through the settings.
class IInGameHostManager : public virtual IGameService {
public:
    static constexpr const char* UnreadMessageUpdated = "InGameHostManager.UnreadMessageUpdated";

    virtual bool HasValidUserData() const = 0;
    virtual int UnreadMessageCount() const = 0;
    virtual void ShowSupport(Delegate<void()> onClose) = 0;
};

}
