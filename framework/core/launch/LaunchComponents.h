#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor::Pelmont {

// Stands in the first scene, and loads the next one after some seconds.
class SplashScreenComponent : public Component {
protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    float splashDurationInSeconds = 3;
    std::string targetSceneName = "GameLoader";
    double timePassed = 0;
    bool isValidScene = false;

    FIELDS(SplashScreenComponent, Component, splashDurationInSeconds, targetSceneName)
};

// Loads the game's scene if the program was started with another scene.
class GameSceneLauncher : public Component {
protected:
    void OnStart() override;

private:
    std::string mainGameSceneName = "Game";

    FIELDS(GameSceneLauncher, Component, mainGameSceneName)
};

// Runs the routines that are started with `GameEngine::ExecuteCoroutine`.
class CoroutineRunner : public Component {
    FIELDS(CoroutineRunner, Component)
};

}
