#include "backend/players/Bots.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/render/text/TextLayout.h"
#include "game/lobby/popups/ScriptedLobby.h"
#include "tests/game/features/battles/BattleFixture.h"
#include "tests/support/Meddler.h"

#include <set>

namespace Com::Velquor::Corvane {
namespace {

// Puts text tags before the names of all bots, in replies and in socket messages. Another player's client could send such a name, and it
// must be shown as it is written.
struct Renamer : Meddler {
    static constexpr std::string_view Tags = "<size=900%><sprite=x>";

    explicit Renamer(TestBackend& backend) : Meddler(backend) {
        const Server::Bots bots(Server::Call(backend.Core()));
        for (int i = 0; i < Server::Bots::Count; ++i) names.insert(bots.Numbered(i).callSign);
        garble = [this](std::string& message) { message = Renamed(message); };
    }

    HostReply OnRequest(const HttpRequest& request) override {
        HostReply reply = backend.OnRequest(request);
        if (!request.url.starts_with("/cdn/")) reply.body = Renamed(reply.body);
        return reply;
    }

    // Also finds names in JSON that is a text inside other JSON.
    std::string Renamed(std::string_view json) const {
        std::string renamed;
        for (std::size_t end; !json.empty(); json.remove_prefix(end)) {
            end = std::min(json.find_first_of("\"\\", 1), json.size());
            const bool isName = json[0] == '"' && names.contains(json.substr(1, end - 1));
            renamed.append(json.substr(0, 1)).append(isName ? Tags : "").append(json.substr(1, end - 1));
        }
        return renamed;
    }

    std::set<std::string, std::less<>> names;
};

// Runs the scripts of all features that are played with others, and checks each name that a label shows.
struct StrangeNamesTest : BattleFixture {
    void SetUp() override {
        others.StepIn();
        for (const char* command : {"raid on", "mini on"}) backend.Command(command);
    }

    void StartANewPlayer(const std::string& device) {
        Kill();
        Device::SetDataFolder(Format("{0}/{1}", TemporaryFolder(), device));
        Device::Facts().id = device;
        Preferences::Reload();
        PrepareLobbyForScripts();
        Start();
        Label::TextChanged().Add({this, &StrangeNamesTest::Read});
        count = 0;
    }

    void Read(Ref<Label> label) {
        if (!Text::Contains(label->Text(), Renamer::Tags)) return;
        std::string shown;
        for (const TextCharacter& letter : label->Geometry().characters) shown += char(letter.character);
        EXPECT_TRUE(Text::Contains(shown, Renamer::Tags)) << label->OwnerSceneObject().Path() << " shows only " << shown;
        ++count;
    }

    Renamer others{backend};
    int count = 0;
};

TEST_F(StrangeNamesTest, AreShownAsTheyAreWritten) {
    for (const char* tour :
         {"inbox/inbox", "leaderboards/leaderboards", "tournaments/tournaments", "clans/clans", "clanchat/clanChat", "raids/raids"}) {
        SCOPED_TRACE(tour);
        StartANewPlayer(tour);
        ScriptPlayer().RunFile(Format("game/features/{0}.play", tour));
        EXPECT_GT(count, 0);
    }
    SCOPED_TRACE("battles");
    StartANewPlayer("battles");
    Search();
    Play("wait machine \n wait idle");
    PlayToTheEnd();
    LeaveResult();
    EXPECT_GT(count, 0);
}

}
}
