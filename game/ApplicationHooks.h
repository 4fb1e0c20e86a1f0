#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

#include <array>

namespace Com::Velquor::Corvane {

enum class ApplicationMoment { Pause, Resume, Reconnect, Quit, ShutDown };

// What the root calls; features use ApplicationHooks.
class BaseApplicationHooks : public Enlisted<BaseApplicationHooks> {
public:
    // A hook that throws does not keep the others from running.
    static void RunAll(ApplicationMoment moment) {
        for (const BaseApplicationHooks* hooks : All()) Guarded([&] { hooks->Run(moment); });
    }
    static bool IsReloadBlocked() {
        return All().Count([](const BaseApplicationHooks* hooks) { return hooks->BlocksReload(); }) > 0; // each tells the log
    }

protected:
    ~BaseApplicationHooks() = default;

private:
    virtual void Run(ApplicationMoment moment) const = 0;
    virtual bool BlocksReload() const = 0;
};

// A service's part in the application's life, as a static object in its own file. The hooks run only while the service is registered.
//     const ApplicationHooks<ChatManager> hooks({.pause = [](ChatManager& chat) { chat.Disconnect(); }});
template <class Service> class ApplicationHooks final : BaseApplicationHooks {
public:
    struct Hooks {
        // After the player's state was saved, and before the pause event.
        void (*pause)(Service&) = nullptr;
        // Before the resume event, unless the game reloads; `reconnect` follows a second later, unless it is paused again.
        void (*resume)(Service&) = nullptr;
        void (*reconnect)(Service&) = nullptr;
        // Before the state is saved for the last time.
        void (*quit)(Service&) = nullptr;
        // The root is destroyed, as by a reload. Listeners and routines are gone; assets are still there.
        void (*shutDown)(Service&) = nullptr;
        // Whether something would be lost to the reload after a long pause.
        bool (*blocksReload)(Service&) = nullptr;
    };

    explicit ApplicationHooks(const Hooks& hooks) : hooks(hooks) {}

private:
    void Run(ApplicationMoment moment) const override {
        const auto hook = std::array{hooks.pause, hooks.resume, hooks.reconnect, hooks.quit, hooks.shutDown}[std::size_t(moment)];
        if (Service* service = GameEngine::FindService<Service>(); service && hook) hook(*service);
    }
    bool BlocksReload() const override {
        Service* service = GameEngine::FindService<Service>();
        return service && hooks.blocksReload && hooks.blocksReload(*service);
    }

    Hooks hooks;
};

}
