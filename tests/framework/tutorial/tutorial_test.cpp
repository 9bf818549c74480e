/*
 * Plays tutorials written as JSON and checks the callbacks that the manager makes, collected in
 * one text. Lessons stands in for the game: it supplies the configuration and the saved progress,
 * and as observer it writes the story. A step with a Gate lasts until the test opens it, and Story
 * then runs some frames and takes the text written so far. Saved progress that the first start
 * should see has to be in the model before Begin, which ends by reporting the game as loaded.
 */
#include <google/protobuf/any.pb.h>

#include "engine/files/resources.h"
#include "framework/backend/sync/local_command_queue.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/tutorial/manager/tutorial_manager.h"
#include "framework/tutorial/tutorial_config.h"
#include "framework/tutorial/tutorial_manager_model.h"
#include "tests/support/framework/screen_test.h"

namespace Veltrane {
namespace {

/// Completed once the test opens it.
struct Gate final : Engine::Object, ITutorialComponent {
  static void Describe(Engine::TypeBuilder<Gate>&) {}
  void Start() override { IsRunning = true; }
  bool Completed() const override { return IsOpen; }
  // Closes the gate as well, so a step that runs again waits again. Completion does not touch
  // IsRunning; a false value after a start therefore proves a reset.
  void Reset() override { IsRunning = IsOpen = false; }
  bool IsRunning = false, IsOpen = false;
};

struct Lessons final : Engine::Object,
                       IInstaller,
                       ITutorialManagerConfigSource,
                       ITutorialManagerModelSource,
                       ITutorialObserver {
  void InstallBindings(IBindingContainer& container) override {
    // Bound to this very object, so the tests can change the configuration and the progress that
    // the manager works with, even after the start.
    Bind<ITutorialManagerConfigSource>(container).ToInstance(this);
    Bind<ITutorialManagerModelSource>(container).ToInstance(this);
    Bind<ICommandQueue>(container).ToSingle<LocalCommandQueue>();
  }
  // The return type is qualified because the method of the same name hides the type inside this
  // class.
  const Veltrane::TutorialManagerConfig* TutorialManagerConfig() const override { return Config.get(); }
  ITutorialManagerModel* TutorialManagerModel() override { return &Model; }

  void OnTriggered(ITutorial& tutorial) override { Story += tutorial.Name() + ": "; }
  void OnCheckpointReached(ITutorial&, const std::string& step) override { Story += "@" + step + " "; }
  void OnStepStarted(ITutorial&, ITutorialStep& step) override {
    Story += "+" + step.Name() + " ";
    // Runs after the step has been written, so whatever the hook causes follows the "+" entry.
    // With no hook set, the call does nothing.
    OnStep();
  }
  void OnStepCompleted(ITutorial&, ITutorialStep& step) override { Story += "-" + step.Name() + " "; }
  void OnCompleted(ITutorial&) override { Story += "done "; }
  void OnReset(ITutorial&) override { Story += "reset "; }

  std::shared_ptr<Veltrane::TutorialManagerConfig> Config;
  // Lives outside the services, so checkpoints and completed tutorials last through a restart of
  // the game.
  Veltrane::TutorialManagerModel Model;
  std::string Story;
  Engine::Action OnStep;
};

struct TutorialTest : Testing::ScreenTest {
  void Begin(const std::string& tutorials) {
    // Makes the class known before the JSON below refers to it by name.
    Engine::Type::Of<Gate>();
    Game->Config = std::make_shared<TutorialManagerConfig>();
    Engine::ContentReader().Read(Engine::Type::Of<TutorialManagerConfig>(), Game->Config.get(),
                                 Engine::Json::Parse(R"({ "tutorials": [)" + tutorials + "] }"));
    Boot({"installers/app_events", "installers/tutorials"}, {Game});
    // The observer has to be in place before the load is reported, since tutorials start on that
    // event and their first entries would be lost.
    Manager().AddObserver(Game.get());
    Events().TriggerGameWasLoaded();
  }
  static TutorialManager& Manager() { return *Services::Get().Resolve<TutorialManager>(); }
  static IAppEventsInternal& Events() { return *Services::Get().Resolve<IAppEventsInternal>(); }
  Gate& GateOf(std::size_t tutorial, std::size_t step) {
    // Only for steps whose action is a Gate; step "a" of the first tutorial has no action at all.
    return dynamic_cast<Gate&>(*Game->Config->Tutorials.at(tutorial)->Steps.at(step).Action);
  }
  std::string Story() {
    // Gives the manager enough frames to pass through several finished steps in one go.
    Frames(6);
    return std::exchange(Game->Story, "");
  }

  std::shared_ptr<Lessons> Game = std::make_shared<Lessons>();
};

// Step "a" has no action and is over at once, which reads "+a -a". Step "b" is the place to resume
// from, and "c" is not, so an interruption in "c" leads back to "b".
constexpr const char* kTwoTutorials = R"(
  { "name": "First", "repeatable": false, "steps": [ { "name": "a" },
    { "name": "b", "checkpoint": true, "action": { "class": "Gate" } }, { "name": "c", "action": { "class": "Gate" } } ] },
  { "name": "Second", "repeatable": false, "trigger": null, "steps": [ { "name": "x", "action": { "class": "Gate" } } ] })";

TEST_F(TutorialTest, OneRunsAtATimeResumesAtItsCheckpointAndIsRemembered) {
  Game->Model.SetTutorialCheckpoint("First", "b");
  Begin(kTwoTutorials);
  EXPECT_EQ(Story(), "First: @b +b ");
  EXPECT_FALSE(Manager().Run("Second"));
  GateOf(0, 1).IsOpen = true;
  EXPECT_EQ(Story(), "-b +c ");
  // From "c", the way back to "a" is refused; the next test takes the way forward from "b" to "c".
  EXPECT_FALSE(Manager().Run("First", "a"));

  Events().TriggerGameWillRestart();
  EXPECT_FALSE(GateOf(0, 2).IsRunning);
  Events().TriggerGameWasLoaded();
  // Opened only after the restart, because a reset closes the gates again. With both open, the
  // tutorial runs from its checkpoint to its end without a stop.
  GateOf(0, 1).IsOpen = GateOf(0, 2).IsOpen = true;
  EXPECT_EQ(Story(), "First: @b +b -b +c -c done Second: +x ");  // the second has waited at its first step
  EXPECT_TRUE(Manager().HasCompletedTutorial("First"));
}

TEST_F(TutorialTest, AJumpResetsTheStepThatItLeavesAndAnObserverMayEndTheTutorial) {
  // Keeps the second tutorial from starting once the first is over, which would add to the stories
  // below.
  Game->Model.AddCompletedTutorial("Second");
  Begin(kTwoTutorials);
  EXPECT_EQ(Story(), "First: +a -a @b +b ");
  // Ends the tutorial from inside the callback for the start of "c". The story shows a reset and
  // no "-c", and the manager must not go on with the step afterwards.
  Game->OnStep = [] { Manager().ForceComplete("First"); };
  EXPECT_TRUE(Manager().Run("First", "c"));
  EXPECT_EQ(Story(), "+c reset done ");
  EXPECT_FALSE(GateOf(0, 1).IsRunning || GateOf(0, 2).IsRunning || Manager().HasActive());

  // Otherwise the restarted tutorial would be ended by its first step.
  Game->OnStep = nullptr;
  EXPECT_TRUE(Manager().ForceRestart("First"));
  // A forced restart works on a completed tutorial and begins at "a", not at the checkpoint.
  EXPECT_EQ(Story(), "reset First: +a -a @b +b ");
  EXPECT_FALSE(Manager().ForceComplete("Third"));
}

TEST_F(TutorialTest, ARefusedResumeIsNotTakenForARunAndAnUnknownCheckpointBlocksNothing) {
  Game->Model.SetTutorialCheckpoint("First", "b");
  Game->Model.SetTutorialCheckpoint("Second", "x");
  Begin(kTwoTutorials);
  Manager().ForceComplete("First");
  // Runs the frames and throws the text away, so the next story begins with the second tutorial.
  Story();
  EXPECT_TRUE(Manager().Run("Second", "x"));
  EXPECT_EQ(Story(), "Second: +x ");

  // Set before the restart, because the checkpoint is looked up when the game is loaded. A step
  // that does not exist starts nothing and leaves no tutorial active.
  Game->Model.SetTutorialCheckpoint("Second", "gone");
  const auto restart = [] {
    Events().TriggerGameWillRestart();
    Events().TriggerGameWasLoaded();
  };
  restart();
  EXPECT_EQ(Story(), "");
  EXPECT_FALSE(Manager().HasActive());

  Game->Model.SetTutorialCheckpoint("Second", "x");
  Game->Config->Tutorials[1]->Enabled = false;  // switched off while players were in it
  restart();
  EXPECT_EQ(Story(), "");
  EXPECT_FALSE(Manager().HasActive());
}

TEST_F(TutorialTest, TheStateIsSentBeforeATutorialAndHeldBackDuringIt) {
  Begin(R"({ "name": "Quiet", "repeatable": false, "forceSyncAtStart": true, "disableStateSyncing": true,
             "steps": [ { "name": "a", "action": { "class": "Gate" } } ] })");
  ICommandQueue& queue = *Services::Get().Resolve<ICommandQueue>();
  // Writes down each sync that the queue asks for and gives it nothing to send.
  queue.SetAutoSync([&]() -> std::optional<ICommandQueue::Any> {
    Game->Story += "sync ";
    return {};
  });
  Story();
  Manager().ForceRestart("Quiet");
  Frames(6);
  // Falls into the running tutorial, thanks to the frames before it. The story then holds a single
  // "sync", although both the start and this line ask for one.
  queue.Send();
  EXPECT_EQ(Story(), "reset Quiet: +a sync ");
  GateOf(0, 0).IsOpen = true;
  EXPECT_EQ(Story(), "-a done ");
  queue.Send();
  EXPECT_EQ(Story(), "sync ");
}

TEST_F(TutorialTest, TwoOfOneNameAreRefused) {
  Begin(R"({ "name": "Same" }, { "name": "Same" })");
  EXPECT_NE(TakeProblems().at(0).find("multiple tutorials with name 'Same'"), std::string::npos);
}

}  // namespace
}  // namespace Veltrane
