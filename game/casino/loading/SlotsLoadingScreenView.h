#pragma once
#include "framework/ui/loading/BaseLoadingScreenView.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

// The screen that covers a machine's load. The shared one shows that machine's logo: the child of `logosContainer` that is named after
// the game, else the sprite <Title>Logo. Its hero and its landscape appear behind that as soon as they are loaded.
class SlotsLoadingScreenView : public BaseLoadingScreenView {
public:
    static std::string LogoSpriteId(CasinoGamesEnum game);
    static std::string CurtainSpriteId(CasinoGamesEnum game);

    std::string ScreenName() const override;
    bool HasGameLogo(CasinoGamesEnum game) const;

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;

private:
    void ShowLogo(CasinoGamesEnum game);
    void ShowWhenLoaded(Ref<Image> image, const std::string& spriteId);
    bool CanLoadLogo(CasinoGamesEnum game) const;

    bool isGenericLoadingScreen = false;
    Ref<SceneObject> logosContainer;
    Ref<Image> machineLogo, curtain, hero;

    OPTIONAL(logosContainer, machineLogo, curtain, hero)
    FIELDS(SlotsLoadingScreenView, BaseLoadingScreenView, isGenericLoadingScreen, logosContainer, machineLogo, curtain, hero)
};

}
