#pragma once
#include "engine/core/Color.h"
#include "engine/core/Delegate.h"
#include "engine/core/Dictionary.h"

namespace Com::Velquor::Pelmont {

// Takes the text after the command's name, writes what it has to report, and returns whether it worked.
using CheatCommand = Delegate<bool(const std::string& parameters, std::string& output)>;

// A command that testers can type. It needs a name, a function and a help text: if one of them is missing, an error is logged, and the
// object stays empty.
class BaseCheat {
public:
    BaseCheat(std::string name, Pelmont::CheatCommand command, std::string help);

    const std::string& Cheat() const { return cheat; }
    const Pelmont::CheatCommand& CheatCommand() const { return cheatCommand; }
    const std::string& CheatHelp() const { return cheatHelp; }
    // Takes the command's function and help text away, so that it does nothing any more.
    void Destroy();

private:
    std::string cheat, cheatHelp;
    Pelmont::CheatCommand cheatCommand;
};
using ICheat = BaseCheat;

class IDebugConsoleView {
public:
    virtual ~IDebugConsoleView() = default;
};

// What a testers' console offers to the features that bring commands. The game ships without one.
class IDebugConsole {
public:
    virtual ~IDebugConsole() = default;

    // For each shortcut's label, the command that it runs.
    virtual const Dictionary<std::string, std::string>& RegisteredShortcutsDic() const = 0;
    virtual const List<std::string>& CommandsHistory() const = 0;
    virtual List<Ptr<ICheat>> CommandsList() const = 0;
    virtual Ref<IDebugConsoleView> DebugConsoleView() const = 0;
    virtual std::string GetEntireLogString() const = 0;
    virtual void Init(const std::string& viewAssetPath, bool enableScreenNotifications, int historySize = 50) = 0;
    virtual void Destroy() = 0;

    virtual bool RegisterCheat(const std::string& cheat, CheatCommand command, const std::string& helpMsg) = 0;
    virtual void UnregisterCheat(const std::string& cheat) = 0;
    virtual bool HasCheat(const std::string& cheat) const = 0;
    virtual bool ExecuteCommand(const std::string& command, std::string& output, bool addToHistory = true) = 0;
    virtual std::string CommandHelp(const std::string& command) const = 0;
    virtual std::string CycleHistory(bool newFirst) = 0;
    virtual List<std::string> SearchCommands(const std::string& keyword) const = 0;

    virtual void OpenConsole(const std::string& consoleSubScreen) = 0;
    virtual void CloseConsole() = 0;
    virtual void ToggleConsole() = 0;

    virtual void RegisterShortcut(const std::string& label, const std::string& command, std::optional<Color> color = {}) = 0;
    virtual void UnregisterShortcut(const std::string& label) = 0;
    virtual bool ExecuteShortcut(const std::string& label, std::string& output) = 0;

    virtual void DisplayErrorNotification() = 0;
    virtual void DisplayWarningNotification() = 0;
    virtual void DisplayMessageNotification() = 0;
    virtual void DisplayLogNotification() = 0;
};

}
