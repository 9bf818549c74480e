/*
 * Shows alerts as drawn by the game, by Android and by iOS, and checks that the callback gets the
 * button's index and the typed text. Filled prepares an alert and Note makes the callback, which
 * adds "name:index:input " to Story. The answer comes from a tap, from a controller or from a
 * simulated phone event, and frames have to pass before the story is checked. Several tests drop
 * or reuse the alert to pin down how long it lives and which callback counts.
 */
#include "engine/device/device.h"
#include "engine/scene/class_list.h"
#include "engine/scene/template.h"
#include "framework/ui/alert/android_alert_view.h"
#include "framework/ui/alert/enjin_alert_view_controller.h"
#include "framework/ui/alert/ios_alert_view.h"
#include "tests/support/framework/android_phone.h"
#include "tests/support/framework/platform_test.h"

namespace Veltrane {
namespace {

using Testing::Lines;

/// A game's own, which draws nothing.
struct OwnAlertController final : BaseEnjinAlertViewController {
  static void Describe(Engine::TypeBuilder<OwnAlertController>& type) { type.Base<BaseEnjinAlertViewController>(); }
  std::optional<std::string> InputText() const override { return std::nullopt; }
  void Setup(EnjinAlertView& alertView) override { View = &alertView; }
  // Does not keep the alert alive; it is only the way for the test to answer.
  Engine::Ref<EnjinAlertView> View;
};

struct AlertTest : Testing::PlatformTest {
  static std::shared_ptr<IAlertView> Filled(std::shared_ptr<IAlertView> alert) {
    alert->Title = "Who is playing?";
    alert->Message = "Tell us your name, and we will keep your words and coins safe for you.";
    alert->Signature = "1234-abcd";
    alert->Buttons = {"Save", "Not now"};
    alert->Input = true;
    return alert;
  }
  /// Writes the answer into the story.
  IAlertView::ResultDelegate Note(const std::shared_ptr<IAlertView>& alert, const std::string& name) {
    // Captures a plain pointer, since the alert holds this callback: a shared pointer would make a
    // cycle, and the alert would never be released. The pointer is valid because the alert exists
    // while it reports.
    return [this, view = alert.get(), name](int index) {
      Story += Engine::Format("{0}:{1}:{2} ", name, index, view->InputText().value_or("none"));
    };
  }
  void Press(int index) {
    Frames(2);
    Tap("alert/Dialog/Panel/Buttons/Button" + Engine::ToText(index));
  }

  std::string Story;
};

TEST_F(AlertTest, ADrawnAlertReportsItsButtonAndInputThoughNobodyKeepsIt) {
  Restart({"installers/alert"});
  auto alert = Filled(Get<IAlertView>().Clone());
  alert->Show(Note(alert, "replaced"));
  // The second call takes the place of the first, so the story must not mention "replaced".
  alert->Show(Note(alert, "shown"));
  // Gives up the test's only owner. While shown, the alert has to stay alive by itself, and after
  // the answer it has to be gone.
  const Engine::Ref<IAlertView> weak = std::exchange(alert, nullptr);
  Frames(2);
  Tap("alert/Dialog/Panel/Input");
  Type("Anna");
  KeepAtAllSizes("alert");
  Press(1);
  Frames(2);
  EXPECT_EQ(Story, "shown:1:Anna ");
  EXPECT_FALSE(TryFind("alert"));
  EXPECT_FALSE(weak);
}

TEST_F(AlertTest, ADrawnAlertMayBeShownAgainFromItsCallback) {
  Restart({"installers/alert"});
  const auto alert = Filled(Get<IAlertView>().Clone());
  EXPECT_THROW(alert->Clone()->Show({}), std::invalid_argument);  // a clone has no buttons
  EXPECT_FALSE(TryFind("alert"));
  alert->Show([&](int) {
    alert->Title = "";
    alert->Input = false;
    alert->Buttons = {"Ok"};
    // Showing from within the callback means the end of the first round must not close the second.
    alert->Show(Note(alert, "again"));
  });
  Press(0);
  Frames(2);
  KeepPicture("alert_plain");
  // An empty title is hidden, and a single button leaves no Button1 behind from the first round.
  EXPECT_FALSE(Find("alert/Dialog/Panel/Title").IsActive());
  EXPECT_FALSE(TryFind("alert/Dialog/Panel/Buttons/Button1"));
  Press(0);
  EXPECT_EQ(Story, "again:0:none ");
}

TEST_F(AlertTest, AnAlertOfAnotherControllerAnswersThoughNobodyKeepsIt) {
  // Lets the template below name the class, so it has to come first.
  Engine::ListClasses<OwnAlertController>();
  Restart();
  auto alert = Filled(std::make_shared<EnjinAlertView>(
      Engine::ReadTemplate("own", Engine::Json::Parse(R"({ "OwnAlertController": {} })"))));
  alert->Show(Note(alert, "own"));
  alert = nullptr;
  // Nothing is drawn that could be tapped, so the answer goes through the controller's view.
  Find<OwnAlertController>("own").View->OnControllerResult(1);
  Frames(2);
  EXPECT_EQ(Story, "own:1:none ");
  EXPECT_FALSE(TryFind("own"));
}

TEST_F(AlertTest, AndroidsDialogAnswersOnTheGamesThreadUnlessItWasHidden) {
  Phone& phone = Testing::ProvideAndroid();
  Restart({"installers/alert"});
  const auto alert = Filled(Get<IAlertView>(AlertViewServiceTags::Native).Clone());
  // The second Show hides the first dialog while its click is still waiting for a frame, so that
  // click is dropped. The name doubles as the typed text, which gives "shown:1:shown".
  for (const char* name : {"hidden", "shown"}) {
    alert->Show(Note(alert, name));
    phone.Settle();
    EXPECT_NE(Testing::TakePhoneCalls("Bridge.show").at(0).find("'1234-abcd', ['Save', 'Not now'], true"),
              std::string::npos);
    phone.Raise(AndroidAlertView::ListenerInterface, "onClick", nullptr, 1, name);
  }
  // The phone's answers are held until the game's next frames.
  EXPECT_EQ(Story, "");
  Frames(2);
  EXPECT_EQ(Story, "shown:1:shown ");
  EXPECT_EQ(Testing::TakePhoneCalls("Dialog"), Lines{"dismiss()"});
}

TEST_F(AlertTest, IosAnswersWithIndexAndInputInOneText) {
  EXPECT_THROW(IosAlertView(), std::logic_error);
  Engine::Device::Get().Platform = Engine::Platform::iPhone;
  Phone::Get().Provide(IosAlertView::BridgeClassName);
  const auto alert = Filled(std::make_shared<IosAlertView>());
  alert->Show(Note(alert, "ios"));
  EXPECT_NE(Testing::TakePhoneCalls("Show").at(0).find("'Save|Not now'"), std::string::npos);
  // The text up to the first blank is the index and the rest is the input: "1 hello there" gives 1
  // and "hello there", while "2" has no input at all.
  for (const char* result : {"1 hello there", "2"})
    Phone::Get().Raise(IosAlertView::ListenerInterface, "onResult", result);
  Frames();
  EXPECT_EQ(Story, "ios:1:hello there ios:2:none ");
}

}  // namespace
}  // namespace Veltrane
