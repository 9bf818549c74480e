/*
 * Boots the screen system for a test, then opens, finds and awaits screens in it. The constructor
 * registers the types, Boot sets up the services and creates the screen manager, and only then can
 * Open push a screen and step frames until it rests. The services are static, so the destructor
 * resets them. Waiting and searching are free functions that need no ScreenTest.
 */
#include "tests/support/framework/screen_test.h"

#include <algorithm>

#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "framework/core/services/services.h"
#include "framework/extras/types.h"
#include "framework/types.h"

namespace Testing {

using namespace Engine;
using namespace Veltrane;

void SettleScreens(const std::function<void()>& stepFrame) {
  int stillFrames = 0;
  for (int frame = 0; frame < 600 && stillFrames < 3; ++frame) {
    stepFrame();
    const IUIScreenManager* screens = UIScreenManagerHandler::TryResolveUIScreenManager();
    // The still frames must be consecutive: one with movement, or without a screen manager, starts
    // the count again.
    stillFrames = screens && !screens->UpdatingStack() && !screens->AnyScreenTransitioning() ? stillFrames + 1 : 0;
  }
  EXPECT_GE(stillFrames, 3) << "the screens never came to rest: " << DescribeStack();
}

std::string TemplateName(const SceneObject& object) {
  // "prize(Clone)" gives "prize". Without the suffix, find returns npos and substr keeps the whole
  // name.
  return object.Name.substr(0, object.Name.find("(Clone)"));
}

std::string DescribeStack() {
  const IUIScreenManager* screens = UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!screens) return "";
  std::vector<UIScreen*> open = screens->ScreenStack();
  for (UIScreen* floating : screens->FloatingScreens()) open.push_back(floating);
  std::ranges::sort(open, {}, [](const UIScreen* screen) {  // "home (12)" was the twelfth to open
    const std::string& name = screen->Host().Name;
    // Compares numbers, not text, so that 9 comes before 12. stoi stops at the closing bracket,
    // but throws if no number is there.
    return std::stoi(name.substr(name.rfind('(') + 1));
  });
  std::string text;
  for (const UIScreen* screen : open) {
    text += Format(screen->IsActiveAndEnabled() ? "{0} " : "[{0}] ", TemplateName(screen->Host()));
  }
  return std::string(Trim(text));
}

SceneObject* FindInScenes(const std::string& path) {
  const std::size_t slash = path.find('/');
  const std::string first = path.substr(0, slash);
  for (Transform* top : Scenes::Get().FindComponents<Transform>()) {
    if (top->Host().Name != first && TemplateName(top->Host()) != first) continue;
    // For "prize/Panel/Close", each object called "prize" is searched for "Panel/Close". One that
    // lacks it does not end the search, so a second copy of the same template still gets its turn.
    if (Transform* found = slash == std::string::npos ? top : top->Find(path.substr(slash + 1))) return &found->Host();
  }
  return nullptr;
}

ScreenTest::ScreenTest() {
  Veltrane::RegisterTypes();
  Veltrane::RegisterExtras();
  View::Get().Resize(270, 480);
}

ScreenTest::~ScreenTest() {
  Services::ResetStatics();
}

void ScreenTest::Boot(const std::vector<std::string>& installerPaths,
                      std::vector<std::shared_ptr<IInstaller>> installers) {
  std::vector<std::string> paths = installerPaths;
  paths.insert(paths.end(),
               {"installers/base", "installers/storage", "installers/ui_camera", "installers/screen_manager",
                "installers/interaction_blocker", "installers/event_systems"});
  for (const std::string& path : paths) {
    const auto installer = Resources::Get().Load<Installer>(path);
    if (!installer) throw std::invalid_argument("there is no " + path);
    installers.push_back(installer);
  }
  // The global list also names installers of the game, which this floor does not know.
  Resources::Get().AddReader(Type::Of<GlobalDependencyConfigurer>(), "", {".json"},
                             [](auto&&...) { return std::make_shared<GlobalDependencyConfigurer>(); });
  Services::SetupInstance(installers);

  SceneObject::New("Screens").AddComponent<UIScreenManager>();
  Frames();
}

// _templates owns the object, so the returned pointer stays valid until the test ends, however
// many templates follow.
UIScreen* ScreenTest::Template(const std::string& name, const std::string& text) {
  return _templates.emplace_back(ReadTemplate(name, Json::Parse(text)))->GetComponent<UIScreen>();
}

UIScreen& ScreenTest::Open(const UIScreen* screen, ScreenCreatedCallback onCreated) {
  // The callback may run only during the frames that Settle steps, so it shares ownership of the
  // slot instead of pointing at a local variable. The screen must have been created by the time
  // Settle returns.
  const auto copy = std::make_shared<Ref<UIScreen>>();
  Screens().PushAndShow(screen, false, [copy, onCreated](UIScreen& created) {
    *copy = &created;
    onCreated(created);
  });
  Settle();
  return **copy;
}

UIScreen& ScreenTest::Open(const std::string& path, ScreenCreatedCallback onCreated) {
  return Open(UIScreen::Load(path), std::move(onCreated));
}

void ScreenTest::Settle() {
  SettleScreens([this] { Frames(); });
}

std::string ScreenTest::Stack() {
  return DescribeStack();
}

SceneObject* ScreenTest::TryFind(const std::string& path) {
  return FindInScenes(path);
}

}  // namespace Testing
