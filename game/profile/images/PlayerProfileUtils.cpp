#include "game/profile/images/PlayerProfileUtils.h"

#include "engine/core/FrameLoop.h"
#include "engine/net/Http.h"
#include "engine/render/Pixels.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/ui/graphics/Image.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

namespace {

// A picture that is being downloaded. If it is requested again meanwhile, there is only one download.
class WebPicture : public Object {
public:
    explicit WebPicture(std::string address) : address(std::move(address)) {}
    void Fetch();

    List<Delegate<void(Ptr<Sprite>)>> waiting;

private:
    void OnDownloaded(const HttpResponse& response);
    void OnArrived(Ptr<Sprite> sprite);
    std::string Name() const { return address.substr(0, address.find('?')); } // the address without its query, which may contain a token

    const std::string address;
};

class WebPictures : public FrameSystem {
public:
    WebPictures() : FrameSystem(FramePhase::Cleanup) {}

    // The downloaded pictures by address, the oldest first. If there are too many, the oldest is dropped. They are kept when the game
    // restarts.
    Dictionary<std::string, Ptr<Sprite>> cachedWebSprites;
    Dictionary<std::string, Ptr<WebPicture>> expected;

private:
    void Reset() override { expected.Clear(); }
    void Restore() override { cachedWebSprites.Clear(); }
} webPictures;

// If `address` is the player's own picture in the social network, returns the service that stores it; null for all other pictures.
ISocialLogin* KeeperOf(const std::string& address) {
    return PlayerProfileUtils::IsCurrentPlayerFacebookProfileImage(address) ? GameEngine::FindService<ISocialLogin>() : nullptr;
}

void WebPicture::Fetch() {
    auto* social = GameEngine::FindService<ISocialLogin>();
    if (social && social->LoadProfilePicture(address, {this, &WebPicture::OnArrived})) return;
    if (CorvaneEngine::Environment()->IsOnCdn(address)) {
        Http::Send({.url = address, .mostBytes = 2 << 20}, {this, &WebPicture::OnDownloaded});
        return;
    }
    // Only loads pictures from the social network and from the game's own CDN. With any other address, a player could learn who looks at
    // his profile.
    GameEngine::LogWarning("A player's picture lies at a strange place [{0}]", Name());
    OnArrived(nullptr);
}

void WebPicture::OnDownloaded(const HttpResponse& response) {
    if (response.IsSuccessful() && Texture::IsPicture(response.body)) {
        const Ptr<Texture> picture = Texture::FromPicture(response.body, Name());
        // Only the picture's header has been read so far. Decodes the rest now, so that a damaged picture counts as an error.
        if (!Pixels::Of(response.body, picture->Width(), picture->Height()).empty()) return OnArrived(Sprite::FromTexture(picture));
    }
    GameEngine::LogError("Failed load profile image due to http error [{0}] [{1}] [{2}]", response.status,
                         response.IsSuccessful() ? "Not a picture" : response.error, Name());
    OnArrived(nullptr);
}

void WebPicture::OnArrived(Ptr<Sprite> sprite) {
    webPictures.expected.Remove(address);
    if (!sprite) return;
    for (const auto& show : waiting) show(sprite);
    if (ISocialLogin* keeper = KeeperOf(address); keeper && !keeper->ProfileSprite()) keeper->SetProfileSprite(sprite);
    else PlayerProfileUtils::CacheSprite(address, sprite);
}

}

// Loads the profile picture for the image on the same scene object. If another picture is wanted before the first has come, shows only that
// one.
class ProfileImageLoader : public Component {
public:
    void Load(const std::string& picture) {
        wanted = picture;
        if (!picture.starts_with("http")) return LoadLocalAvatarImage(picture);
        const ISocialLogin* keeper = KeeperOf(picture);
        const Ptr<Sprite> known = keeper && keeper->ProfileSprite() ? keeper->ProfileSprite() : webPictures.cachedWebSprites.Get(picture);
        if (known) return Show(picture, known);
        Ptr<WebPicture>& expected = webPictures.expected.Ensure(picture);
        const bool isFirst = !expected;
        if (isFirst) expected = Create<WebPicture>(picture);
        expected->waiting.Add({this, [this, picture](const Ptr<Sprite>& sprite) { Show(picture, sprite); }});
        if (isFirst) expected->Fetch();
    }

    void Cancel() { wanted.clear(); }

private:
    void LoadLocalAvatarImage(const std::string& id) {
        const auto fail = [id](Ptr<IGameAsset>) { GameEngine::LogError("Failed to load sprite [{0}]", id); };
        // Only shows avatars that come with the game. Otherwise, a player could name any asset as his picture, and all who see him would
        // download it.
        if (!Sprite::Exists(id)) return fail(nullptr);
        GameEngine::AssetsManager()->LoadAsset(id, {this, [this, id](Ptr<IGameAsset> asset) { Show(id, asset->GetSprite()); }},
                                               {this, fail});
    }

    void Show(const std::string& picture, const Ptr<Sprite>& sprite) {
        if (picture == wanted) OwnerSceneObject().Get<Image>()->SetOverrideSprite(sprite);
    }

    std::string wanted;

    FIELDS(ProfileImageLoader, Component)
};

COMPONENT(ProfileImageLoader)

void PlayerProfileUtils::LoadProfileImage(const std::string& picture, const Ref<Image>& image) {
    if (image && !picture.empty()) image->OwnerSceneObject().GetOrAdd<ProfileImageLoader>()->Load(picture);
}

void PlayerProfileUtils::CancelLoad(const Ref<Image>& image) {
    if (const auto loader = image->OwnerSceneObject().Get<ProfileImageLoader>()) loader->Cancel();
}

bool PlayerProfileUtils::IsCurrentPlayerFacebookProfileImage(const std::string& address) {
    const auto* social = GameEngine::FindService<ISocialLogin>();
    const auto player = CorvaneEngine::PlayerStats();
    return !address.empty() && ((social && address == social->ProfileImageUrl()) || (player && address == player->ProfileImageUrl()));
}

void PlayerProfileUtils::CacheSprite(const std::string& address, Ptr<Sprite> sprite) {
    auto& cache = webPictures.cachedWebSprites;
    cache.Set(address, std::move(sprite));
    if (cache.Count() > CACHE_SIZE) cache.Remove(cache.Keys().First());
}

}
