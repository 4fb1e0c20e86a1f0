#pragma once
#include "framework/ui/loading/BaseLoadingScreenView.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

// Covers the screen while a machine loads. Most machines share one such screen (`isGenericLoadingScreen`). It shows the machine's logo: the
// child of `logosContainer` named after the game, or else the sprite <Title>Logo. The machine's background and its figure appear once the
// sprites <Title>Curtain and <Title>CurtainHero are loaded.
class SlotsLoadingScreenView : public BaseLoadingScreenView {
public:
    static std::string LogoSpriteId(CasinoGamesEnum game);
    static std::string CurtainSpriteId(CasinoGamesEnum game);

    std::string ScreenName() const override;

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;

private:
    void ShowLogo(CasinoGamesEnum game);
    void ShowWhenLoaded(Ref<Image> image, const std::string& spriteId);

    bool isGenericLoadingScreen = false;
    Ref<SceneObject> logosContainer;
    Ref<Image> machineLogo, curtain, hero;

    OPTIONAL(logosContainer, machineLogo, curtain, hero)
    FIELDS(SlotsLoadingScreenView, BaseLoadingScreenView, isGenericLoadingScreen, logosContainer, machineLogo, curtain, hero)
};

}
