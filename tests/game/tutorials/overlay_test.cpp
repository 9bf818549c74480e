/*
 * Plays tutorials in a running game and checks what they show, what they do to the objects they
 * lift, and what they leave behind. The fixture puts its own stage and tour into a copy of the
 * content, loads the game and raises the word stack's level, which sets the tour off. Some tests
 * then tap through the tour or restart in the middle of it, while others build single conditions,
 * a lifted button or a popup by hand. TutorialWords and TutorialTraces are the common readers: the
 * first gives the overlay's text, the second names what is still in the scenes.
 */
#include "engine/files/file.h"
#include "engine/files/resources.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/backend/events/empty_event_tracker.h"
#include "framework/core/appevents/restarter.h"
#include "framework/extras/types.h"
#include "framework/tutorial/observers/event_tracker_tutorial_observer.h"
#include "framework/tutorial/tutorial_config.h"
#include "game/board/controller/base_board_controller.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/player/player_level_models.h"
#include "game/tutorials/actions/word_conditions.h"
#include "game/tutorials/triggers/list_mode_triggers.h"
#include "game/ui/tutorial/overlay/gui_tutorial_lift.h"
#include "game/ui/tutorial/popup/feature_tutorial_controller.h"
#include "game/ui/tutorial/popup/feature_tutorial_model.h"
#include "tests/game/tutorials/tutorial_test.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using Testing::Tutorials;
using Testing::TutorialTraces;
using Testing::TutorialWords;
using Veltrane::AttrList;
using Veltrane::Services;

// Joins step and part without a gap and puts a space after the pair, so step tour_step with part
// stage is kept as "tour_stepstage ". Expected strings have to be written the same way.
struct FunnelLog final : Veltrane::EmptyEventTracker {
  void TrackFunnel(const Veltrane::FunnelOperation& op) override {
    Steps += op.Step + op.AdditionalData["part"].ToString() + " ";
  }
  std::string Steps;
};

class TutorialOverlayTest : public Testing::PlayerTest {
 protected:
  // This body runs before the members are destroyed and the base class comes last. Quitting here
  // therefore stops the game while the log still exists, which matters because the observer was
  // given only a plain pointer to it.
  ~TutorialOverlayTest() override { Quit(); }  // before the funnel goes

  // Ends with the tour waiting on its lifted Middle button. The files are replaced before Load
  // reads them, and the log is attached before LevelUp starts the tour, so that the first steps
  // are recorded too.
  void StartTour() {
    Veltrane::RegisterExtras();  // it has an alert
    const auto here = Engine::Paths::Content() / "../tests/game/tutorials";
    const auto content = CopyContent();
    std::filesystem::copy(here / "stage.json", content / "templates");
    std::filesystem::copy(here / "tour.json", content / "tutorials/tutorials.json",
                          std::filesystem::copy_options::overwrite_existing);
    Load();
    Settle();
    // Both indexes depend on the order in tour.json: the second tutorial and its first observer.
    // If another kind of observer stood there, the cast to a reference would throw std::bad_cast.
    const auto* config = Services::Get().Resolve<Veltrane::ITutorialManagerConfigSource>()->TutorialManagerConfig();
    dynamic_cast<Veltrane::EventTrackerTutorialObserver&>(*config->Tutorials[1]->Observers[0].Observer)
        .SetEventTracker(Funnel.get());
    EXPECT_FALSE(Tutorials().HasActive());
    Services::Get().Resolve<GameModeManager>()->GetPlayerWordStackModelByTheme()->LevelUp(4);
    Await("the alert", [&] { return TryFind("alert"); });
    Pass(0.4);
    Tap("alert/Dialog/Panel/Buttons/Button0");
    Await("the lifted button", [&] { return TryFind("LiftedButton/Middle"); });
    Pass(0.4);
  }

  std::string RowNames() {
    std::string names;
    for (const auto& child : Find("stage/Row").Transform().Children()) names += child->Host().Name + " ";
    return names;
  }

  std::shared_ptr<FunnelLog> Funnel = std::make_shared<FunnelLog>();
};

TEST_F(TutorialOverlayTest, TheTourPlaysToItsEndAndPutsEverythingBack) {
  StartTour();
  KeepAtAllSizes("tutorial_lifted_button");
  EXPECT_EQ(TutorialWords(), Localized("tutorial_create_word", {"TOUR"}));
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(Veltrane::UIScreen::Load("screens/settings"));
  Settle();
  EXPECT_EQ(TutorialWords(), "") << "a popup over the tutorial's own screen";
  Tap("settings/Panel/Close");
  Settle();
  EXPECT_EQ(TutorialWords(), Localized("tutorial_create_word", {"TOUR"}));
  // Looks for a stretch of the log rather than the whole of it, so steps recorded before or after
  // do not matter.
  EXPECT_NE(Funnel->Steps.find("step_completed tour_stepstage step_completed step_started"), std::string::npos);
  Tap("stage/Row/Left");
  Frames(3);
  EXPECT_EQ(RowNames(), "Left Dummy_Middle Right ");
  Tap("LiftedButton/Middle");
  EXPECT_EQ(RowNames(), "Left Middle Right ");

  Await("the lifted card", [&] { return TryFind("LiftedElement/Card"); });
  // While the card is lifted, a tap on Left is enough to send the card back to the stage.
  Tap("stage/Row/Left");
  EXPECT_TRUE(TryFind("stage/Card"));
  // This step raises Left where it stands: the button stays in its row and gets a canvas of its
  // own, which is the sign to wait for.
  Await("the raised button", [&] { return Find("stage/Row/Left").GetComponent<Engine::Canvas>(); });
  Pass(0.4);
  EXPECT_EQ(TutorialWords(), "");
  Tap("stage/Row/Left");
  Await("the inner tutorial", [] { return !TutorialWords().empty(); });
  Pass(0.4);
  Tap("Notice/Box/Ok");

  Await("the last step", [&] { return TryFind("LiftedButton/Right"); });
  EXPECT_EQ(TakeProblems().size(), 3u);
  // The card is still raised to 10 at this point. The check near the end expects 3, once the
  // overlay has gone.
  EXPECT_EQ(Find<Engine::Canvas>("stage/Card").SortingOrder, 10);
  // The callbacks below write into one string, so a single comparison checks both their order and
  // that none of them ran twice.
  std::string story;
  auto& overlay = *GUITutorialController::Instance();
  overlay.OnDestroyedTutorial += [&] { story += "destroyed "; };
  const Engine::Action pressed = [&] { story += "pressed "; };
  GUITutorialTextWithButton::Data notice;
  notice.HideOnClick = true;
  notice.Key = "tutorial_hint";
  overlay.SetTextWithButton(notice, [&] { story += "read "; });
  Frames();
  Tap(Engine::Vec2{5, 5});
  EXPECT_FALSE(TryFind("Notice"));
  // The same button is set twice with the same callback, yet one tap may add only one "pressed "
  // to the story.
  for (int run = 0; run < 2; ++run) overlay.SetButtonWithCanvas({"Row/Middle", 10}, pressed);
  EXPECT_EQ(story, "read ");
  Tap("stage/Row/Middle");
  // Another scene becomes active before the test lets the overlay's time pass, so the clean-up has
  // to reach objects outside the active scene.
  Engine::Scenes::Get().SetActive(Engine::Scenes::Get().Create("elsewhere"));
  Pass(0.4);
  EXPECT_EQ(TutorialTraces(), "");
  EXPECT_EQ(story, "read pressed destroyed ");
  EXPECT_EQ(RowNames(), "Left Middle Right ");
  EXPECT_EQ(Find<Engine::Canvas>("stage/Card").SortingOrder, 3);
  EXPECT_TRUE(Find("stage/Card").GetComponent<Engine::GraphicRaycaster>());
  EXPECT_TRUE(Funnel->Steps.ends_with("tutorial_completed "));
  EXPECT_TRUE(Tutorials().HasCompletedTutorial("Never"));
}

TEST_F(TutorialOverlayTest, ARestartInTheMiddleOfAStepLeavesNothing) {
  StartTour();
  // Raising the level is what set the tour off in StartTour, so it is put back before the game
  // loads again.
  Services::Get().Resolve<GameModeManager>()->GetPlayerWordStackModelByTheme()->Level = 1;
  Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  EXPECT_EQ(GUITutorialController::Instance(), nullptr);
  EXPECT_EQ(TryFind("Middle"), nullptr);
}

TEST_F(TutorialOverlayTest, ConditionsStartAfreshAndAnActionWithoutAnOverlayEnds) {
  OpenLevel();
  const auto word = std::make_shared<TriviaWordCompleteCondition>();
  word->Start();
  SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
  EXPECT_TRUE(word->Completed());
  // The same condition is started a second time after its word was solved. It must forget that
  // word, or a reused condition would be complete at once.
  word->Start();
  EXPECT_FALSE(word->Completed());

  // No overlay is there to show the text. The condition completes at once and reports one problem,
  // so a tutorial would not wait for a button that never appears.
  const auto text = std::make_shared<TextWithButtonCondition>();
  text->Start();
  EXPECT_TRUE(text->Completed());
  EXPECT_EQ(TakeProblems().size(), 1u);

  WinLevel();
  Await("the level end", [&] { return TryFind("level_end"); });
  const auto next = std::make_shared<IsLevelEndNextButtonActiveTrigger>();
  next->Start();
  EXPECT_FALSE(next->Completed());
  // The trigger notices the button only when it is updated, so each poll updates it first and then
  // reads the result.
  Await("the play button", [&] { return next->Update(0), next->Completed(); });
}

TEST_F(TutorialOverlayTest, AButtonWithATextIsLiftedUntilItIsTapped) {
  Engine::WriteFile(CopyContent() / "templates/lift.json", R"({ "use": "ui/canvas", "Canvas": { "sortingOrder": 900 },
    "/Lift": { "rect": "fill", "GUITutorialButtonWithText": { "text": "@Words" }, "/Words": { "Text": {}, "key": "" } } })");
  Load();
  Settle();
  Instantiate(*Engine::Resources::Get().Load<Engine::SceneObject>("lift"));
  GUITutorialButtonWithText::Data data;
  data.ObjectName = "Settings";
  data.Key = "settings_support";
  Engine::SceneObject& overlay = Find("lift");
  auto& lift = Find<GUITutorialButtonWithText>("lift/Lift");
  // The second round calls Init while the overlay is off, and the lift has to wait until it is on
  // again.
  for (const bool isCovered : {false, true}) {
    overlay.SetActive(!isCovered);  // it is off while a popup covers it
    bool isDone = false;
    lift.Init(data, [&] { isDone = true; });
    Frames(2);
    // Uncovered, the button has already left the top bar by now; covered, it is still in its
    // place. The path is therefore found only in the covered round.
    EXPECT_EQ(TryFind("top_bar/Column/Bar/Buttons/Settings") != nullptr, isCovered);
    overlay.SetActive(true);
    Frames(2);
    EXPECT_EQ(TextOf("Lift/Words"), Localized("settings_support"));
    Tap("Lift/Settings");
    EXPECT_TRUE(isDone);
    EXPECT_TRUE(TryFind("top_bar/Column/Bar/Buttons/Settings"));
  }
}

TEST_F(TutorialOverlayTest, AnOverlayThatFadesAwayTakesNoTouches) {
  Options.Mode = "UNCROSSED";
  ShowsTutorials = true;
  OpenLevel();
  const std::string word = Board().GetRemainingWordsToFind()[0]->Word;
  Await("the word to spell", [&] { return TutorialWords().find(word) != std::string::npos; });
  Spell(word);
  Await("the tutorial's end", [] { return !Tutorials().HasActive(); });
  // The tutorial is over but its overlay is still on the screen. The tap that follows has to reach
  // the settings button through it.
  EXPECT_NE(TutorialTraces(), "");
  Tap("Bar/Buttons/Settings");
  Settle();
  EXPECT_TRUE(TryFind("settings"));
  EXPECT_EQ(TutorialTraces(), "");
}

TEST_F(TutorialOverlayTest, ACheckpointThatNamesNoStepLeavesTheGamePlayable) {
  ShowsTutorials = true;
  Load();
  // The checkpoint is stored before the level opens, so the tutorial meets a step name that it
  // does not have. Winning the level shows that nothing blocks the board.
  Model().PlayerTutorialModel.SetTutorialCheckpoint("CrosswordTutorial", "Gone");
  OpenLevel();
  WinLevel();
  EXPECT_EQ(TutorialTraces(), "");
}

TEST_F(TutorialOverlayTest, TheFeaturePopupFillsListsThatFitAndRefusesPicturesFromOutside) {
  Load();
  Settle();
  const std::string before = Stack();
  FeatureTutorialModel model;
  model.SetConfig({{"tutorial_title_tid", "settings_title"},
                   {"tutorial_titles_tid", AttrList::Of("settings_music", "settings_sounds")},
                   {"tutorial_desc_tid", AttrList::Of("tutorial_hint", "tutorial_bolt", "tutorial_bonus_word")},
                   {"tutorial_images", AttrList::Of("help_question", "../pictures/spinner", "help_letters")}});
  FeatureTutorialController::SpawnPopup(model);
  Settle();
  // Waiting for the third picture also shows that the refused second one does not stop those after
  // it.
  Await("the picture", [&] { return Find<Engine::Image>("Panel/Third/Picture").Sprite != nullptr; });
  KeepAtAllSizes("feature_popup");
  EXPECT_EQ(TakeProblems().size(), 2u) << "the catalogue and the loader each say that it has no such picture";
  EXPECT_EQ(Find<Engine::Image>("Panel/Second/Picture").Sprite, nullptr);
  EXPECT_EQ(Find<Engine::Label>("Panel/First/Subtitle").Text(), "");
  EXPECT_EQ(TextOf("Panel/Second/Description"), Localized("tutorial_bolt"));
  Tap("Panel/Ok");
  Settle();
  EXPECT_EQ(Stack(), before);
}

}  // namespace
}  // namespace Zelkin
