#pragma once

#include "framework/core/container/contracts.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "tests/support/touch_test.h"

namespace Testing {

/// The screen stack with the game's templates, but without the game: only the installers that a test names.
///
///   Boot({"installers/economy"});
///   Open("screens/prize", [](UIScreen& screen) { screen.Host().GetComponent<PrizePopup>()->Init(50); });
///   Tap("prize/Panel/Close");
///   Settle();
///   EXPECT_EQ(Stack(), "");
class ScreenTest : public TouchTest {
 protected:
  ScreenTest();
  ~ScreenTest() override;

  /// Runs the given installers, then the named ones, then those the stack needs. The first of each class wins.
  void Boot(const std::vector<std::string>& installerPaths = {},
            std::vector<std::shared_ptr<Veltrane::IInstaller>> installers = {});

  static Veltrane::IUIScreenManager& Screens() { return *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager(); }
  /// Creates a screen template from its text.
  Veltrane::UIScreen* Template(const std::string& name, const std::string& text);
  /// Pushes and shows a template, and waits until it has appeared.
  Veltrane::UIScreen& Open(const Veltrane::UIScreen* screen, Veltrane::ScreenCreatedCallback onCreated = {});
  Veltrane::UIScreen& Open(const std::string& path, Veltrane::ScreenCreatedCallback onCreated = {});
  void Settle();
  static std::string Stack();

  /// A path starts with the name of a screen's template, or of another active object.
  Engine::SceneObject* TryFind(const std::string& path) override;
  std::string Surroundings() const override { return "; the open screens are " + Stack(); }

 private:
  std::vector<std::shared_ptr<Engine::SceneObject>> _templates;
};

/// Steps frames until nothing is queued and no screen moves. Fails the test after ten seconds.
void SettleScreens(const std::function<void()>& stepFrame);
/// The name of the template that an object was copied from, or else its own.
std::string TemplateName(const Engine::SceneObject& object);
/// The names of the open screens' templates in the order in which they opened, hidden ones in brackets:
/// "home [board] shop".
std::string DescribeStack();
/// Finds an object by a path that starts at any active object; a copy also matches its template's name.
Engine::SceneObject* FindInScenes(const std::string& path);

}  // namespace Testing
