#include "engine/platform/Application.h"

#include "engine/assets/CookedContent.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/MixRecorder.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Aside.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Markup.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Painter.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <thread>

namespace Com::Velquor {
namespace {

// How many frames run before the picture of a single template is taken: a popup has then opened.
constexpr int FramesBeforePicture = 30;
// A frame counts as no longer than this. A longer wait, in a debugger or while the window is dragged, isn't part of the game.
constexpr double LongestFrameSeconds = 1.0 / 3;
// If the picture's shorter side is no longer than this, sprites are loaded at half their resolution, which nobody can tell.
constexpr int LargestHalvedSide = 540;

int CountIn(std::string_view text, int most) {
    int count = -1;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (end != text.data() + text.size() || count < 0 || count > most)
        throw std::invalid_argument("Not a usable number: " + std::string(text));
    return count;
}

DateTime DayIn(std::string_view text) {
    if (const auto day = DateTime::TryParse(text)) return day->Date();
    throw std::invalid_argument("Not a date: " + std::string(text));
}

// One run of the game, from the opened window to the closed one.
class Session : public Object {
public:
    explicit Session(const ApplicationOptions& options)
        : options(options), window({options.title, options.width, options.height, options.isOffScreen || !options.picture.empty()}) {
        Sprite::HalvePages(Device::Facts().isLowEnd || std::min(Screen::Width(), Screen::Height()) <= LargestHalvedSide);
        const bool isRealTime = !window.IsOffScreen() || options.isRealTime;
        Painter::SetOnDemand(!isRealTime);
        AsideThreads::areFree = isRealTime;
        if (!options.record.empty()) recorder.emplace(options.record);
        else if (!window.IsOffScreen() && !options.isMuted) AudioDevice::Open();
    }
    ~Session() override {
        FrameLoop::Reset();
        AudioDevice::Close();
    }

    bool Run() {
        if (options.show.empty()) Scene::Load(options.scene);
        else Show(options.show);

        if (!options.script.empty()) Play(options.script);
        const bool endsByItself = !options.script.empty() || !options.picture.empty();
        const int frames = options.frames.value_or(options.script.empty() ? FramesBeforePicture : 0);
        for (int frame = 0; !Device::HasQuit() && (frame < frames || !(endsByItself || options.frames)); ++frame) Frame();
        if (!options.picture.empty() && !Painter::SavePicture(options.picture)) return false;
        if (recorder) recorder->Finish();

        Device::Quit();
        if (!Device::HasQuit()) FrameLoop::Run(FramePhase::Platform);
        return true;
    }

private:
    using Time = std::chrono::steady_clock;

    // Returns the English text for a key. Used if a template is shown alone (`--show`), without the game and its texts.
    std::string BuiltInText(std::string_view key) const {
        for (const JsonValue& row : texts["Strings"].Items())
            if (row["Id"].AsText() == key) return Markup(row["Value"].AsText());
        return std::string(key);
    }

    void Show(const std::string& id) {
        if (const auto bytes = Resources::Bytes(CookedContent::TextKind, "JSON/Localization/EN-US")) texts = JsonValue::Parse(bytes->view);
        Label::SetTranslator({this, &Session::BuiltInText});
        const std::optional<std::string> file = id.ends_with(".jsonc") ? Files::Read(id) : std::nullopt;
        const Ptr<Template> shown = file ? Template::Parse("shown", *file, id) : Template::Find(id);
        if (!shown) throw std::runtime_error("There is no template " + id);
        const Ref<SceneObject> backdrop = SceneObject::Create("backdrop");
        backdrop->SetAnchors({0, 0}, {1, 1});
        backdrop->Add<Image>()->SetColor(Color::Parse("#27125F"));
        shown->Instantiate()->SetActive(true);
    }

    void Play(const std::string& path) {
        ScriptPlayer player([this] {
            Frame();
            if (Device::HasQuit()) throw ScriptFailure("the game was closed");
        });
        player.pictureFolder = options.pictureFolder;
        player.RunFile(path);
    }

    void Frame() {
        const double seconds = !window.IsOffScreen() || options.isRealTime ? WaitForFrame() : Clock::FrameSeconds;
        window.ReadEvents();
        FrameLoop::Step(seconds);
        if (recorder) recorder->Record(seconds);
        window.Present();
        window.FitPicture();
        if (std::exchange(isPaused, Device::IsPaused()) != isPaused) AudioDevice::SetSilent(isPaused);
    }

    // Waits until the next frame is due, and returns how long the last one took. After a late frame, the next ones aren't shortened to
    // catch up.
    double WaitForFrame() {
        const auto length = std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(Clock::FrameSeconds));
        const Time::time_point last = std::exchange(frameStart, std::max(frameStart + length, Time::now()));
        std::this_thread::sleep_until(frameStart);
        return std::min(std::chrono::duration<double>(frameStart - last).count(), LongestFrameSeconds);
    }

    const ApplicationOptions& options;
    Window window;
    std::optional<MixRecorder> recorder;
    JsonValue texts;
    Time::time_point frameStart = Time::now();
    bool isPaused = false;
};

}

const char* const ApplicationOptions::Usage = R"(Options:
  --size WxH          of the window             --portrait          start upright
  --off-screen        no window, no sound       --real-time         off screen too, 30 frames a second
  --mute              no sound                  --scene NAME        start with that scene
  --cooked FOLDER     the cook's output         --data FOLDER       where the player's files are kept
  --script FILE       play it, then end         --pictures FOLDER   where its pictures go
  --show ID|FILE      look at one template      --frames N          end after so many frames
  --day 2026-01-15    as if it were noon of that day, with the same luck each time
  --backend ADDRESS   where the game finds its backend; "built-in" runs one in this process
  --link ADDRESS      as if the game had been opened by that link
  --picture FILE      run off screen and save the last frame as PNG
  --record FILE       write all sound to that WAV file, and say how loud each moment is
)";

void ApplicationOptions::Read(std::span<const char* const> arguments) {
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        const auto value = [&]() -> std::string_view {
            if (++i == arguments.size()) throw std::invalid_argument(name + " needs a value");
            return arguments[i];
        };
        if (name == "--portrait") isPortrait = true;
        else if (name == "--off-screen") isOffScreen = true;
        else if (name == "--real-time") isRealTime = true;
        else if (name == "--mute") isMuted = true;
        else if (name == "--scene") scene = value();
        else if (name == "--cooked") cookedFolder = value();
        else if (name == "--backend") backend = value();
        else if (name == "--link") link = value();
        else if (name == "--data") dataFolder = value();
        else if (name == "--script") script = value();
        else if (name == "--pictures") pictureFolder = value();
        else if (name == "--show") show = value();
        else if (name == "--picture") picture = value();
        else if (name == "--record") record = value();
        else if (name == "--day") day = DayIn(value());
        else if (name == "--frames") frames = CountIn(value(), INT32_MAX);
        else if (name == "--size") {
            const std::string_view size = value();
            const std::size_t cross = size.find('x');
            width = CountIn(size.substr(0, cross), 8192), height = CountIn(cross == size.npos ? "" : size.substr(cross + 1), 8192);
        } else throw std::invalid_argument("Unknown option " + name);
    }
    if (isOffScreen && script.empty() && picture.empty() && !frames)
        throw std::invalid_argument("--off-screen needs --script, --picture or --frames, as nobody could end the game");
}

int Application::Main(int argumentCount, const char* const* arguments, ApplicationOptions options) {
    if (argumentCount == 2 && std::string_view(arguments[1]) == "--help") {
        std::fputs(ApplicationOptions::Usage, stdout);
        return 0;
    }
    try {
        options.Read(std::span(arguments, argumentCount).subspan(1));
    } catch (const std::invalid_argument& fault) {
        std::fprintf(stderr, "%s\n%s", fault.what(), ApplicationOptions::Usage);
        return 2;
    }
    try {
        FrameLoop::TrapArithmeticFaults();
        if (options.day) {
            WallClock::Set(options.day->AddHours(12));
            Random::SeedAll(std::uint64_t(options.day->Ticks()));
        }
        // `show` names a single template, which is shown without the player's data.
        if (options.show.empty()) Device::Open(options.dataFolder);
        Device::Facts().launchLink = options.link;
        if (!options.cookedFolder.empty()) CookedContent::SetFolder(options.cookedFolder);
        if (!(options.show.empty() ? CookedContent::MountBuiltIn() : CookedContent::MountAll())) return 1;
        if (options.isPortrait) Screen::SetOrientation(Orientation::Portrait);
        if (options.prepare && options.show.empty()) options.prepare(options);
        return Session(options).Run() ? 0 : 1;
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}

}
