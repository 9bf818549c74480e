// Components for templates that no screen of the game uses yet.

#include "engine/device/device.h"
#include "engine/files/resources.h"
#include "engine/scene/class_list.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/scroll_rect.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/core/container/container_extensions.h"
#include "framework/core/scenes/scene_loader.h"
#include "framework/core/services/services.h"
#include "framework/extras/input/physics_raycaster_custom_sort.h"
#include "framework/extras/ui/animation_handles.h"
#include "framework/ui/input/input_modules.h"
#include "framework/ui/layout/custom_safe_area.h"
#include "framework/ui/screens/camera/camera_stack_manager.h"
#include "framework/ui/screens/camera/ui_camera_installer.h"
#include "framework/ui/screens/setup/ui_screen_manager_installer.h"
#include "framework/ui/tooltips/tooltip.h"
#include "framework/ui/widgets/badge.h"
#include "tests/support/framework/screen_test.h"

namespace Veltrane {
namespace {

using Engine::SceneObject;

struct Touchable final : Engine::Component, ITouchPrioritizable {
  static void Describe(Engine::TypeBuilder<Touchable>& type) {
    // Makes the priority settable from a template, as the raycaster test does.
    type.Base<Engine::Component>().Field("priority", &Touchable::Priority);
  }
  int TouchPriority() const override { return Priority; }
  int Priority = 0;
};

struct Network final : Engine::Object, IConnectivityWatcher {
  Engine::Event<ConnectivityStatus>& ConnectivityChange() override { return Changed; }
  ConnectivityStatus Connectivity() const override { return ConnectivityStatus::Connected; }
  // Raises the event at once, so a widget that asks for a reconnect hears about the connection
  // within the same tap.
  void Reconnect() override { Changed.Raise(ConnectivityStatus::Connected); }
  Engine::Event<ConnectivityStatus> Changed;
};

struct ExtraBindings final : Engine::Object, IInstaller {
  void InstallBindings(IBindingContainer& container) override {
    Bind<IConnectivityWatcher>(container).ToSingle<Network>();
    // Hands the new manager to the installer's own setup step, so the camera test runs with the
    // wiring that the screens use.
    Bind<CameraStackManager>(container).ToSingle<CameraStackManager>(
        [](IResolutionContainer& services, CameraStackManager& manager) {
          UIScreenManagerInstaller().SetupStackManager(services, manager);
        });
  }
};

struct DesignerComponentsTest : Testing::ScreenTest {
  DesignerComponentsTest() {
    // Templates find components by name, so the class has to be listed before one of them mentions
    // it.
    Engine::ListClasses<Touchable>();
    Boot({"installers/storage", "installers/app_events", "installers/scene_loader", "installers/tooltips",
          "installers/device_orientation", "installers/interaction_blocker"},
         {std::make_shared<ExtraBindings>()});
  }
  // Takes the members of a JSON object without the braces and puts them into an ordinary screen.
  UIScreen& Page(const std::string& members) {
    return Open(Template("page", R"({ "use": "ui/screen", )" + members + "}"));
  }
};

TEST_F(DesignerComponentsTest, AScreenComesAndGoesByTimelinesAlsoWhenTheyAreSkipped) {
  const UIScreen* screen = Template("show", R"({ "rect": "fill", "UIScreen": {}, "CanvasGroup": {},
      "ScreenAnimator": { "in": "@In", "out": "@Out" },
      "/In": { "TimelineDirector": { "timeline": { "duration": 1, "tracks": [
                 { "class": "ActivationTrack", "object": "Late", "clips": [[0.5, 0.5]] } ] } },
               "TimelineAnimableScreen": {}, "/Late": {} },
      "/Out": { "TimelineDirector": { "timeline": { "duration": 1 } }, "TimelineAnimableScreen": {} } })");
  // Both timelines last 1 second, so 0.3 seconds is in the middle of a transition when it plays,
  // and after its end when it is skipped. While the hiding still plays, the screen must still
  // exist.
  for (const bool skip : {false, true}) {
    Screens().PushAndShow(screen, skip);
    Pass(0.3);
    EXPECT_EQ(Screens().AnyScreenTransitioning(), !skip);
    Settle();
    EXPECT_TRUE(Find<Engine::CanvasGroup>("show").IsInteractable);
    Screens().Hide(Screens().CurrentScreen(), skip, true);
    Pass(0.3);
    EXPECT_EQ(TryFind("show") != nullptr, !skip);
    Settle();
    // Each round has to leave the stack empty, or the second would start on top of the first.
    EXPECT_EQ(Stack(), "");
  }
}

TEST_F(DesignerComponentsTest, AScreensTweensResetTheObjectsThatTheyMoveAndNoOthers) {
  Open(Template("card", R"({ "rect": "fill", "UIScreen": {}, "CanvasGroup": {}, "ScreenAnimator": { "in": "@In" },
      "/In": { "GlidewerkAnimableScreen": {}, "TweenAnimation": { "tweens": [
                 { "field": "../Grows/scale", "from": 0 }, { "field": "../Fades/CanvasGroup.alpha", "from": 0 } ] } },
      "/Grows": { "rect": "center 100 50,0" }, "/Fades": { "rect": "center 100 50,0", "CanvasGroup": {} } })"));
  // Both objects are placed at x = 50. The tween on the scale concerns the transform of "Grows",
  // whose position goes to 0; the tween on the alpha concerns only the CanvasGroup of "Fades",
  // whose position stays.
  EXPECT_EQ(Find("card/Grows").Transform().LocalPosition().X, 0);
  EXPECT_EQ(Find("card/Fades").Transform().LocalPosition().X, 50);
}

TEST_F(DesignerComponentsTest, HandlesPlayAndStopEachKindOfAnimation) {
  Page(
      R"("/Tween": { "GlidewerkAnimationHandle": { "animationId": "grow" }, "/Other": {}, "Button": { "click": [
               { "call": "@GlidewerkAnimationHandle.PlayAnimationId", "with": "other" },
               { "call": "@GlidewerkAnimationHandle.StopAnimationId", "with": "grow" }] }, "TweenAnimation": { "tweens": [
               { "id": "grow", "field": "scale", "from": 1, "to": 2, "duration": 1 },
               { "id": "other", "field": "Other/scale", "from": 1, "to": 2, "duration": 1 } ] } },
          "/Clip": { "EnjinAnimationHandle": {}, "AnimationPlayer": {
               "clip": { "fields": { "scale": [[0, 1], [1, 2]] } }, "ended": "@EnjinAnimationHandle.OnAnimationEndEvent" } },
          "/Timeline": { "TimelineAnimationHandle": {}, "TimelineDirector": { "timeline": { "tracks": [
               { "class": "AnimationTrack", "clips": [{ "clip": { "fields": { "scale": [[0, 1], [1, 2]] } } }] } ] } } })");
  std::string ended;
  for (const char* name : {"Tween", "Clip", "Timeline"}) {
    SCOPED_TRACE(name);
    auto& handle = Find<AnimationHandleBase>(name);
    const auto scale = [&] { return handle.Transform().LocalScale().X; };
    handle.AnimationEnded += [&ended, name] { ended += name; };
    handle.PlayAnimation();
    // Stops at 0.4 of a 1 second animation, between the scales 1 and 2. The 0.8 seconds after it
    // would have brought the animation to its end, so an unchanged scale shows that it really
    // stands still.
    Pass(0.4);
    handle.StopAnimation();
    const float stopped = scale();
    Pass(0.8);
    EXPECT_TRUE(stopped > 1 && stopped < 2 && scale() == stopped) << stopped << " " << scale();
    handle.PlayAnimation();
    Pass(1.1);
    EXPECT_FLOAT_EQ(scale(), 2);
  }
  // Each name appears once although each animation was started twice: a stopped run does not count
  // as ended. The timeline handle raises no such event.
  EXPECT_EQ(ended, "TweenClip");
  // PlayAnimation starts only the tween named by animationId, so "other" has not moved.
  EXPECT_EQ(Find("Tween/Other").Transform().LocalScale().X, 1);
  Find<AnimationHandleBase>("Tween").PlayAnimation();
  // The click starts "other" and stops "grow" before a frame has passed. "Grow" therefore remains
  // at its starting scale of 1, while "other" runs to 2.
  Find<Engine::Button>("Tween").Clicked.Raise();
  Pass(1.1);
  EXPECT_EQ(Find("Tween").Transform().LocalScale().X, 1);
  EXPECT_EQ(Find("Tween/Other").Transform().LocalScale().X, 2);
}

TEST_F(DesignerComponentsTest, TheSortedRaycasterReportsOneColliderByItsOrder) {
  // Three colliders lie behind the same point of the screen, and each wins under one order:
  // "Urgent" has priority 3 against none, "Centred" has no sideways offset, and "Near" is at depth
  // 2 against 4 and 6.
  for (const auto& [order, expected] :
       {std::pair("Priority", "Urgent"), {"DistanceToCenter", "Centred"}, {"Distance", "Near"}}) {
    const UIScreen* world = Template(order, std::string(R"({ "UIScreen": {},
        "/Eye": { "Camera": {}, "PhysicsRaycasterCustomSort": { "sortType": ")") +
                                                order + R"(" } },
        "/Near": { "position": [0.4, 0, 2], "BoxCollider": {} },
        "/Centred": { "position": [0, 0, 4], "BoxCollider": {} },
        "/Urgent": { "position": [0.3, 0, 6], "BoxCollider": {}, "Touchable": { "priority": 3 } } })");
    SceneObject& copy = Engine::Instantiate(world->Host());
    auto& raycaster = *copy.GetComponentInChildren<PhysicsRaycasterCustomSort>();
    Engine::PointerData pointer(0);
    pointer.Position = raycaster.EventCamera()->WorldToScreen(copy.Transform().Position()).Flat();
    std::vector<Engine::RaycastHit> hits;
    raycaster.Raycast(pointer, hits);
    // One hit only, although the ray meets all three. ASSERT, because the next line reads the
    // first element.
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_EQ(hits[0].Object->Name, expected);
    Engine::Destroy(&copy);
    // Lets the removal take effect, so the colliders of this round cannot be hit in the next.
    Frames();
  }
}

TEST_F(DesignerComponentsTest, SmallWidgetsAnswerTouches) {
  Page(R"("/Offline": { "rect": "center 200 0,600", "Image": {}, "HUDSyncIndicator": {} },
          "/Help": { "rect": "center 200 0,300", "Image": {}, "TooltipCustom": { "content": "ui/tile" } },
          "/Buy": { "rect": "center 200 0,-600", "Image": {}, "Button": { "click": "@InteractabilityAction.ToggleInteractable" },
                    "InteractabilityAction": { "interactable": "@Button" } },
          "/Turn": { "rect": "center 200 0,-300", "Image": {}, "OrientationSpriteSetter": { "targetImage": "@Image",
                     "portraitSprite": "icons/coin", "landscapeSprite": "icons/star" } })");
  Frames();
  // The watcher reports a connection from the start, so the indicator hides itself until the state
  // changes.
  EXPECT_FALSE(TryFind("Offline"));
  Services::Get().Resolve<IConnectivityWatcher>()->ConnectivityChange().Raise(ConnectivityStatus::Disconnected);
  Frames();
  // The tap calls Reconnect, whose event hides the indicator again.
  Tap("Offline");
  EXPECT_FALSE(TryFind("Offline")) << "the tap reconnects";

  Tap("Buy");
  EXPECT_FALSE(Find<Engine::Button>("Buy").Interactable());
  EXPECT_EQ(Find<Engine::Image>("Turn").Sprite, Engine::Resources::Get().Load<Engine::Sprite>("icons/coin"));

  Tap("Help");
  // Gives the bubble time to appear fully and to take the size of its content, which the height
  // check relies on.
  Frames(4);
  EXPECT_EQ(Find<Engine::CanvasGroup>("tooltip_bubble").Alpha, 1);
  EXPECT_GE(Find<Engine::RectTransform>("tooltip_bubble/Bubble").Height(),
            Find<Engine::RectTransform>("tile").Height());
}

TEST_F(DesignerComponentsTest, ABlockerActionSwallowsTouchesForItsTime) {
  Page(R"("/Go": { "rect": "center 200", "Image": {}, "Button": { "click": "@UIInteractionBlockerAction.Run" },
                   "UIInteractionBlockerAction": { "interactionState": true, "duration": 0.5 } })");
  int clicks = 0;
  // Counts on the same button that starts the blocker. The first tap is counted and blocks, the
  // second falls into the 0.5 seconds and is lost, and the third comes after 0.6 seconds and
  // counts again.
  Find<Engine::Button>("Go").Clicked += [&] { ++clicks; };
  Tap("Go");
  Tap("Go");
  EXPECT_EQ(clicks, 1);
  Pass(0.6);
  Tap("Go");
  EXPECT_EQ(clicks, 2);
}

TEST_F(DesignerComponentsTest, AListIsElasticOnlyWhileItOverflows) {
  Page(R"("/List": { "rect": "center 400", "ScrollRect": { "content": "@Rows", "horizontal": false },
            "/Rows": { "rect": "center 400", "ScrollRectElasticityDisablerBasedOnContent": {
                       "content": "@/List/Rows", "viewport": "@/List", "scrollRect": "@/List" } } })");
  // The viewport is 400 high. At 300 the content fits, at 500 it overflows, and at exactly 400 it
  // still fits; going down from 500 also checks that the elasticity is switched off again.
  for (const float height : {300, 500, 400}) {
    Find<Engine::RectTransform>("Rows").SetSize({400, height});
    Frames();
    EXPECT_EQ(Find<Engine::ScrollRect>("List").Movement == Engine::ScrollMovement::Elastic, height > 400) << height;
  }
}

TEST_F(DesignerComponentsTest, DecorationsFollowTheirSettings) {
  Page(R"("/Pattern": { "rect": "center 400", "RawImage": { "picture": "spinner" }, "ScrollingBackgroundController": {
                "area": "@/Pattern", "patternImage": "@RawImage", "densityModifier": 2, "scrollVelocity": [1, 0] } },
          "/Tab": { "TabButtonView": {} },
          "/New": { "Image": {}, "/Count": { "Text": {} }, "Badge": { "image": "@Image", "label": "@Count" },
                    "Button": { "click": { "call": "@Badge.SetNumber", "with": 12 } } })");
  const auto& pattern = Find<Engine::RawImage>("Pattern");
  const float start = pattern.Part.X;
  Pass(0.5);
  // A velocity of 1 over 0.5 seconds moves the pattern by 0.5; the tolerance allows for the length
  // of a frame.
  EXPECT_NEAR(pattern.Part.X - start, 0.5, 0.05);
  // The visible part is measured in pictures, so multiplied by the picture's width it gives
  // pixels: an area of 400 at a density of 2 makes 800.
  EXPECT_FLOAT_EQ(pattern.Part.Width * pattern.Picture->Size().X, 800);
  EXPECT_EQ(Find<Engine::Image>("Tab").Color.A, 0);

  auto& badge = Find<Badge>("New");
  Tap("New");
  // Hiding must keep the number: the text still reads "12" while the label is off.
  badge.SetCanShow(false);
  EXPECT_EQ(badge.Text(), "12");
  EXPECT_FALSE(badge.CanShow() || Find<Engine::Label>("New/Count").IsEnabled());
}

TEST_F(DesignerComponentsTest, TheDragThresholdGrowsWithTheScreensDensity) {
  const float dpi = Engine::Device::Get().ScreenDpi();
  Engine::Device::Get().SetScreenDpi(420);
  Engine::EventSystem::Current()->Host().AddComponent<PixelDragThresholdCorrector>();
  Frames(2);
  EXPECT_EQ(Engine::EventSystem::Current()->DragThreshold(), 12);
  // The device is shared with the tests that follow, so its density is put back. The check above
  // is an EXPECT, which lets the test reach this line even when it fails.
  Engine::Device::Get().SetScreenDpi(dpi);
}

TEST_F(DesignerComponentsTest, AStoredSafeAreaKeepsItsMinimumSizeAndWhatIsNotGiven) {
  CustomSafeAreaHandler handler;
  CustomSafeArea& area = handler.CustomSafeArea();
  // A value of -1 means not given. The width of 1 is raised to the minimum, and the height, never
  // given, follows the current safe area.
  area.Save(10, 20, 1, -1);
  // Changes only the vertical position; the 10 from the first call has to remain.
  area.Save(-1, 30, -1, -1);
  area.SetEnabled(true);
  // Read through a second handler, so the values must come from storage and not from the object
  // that saved them.
  const Engine::Rect custom = CustomSafeAreaHandler().CustomSafeArea().Custom();
  EXPECT_EQ((std::vector{custom.X, custom.Y, custom.Width, custom.Height}),
            (std::vector{10.f, 30.f, CustomSafeArea::MinSafeAreaSize().Width, CustomSafeArea::Current().Height}));
  area.Clear();
  EXPECT_FALSE(area.Enabled());
  EXPECT_EQ(area.Custom().X, CustomSafeArea::Current().X);
}

TEST_F(DesignerComponentsTest, AfterALoadTheScreensLieAboveTheScenesCamera) {
  // Resolved for its effect alone: the manager has to exist before the loader reports the end of a
  // load.
  Services::Get().Resolve<CameraStackManager>();
  auto& camera = SceneObject::New("Camera").AddComponent<Engine::Camera>();
  camera.Host().Tag = "MainCamera";
  // A high depth, so the check passes only if the UI camera is really placed in relation to this
  // one.
  camera.Depth = 500;
  Services::Get().Resolve<ISceneLoader>()->FinishedLoading().Raise();
  Frames(3);
  EXPECT_GT(Services::Get().Resolve<UICameraHandler>()->CameraComponent->Depth, camera.Depth);
}

}  // namespace
}  // namespace Veltrane
