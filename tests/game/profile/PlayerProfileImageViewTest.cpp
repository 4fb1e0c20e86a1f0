/*
 * Drives a profile image view against a fake picture host and checks what it shows, what it logs
 * and how often it asks. Serve puts a file on the host and returns its address, Show passes a
 * picture to the view and steps until it should have arrived, and Shown and IsLoading read the
 * result from the view's children. The host's list of requests tells a picture that was kept from
 * one that was downloaded again.
 */
#include "game/profile/images/PlayerProfileImageView.h"

#include "engine/render/Texture.h"
#include "engine/ui/graphics/Image.h"
#include "tests/game/profile/FakeSocialLogin.h"
#include "tests/support/GameTest.h"
#include "tests/support/Meddler.h"
#include "tests/support/StaticHost.h"

namespace Com::Velquor::Corvane {
namespace {

// Serves the players' pictures in place of the CDN.
struct Faces : Meddler {
    using Meddler::Meddler;
    static constexpr const char* Folder = "http://backend.test/cdn/faces/";

    HostReply OnRequest(const HttpRequest& request) override {
        if (!request.url.starts_with("/cdn/faces/")) return Meddler::OnRequest(request);
        // The prefix has 11 characters. What follows is the name, along with a query if the url
        // holds one, so a file is only found by its exact name.
        const std::string name = request.url.substr(11);
        requests.Add(name);
        return {.status = files.Contains(name) ? 200 : 404, .body = files.Get(name)};
    }

    Dictionary<std::string, std::string> files;
    List<std::string> requests;
};

class ProfileImageTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        host.StepIn();
        view = Instantiate(R"({"base": "profileImage"})")->Get<PlayerProfileImageView>();
    }

    // Serves a PNG of one pixel under that name.
    std::string Serve(const std::string& name) {
        using namespace std::string_literals;
        // The `s` suffix is needed because the data contains zero bytes: without it, the string
        // would end at the first of them.
        host.files.Set(name,
                       "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\1\0\0\0\1\x08\x06\0\0\0\x1f\x15\xc4\x89\0\0\0\rIDATx\xda\x63\x64\x60\xf8\x5f"
                       "\x0f\0\x02\x87\x01\x80\xeb\x47\xba\x92\0\0\0\0IEND\xae\x42\x60\x82"s);
        return Faces::Folder + name;
    }
    // Four steps leave time for the request, its answer and the change of the image. Tests that
    // need a picture to be still on its way call Populate without them.
    void Show(const std::string& picture) { view->Populate(picture), Step(4); }
    Ptr<Sprite> Shown() const { return view->OwnerSceneObject().Find("playerImage")->Get<Image>()->OverrideSprite(); }
    bool IsLoading() const { return view->OwnerSceneObject().Find("loaderContainer")->IsActive(); }

    Faces host{backend};
    Ref<PlayerProfileImageView> view;
};

TEST_F(ProfileImageTest, APictureBelongsToItsLatestRequest) {
    // No step follows, so this request is still open when the owl replaces it. Its late answer
    // must not replace the owl.
    view->Populate(Serve("slow"));
    EXPECT_TRUE(IsLoading());
    Show("avatarOwl");
    ASSERT_EQ(host.requests.Count(), 1);
    EXPECT_EQ(Shown()->Name(), "avatarOwl");
    EXPECT_FALSE(IsLoading());

    view->Populate(Serve("slower"));
    view->Populate(Sprite::Load("avatarCat"));
    Step(4);
    EXPECT_EQ(Shown()->Name(), "avatarCat");

    Show(Serve("slow"));
    EXPECT_EQ(Shown()->GetTexture()->Name(), "http://backend.test/cdn/faces/slow");
    // The two requests are `slow` and `slower`. The second showing of `slow` adds none, although
    // its download ended after the view had turned to another picture.
    EXPECT_EQ(host.requests.Count(), 2) << "what came too late was kept";

    // An empty address is a known answer, so no loader appears. A missing value, as below, means
    // that the answer is still to come.
    view->LoadProfileImage(""), Step(4);
    EXPECT_FALSE(Shown() || IsLoading()) << "a player without a picture has the guest's";
    view->Populate(std::nullopt);
    EXPECT_TRUE(IsLoading()) << "nobody knows yet";
}

TEST_F(ProfileImageTest, TheLastSixteenDownloadsAndTheOwnPictureAreKept) {
    FakeSocialLogin::Register();
    Show(Serve("me"));
    // Downloads 0 to 16 after `me`, which makes 18 requests. Sixteen places keep 1 to 16 and drop
    // 0, while `me` survives as the player's own picture. The way back from 16 to 1 therefore asks
    // for nothing, and only the last request for 0 makes it 19.
    for (int i = 0; i < 17; ++i) Show(Serve(ToText(i)));
    for (int i = 16; i > 0; --i) Show(Serve(ToText(i)));
    Show(Serve("me"));
    EXPECT_EQ(host.requests.Count(), 18);
    Show(Serve("0"));
    EXPECT_EQ(host.requests.Count(), 19);
    EXPECT_FALSE(IsLoading());
}

TEST_F(ProfileImageTest, AFailureIsLoggedWithoutTheQueryAndShowsNoPicture) {
    host.files.Set("page", "<html>");
    Serve("damaged");
    // Cuts the file short, so that it begins like a picture but cannot be read to its end.
    host.files.Ensure("damaged").resize(50);
    for (const std::string picture : {"http://backend.test/cdn/faces/gone?token=hush", "http://backend.test/cdn/faces/page",
                                      "http://backend.test/cdn/faces/damaged", "avatarNobody"}) {
        // A valid picture comes first in each round, so an empty result proves that the failure
        // removed it.
        Show("avatarFox");
        Show(picture);
        EXPECT_FALSE(Shown()) << picture;
    }
    EXPECT_FALSE(WasLogged("hush"));
    ExpectError("Failed load profile image due to http error [404]", 1);
    // One for `page`, which is no image at all, and one for `damaged`. The missing file is counted
    // above by its status.
    ExpectError("[Not a picture]", 2);
    EXPECT_TRUE(WasLogged("Failed to load sprite [avatarNobody]"));
    ExpectError("avatarNobody");
}

TEST_F(ProfileImageTest, APictureIsFetchedOnceForAllWhoWaitForIt) {
    const auto other = Instantiate(R"({"base": "profileImage"})")->Get<PlayerProfileImageView>();
    other->Populate(Serve("shared"));
    view->Populate(Serve("shared"));
    other->Destroy(); // the picture must come even if the view that asked first is gone
    Step(4);
    EXPECT_EQ(Shown()->GetTexture()->Name(), "http://backend.test/cdn/faces/shared");
    EXPECT_EQ(host.requests.Count(), 1);

    // Nothing is served under this name yet, so the first try ends with 404. The second succeeds
    // only if that failure was not kept for the address.
    view->Populate("http://backend.test/cdn/faces/missing");
    Step(4);
    ExpectError("[404]", 1);
    Show(Serve("missing"));
    EXPECT_TRUE(Shown()) << "a failure may be tried again";
}

// Another player's client may have sent any text as the address of his picture.
TEST_F(ProfileImageTest, OnlyTheGamesOwnPlacesAreAskedForAPicture) {
    const StaticHost stranger("stranger.test");
    // The addresses cover a foreign host, longer hosts that merely begin with a familiar one, and
    // the right host with a path outside the folder `/cdn/`.
    for (const char* address : {"http://stranger.test/face", "http://backend.test.stranger.test/cdn/face", "http://backend.test/",
                                "http://backend.test/cdn@stranger.test/", "https://social.corvane.example.stranger.test/1/picture"}) {
        // Cleared in each round, so that a request is reported with the address that caused it.
        backend.ForgetRequests();
        Show(address);
        EXPECT_FALSE(Shown()) << address;
        EXPECT_TRUE(backend.Requests().IsEmpty()) << address;
    }
    EXPECT_TRUE(stranger.requests.IsEmpty());

    // A text that is no address is looked up as a sprite by name. Here it is the name of a
    // machine's screen, which must fail without fetching that machine's content.
    Show("SavannaHuntScreen");
    ExpectError("Failed to load sprite [SavannaHuntScreen]", 1);
    EXPECT_EQ(backend.CountRequests("cdn"), 0) << "a machine was downloaded";
}

}
}
