/*
 * Plays the trivia event from the home screen to its prizes, with a short event file in place of
 * the shipped one, and checks the text on screen, the money held, the saved progress and the
 * tracked events. Launch starts the game, OpenEvent goes to the main screen, and Answer solves one
 * question with all its gaps; AnswerAll and FinishRound repeat it for a round. Tests shape a case
 * by writing to Progress, to the running round or to the configuration before the step that reads
 * it. Later parts add advertisements, kills and restarts, broken configuration, and a check of the
 * shipped questions.
 */
#include <set>

#include "engine/draw/render/view.h"
#include "engine/files/asset_bundle.h"
#include "engine/files/file.h"
#include "engine/frame/clock.h"
#include "engine/motion/animation/animator.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/assets/bundles/utility.h"
#include "framework/backend/events/empty_event_tracker.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/economy/models/reward.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/tutorial/contracts.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/phone/phone_side.h"
#include "framework/util/text/string_utils.h"
#include "framework/util/time/time_utils.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/milestones/feature_milestones_manager.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/modes/standard_mode_handlers.h"
#include "game/trivia/config/trivia_config.h"
#include "game/trivia/progress/trivia_bucket_manager.h"
#include "game/trivia/progress/trivia_tracking_manager.h"
#include "game/trivia/round/trivia_board_controller.h"
#include "game/trivia/round/trivia_level_provider.h"
#include "game/trivia/round/trivia_questions_panel_controller.h"
#include "game/trivia/screens/trivia_main_screen_controller.h"
#include "game/tutorials/actions/word_conditions.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/player_test.h"
#include "tests/support/game/word_checks.h"

namespace Zelkin {
namespace {

using namespace Veltrane;

/// Keeps the names of the trivia events, with their results.
struct TriviaRecorder final : EmptyEventTracker {
  void TrackEvent(const std::string& name, AttrDic data, ErrorDelegate) override {
    // An event carries either a question result or a player action, or neither, so the two can
    // simply be joined.
    const std::string result =
        data["trivia"]["question_result"].ToString() + data["trivia"]["player_action"].ToString();
    // The part up to the first dot is cut off; without a dot, find gives npos, and adding 1 wraps
    // to 0 and keeps the whole name. A solved question reads "question_ended:Success ".
    Story += name.substr(name.find('.') + 1) + (result.empty() ? "" : ":" + result) + " ";
  }
  void TrackFunnel(const FunnelOperation& op) override { Story += "#" + op.Step + " "; }
  std::string Story;
};

/// Plays the event in event.json.
class TriviaTest : public Testing::PlayerTest {
 protected:
  // Mode and content are read when the game starts, so both have to be in place before Launch.
  TriviaTest() {
    Options.Mode = "TRIVIA";
    ReplaceContent("levels/trivia.json", "tests/game/trivia/event.json");
  }

  void Launch() {
    // The tracking manager is made while the recorder is the bound tracker. An empty tracker is
    // then bound one step higher, so that whatever asks for a tracker later does not write into
    // Story. This must happen before loading goes on, or other events would mix with those of the
    // trivia.
    constexpr int kOverride = 10;
    Start();
    Bind<IEventTracker>(Services::Get().Container(), {}, kOverride).ToInstance(Tracker);
    Bind<TriviaTrackingManager>(Services::Get().Container(), {}, kOverride).ToSingle<TriviaTrackingManager>();
    Services::Get().Resolve<TriviaTrackingManager>();
    Bind<IEventTracker>(Services::Get().Container(), {}, kOverride + 1).ToSingle<EmptyEventTracker>();
    FinishLoading();
    Settle();
    Pass(0.6);  // the pictures arrive
  }

  // These look the objects up again at each call, so they stay right after a test launches the
  // game a second time. Do not keep their references across a launch.
  static TriviaBucketManager& Buckets() { return *Services::Get().Resolve<TriviaBucketManager>(); }
  static FeatureMilestoneStorageData& Progress() { return Buckets().Player().MilestoneStorageData; }
  static TriviaBoardController& Quiz() { return dynamic_cast<TriviaBoardController&>(Board()); }
  static std::int64_t Held(const char* currency) { return Model().Currency[currency]; }
  // The file is parsed anew at each call, so a test may change the tree it gets without spoiling
  // the next one.
  static AttrDic BuiltInConfig() {
    return JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Content() / "game.json").value())["config"]
        .AsDic();
  }

  void AwaitObject(const std::string& path, double limit = 30) {
    Await(
        path, [&] { return TryFind(path) && TryFind(path)->IsActive(); }, limit);
    Settle();
  }

  /// Until its claims are over.
  void AwaitMainScreen() {
    AwaitObject("TriviaMainScreen/Column/Play");
    // Some time has to pass before IsBusy is asked, since a claim may not have begun at the moment
    // when the button appears.
    Pass(1.7);
    Await("the claims", [&] { return !Find<TriviaMainScreenController>("TriviaMainScreen").IsBusy(); });
    Settle();
  }

  void OpenEvent() {
    Tap("home/Column/Play");
    AwaitMainScreen();
  }

  /// The name of a picture that can be seen, else "".
  std::string PictureIn(const std::string& path) {
    const auto& image = Find<Engine::Image>(path);
    return image.Sprite && Visibility(image) > 0 ? image.Sprite->Picture->Name : "";
  }
  // Gives for example "prize_coins" or "prize_trophy, locked", and an empty text while the wheel
  // stands in its place.
  std::string Prize() {
    const std::string prize = "TriviaMainScreen/Column/Stage/Prize/";
    return PictureIn(prize + "Icon") + (Visibility(Find(prize + "Lock/Locked")) > 0 ? ", locked" : "");
  }
  /// The question has all of these texts and pictures, and an arrow over the gap that is to be filled, if there is one.
  void ExpectShown(std::initializer_list<std::string> parts, bool hasArrow) {
    const std::string shown = TextOf("TriviaBoard/Column/Board/Questions") + " " + PictureIn("Question/Card/Picture");
    // An empty part is found in any text, so a question without a title or a picture needs no case
    // of its own.
    for (const std::string& part : parts) EXPECT_NE(shown.find(part), shown.npos) << shown << ", without " << part;
    const Engine::SceneObject& arrow = Find("Question/Card/Ask/Arrow");
    EXPECT_EQ(Visibility(arrow) > 0, hasArrow) << shown;
    if (!hasArrow) return;
    const auto& question = Find<Engine::Label>("Question/Card/Ask");
    // The arrow must stand above the first run of underscores. In "A ___ B" that run begins at
    // letter 2 and end is 5, so its last letter is 4, and the arrow has to lie between the left
    // edge of 2 and the right edge of 4.
    const auto& letters = question.Layout().Letters();
    const auto isGap = [](const auto& letter) { return letter.Code == U'_'; };
    const auto gap = std::ranges::find_if(letters, isGap), end = std::find_if_not(gap, letters.end(), isGap);
    const float place = arrow.Transform().Position().X;
    EXPECT_GT(place, question.LetterCorners(gap - letters.begin()).LowerLeft.X) << shown;
    EXPECT_LT(place, question.LetterCorners(end - letters.begin() - 1).UpperRight.X) << shown;
  }

  // One turn of the loop is one step: the question itself or one of its further gaps. Whether it
  // is the last step is read before the word is solved, because the board moves on afterwards.
  void Answer() {
    for (bool isLastStep = false; !isLastStep;) {
      AwaitBoard();
      const TriviaLevelModel& question = Quiz().Question();
      const TriviaLevelModel& step = Quiz().GetCurrentQuestion();
      isLastStep = Quiz().IsLastGaps();
      EXPECT_EQ(step.Letters.size(), 7u);
      Pass(0.3);
      ExpectShown({Localized("trivia_questions_panel_goal_text", {Quiz().QuestionIndex() + 1, Quiz().QuestionCount()}),
                   step.QuestionTid, question.QuestionTitle, StringUtils::Join(question.WordRelated, " "),
                   question.PictureBundle},
                  step.TriviaType == TriviaType::FILL_THE_GAPS);
      // With two further gaps, the last step is named "_last" and those before it "_first"; other
      // questions get the plain name of their type.
      const bool isLong = question.NextQuestions.size() == 2;
      const std::string station = Engine::ToText(step.TriviaType) + (isLong ? isLastStep ? "_last" : "_first" : "");
      // The insertion succeeds once for each name, so each kind of step is pictured a single time
      // in a test.
      if (Seen.insert(station).second) KeepAtAllSizes("trivia_" + station);
      SolveWord(step.Words.begin()->first);
      ExpectShown({step.FinalTextTid}, false);
      // The next step is known by its address, as its text might be the same; after the last
      // question of the round the board stops playing instead.
      Await("the step to end", [&] { return !Board().IsPlaying() || &Quiz().GetCurrentQuestion() != &step; });
    }
  }

  // Waiting for the index allows a start in the middle: after a test has dealt with question 0
  // itself, it passes 1.
  void AnswerAll(int from = 0) {
    for (int index = from; index < Quiz().QuestionCount(); ++index) {
      Await("the question", [&] { return Quiz().QuestionIndex() == index; });
      Answer();
    }
  }

  void FinishRound(int from = 0) {
    AnswerAll(from);
    AwaitObject("TriviaEndLevelPopup/Panel/Continue");
    Tap("TriviaEndLevelPopup/Panel/Continue");
    AwaitMainScreen();
  }

  // The button may not exist at all, so TryFind comes first.
  bool OffersSpin() {
    return TryFind("TriviaMainScreen/Column/Spin") && Find("TriviaMainScreen/Column/Spin").IsActive();
  }

  void Spin() {
    Tap("TriviaMainScreen/Column/Spin");
    Pass(0.2);
    KeepPicture("trivia_turning");
    // Escape must not leave the screen while the wheel turns, or the tap on Skip would find
    // nothing.
    Type("<Escape>");
    Tap("TriviaMainScreen/Skip");
    Pass(1.7);
    KeepPicture("trivia_prize");
    // A tap on the shown prize ends the spin, and the screen has to be free again two frames
    // later.
    Tap("TriviaMainScreen/Column/Stage");
    Frames(2);
    EXPECT_FALSE(Find<TriviaMainScreenController>("TriviaMainScreen").IsBusy());
  }

  /// In one frame, so that a word which is being shown still is.
  void EndTheCountdown() { Step(61); }
  void LetTheTimePass() {
    EndTheCountdown();
    AwaitObject("TriviaPayOrVideoPopup/Panel/Pay");
  }

  std::shared_ptr<TriviaRecorder> Tracker = std::make_shared<TriviaRecorder>();
  std::set<std::string> Seen;
};

TEST_F(TriviaTest, TheFirstRoundPaysItsMilestoneAndASpin) {
  Launch();
  const std::int64_t gold = Held("gold");
  OpenEvent();
  KeepAtAllSizes("trivia_main");
  EXPECT_EQ(TextOf("TriviaMainScreen"),
            Engine::Format("Test Quest Win rounds! [Info] ? {0} 0 / 10 [Play] {1}",
                           Localized("trivia_main_screen_next_milestone", {1}), Localized("trivia_main_screen_play")));
  EXPECT_EQ(Prize(), "prize_coins");
  Tap("TriviaMainScreen/Column/Head/Info");
  AwaitObject("PopupTutorial_FeatureVariant/Panel/Ok");
  Frames(10);
  KeepAtAllSizes("trivia_info");
  Tap("PopupTutorial_FeatureVariant/Panel/Ok");
  Settle();

  Play();
  AnswerAll();
  AwaitObject("TriviaEndLevelPopup/Panel/Continue");
  Pass(0.5);
  KeepAtAllSizes("trivia_round_won");
  // One ticket is set by hand and the milestone pays another when the main screen opens, which
  // makes two: the first spin leaves 1 and the second 0.
  Model().Currency.Set("trivia_ticket", 1);
  // Escape has to leave the popup just as its button does.
  Type("<Escape>");
  AwaitMainScreen();
  KeepAtAllSizes("trivia_spin");
  EXPECT_EQ(Prize(), "") << "the wheel has taken its place";
  EXPECT_EQ(Held("gold"), gold + 20);
  EXPECT_TRUE(Seen.contains("IDENTIFY_PICTURE"));

  for (const int ticketsLeft : {1, 0}) {
    ASSERT_TRUE(OffersSpin());
    Spin();
    EXPECT_EQ(Held("trivia_ticket"), ticketsLeft);
  }
  EXPECT_FALSE(OffersSpin());
  Pass(0.5);
  KeepAtAllSizes("trivia_locked_wheel");
  // The order matters as much as the names: three questions, each started, counted in the funnel
  // and ended, then the round, the milestone once and the wheel twice.
  EXPECT_EQ(Tracker->Story,
            "main_screen_open question_started #0 question_ended:Success question_started #1 question_ended:Success "
            "question_started #2 question_ended:Success questions_bucket_completed main_screen_open milestone_claimed "
            "wheel_spin wheel_spin ");
  Type("<Escape>");
  Settle();
  EXPECT_EQ(Stack(), "theme_background top_bar home");
}

TEST_F(TriviaTest, TheLastRoundBeginsANewCycle) {
  Launch();
  // Nine of ten points are there, so this round earns the last prize and closes the cycle.
  Progress() = {.MilestoneGoalClaimed = 7, .Level = 9, .MilestonePoints = 9};
  OpenEvent();
  KeepAtAllSizes("trivia_last_prize");
  EXPECT_EQ(Prize(), "prize_trophy, locked");
  Play();
  const auto lengthOf = [](const auto& question) { return LocalizeTextKey(question->QuestionTid).Localize().size(); };
  // This is a reference into the running round, so assigning to it changes the question that will
  // be asked last.
  auto& last = Quiz().Round().Questions.back();
  for (int draw = 0; draw < 6; ++draw) {  // the longest question of all
    const auto other = Buckets().GenerateLevelWithDifficulty(3, TriviaType::FILL_THE_GAPS);
    if (lengthOf(other) > lengthOf(last)) last = other;
  }
  FinishRound();
  EXPECT_TRUE(Seen.contains("FILL_THE_GAPS_last"));
  // Neither number is ever set below 0 here, so a sum of 0 means that both were set back.
  EXPECT_EQ(Progress().MilestonePoints + Progress().MilestoneGoalClaimed, 0);
  EXPECT_TRUE(Tracker->Story.ends_with("milestone_claimed content_completed ")) << Tracker->Story;
  EXPECT_EQ(TextOf("TriviaMainScreen/Column/Track"), Localized("trivia_main_screen_next_milestone", {1}) + " 0 / 10");
  EXPECT_FALSE(Find("TriviaMainScreen/Column/Track/Bar/Markers/Marker(Clone)/Done").IsActive());
  Type("<Escape>");
  Settle();
  // Points begin again with the cycle but Level goes on counting: ten rounds are won, so home
  // offers the eleventh.
  EXPECT_EQ(TextOf("home/Column/Play/Face/Label"), "PLAY\nLevel 11");
}

TEST_F(TriviaTest, APrizeWithoutALockIsShownThenPaidAndThenTheNextRoundCanStart) {
  Launch();
  Progress() = {.MilestoneGoalClaimed = 8, .Level = 10, .MilestonePoints = 10};  // 8 was a goal once
  const std::int64_t gold = Held("gold");
  const std::string coins = TextOf("Bar/Coins/Amount");
  // OpenEvent would wait until the claims are over, but this test has to look at the screen while
  // the prize is still shown.
  Tap("home/Column/Play");
  AwaitObject("RewardFeedbackPopup");
  // The amount in the bar must not give the prize away before it has been shown.
  EXPECT_EQ(TextOf("Bar/Coins/Amount"), coins);
  KeepAtAllSizes("trivia_claim");
  const auto& back = Find<Engine::CanvasGroup>("top_bar/Column/Bar/Buttons/Back");
  // While the prize is shown, nothing may lead away from it: Play and Info are inactive and the
  // back button is invisible. All three must return afterwards.
  for (const char* idle : {"Play", "Head/Info"}) {
    EXPECT_FALSE(Find(std::string("TriviaMainScreen/Column/") + idle).IsActive()) << idle;
  }
  EXPECT_EQ(back.Alpha, 0);
  AwaitObject("TriviaMainScreen/Column/Play");
  EXPECT_TRUE(Find("TriviaMainScreen/Column/Head/Info").IsActive());
  EXPECT_EQ(back.Alpha, 1);
  EXPECT_EQ(Held("gold"), gold + 120);
  Play();
}

TEST_F(TriviaTest, AQuestionThatRanOutOfTimeIsPaidForOrEndsTheRound) {
  Launch();
  OpenEvent();
  Play();
  // The second question is exchanged before it is reached, so that the time runs out on a gap
  // whose text and answer can be compared.
  Quiz().Round().Questions[1] = Buckets().GenerateLevelWithDifficulty(3, TriviaType::FILL_THE_GAPS);
  Answer();
  Await("the second question", [] { return Quiz().QuestionIndex() == 1; });
  AwaitBoard();
  const std::int64_t gold = Held("gold");
  const int missed = Quiz().Question().Level;
  // The story is emptied so that the comparison below begins with the missed question.
  Tracker->Story.clear();
  LetTheTimePass();
  KeepAtAllSizes("trivia_time_up");
  // The missed question is resolved on screen: the sentence is complete, the arrow is gone and the
  // answer stands on the board.
  ExpectShown({Quiz().Question().FinalTextTid}, false);
  EXPECT_EQ(BoardText(), Engine::ToLower(Quiz().Question().Words.begin()->first));
  EXPECT_EQ(TextOf("TriviaPayOrVideoPopup"),
            Engine::Format("{0} {1} [Pay] 30 [GiveUp] {2} {3}", Localized("trivia_pay_or_video_title_2"),
                           Localized("trivia_pay_or_video_description"), Localized("trivia_pay_or_video_give_up"),
                           Localized("trivia_pay_or_video_progress", {1, 3})));

  Tap("TriviaPayOrVideoPopup/Panel/Pay");
  Settle();
  AwaitBoard();
  EXPECT_EQ(Held("gold"), gold - 30);
  // Paying costs 30 gold and deals another question in place of the missed one, whose answer has
  // just been seen.
  EXPECT_NE(Quiz().Question().Level, missed);
  LetTheTimePass();
  Tap("TriviaPayOrVideoPopup/Panel/GiveUp");
  AwaitMainScreen();
  // Both ways out are told apart: the payment is followed by a new start, while giving up is
  // followed by the failure of the round.
  EXPECT_EQ(Tracker->Story,
            "question_ended:OutOfTime question_time_out:PayResource question_started question_ended:OutOfTime "
            "question_time_out:Close question_ended:Failure main_screen_open ");

  Play();
  // Leaving in the middle of a round goes back to the main screen of the event and earns no point.
  GoHome();
  EXPECT_NE(Stack().find(" TriviaMainScreen"), std::string::npos) << Stack();
  EXPECT_EQ(Progress().Level, 0);
}

TEST_F(TriviaTest, ARoundIsWonWithItsLastWordWhateverThePlayerDoesThen) {
  for (int rounds = 1; rounds <= 2; ++rounds) {
    Launch();
    OpenEvent();
    Play();
    // With a single question left, its word is also the last of the round, and the reward of 7
    // gold is easy to tell from other payments.
    Quiz().Round().Questions.resize(1);
    Quiz().Round().Questions[0]->Reward = std::make_shared<CurrencySetReward>(CurrencySet{{"gold", 7}});
    // The gold is read after OpenEvent, because in the second pass that pays the milestone of the
    // first round.
    const std::int64_t gold = Held("gold");
    SolveWord(Quiz().Question().Words.begin()->first);
    // No end popup is awaited: the game is killed at once in the first pass and left in the
    // second, yet point and reward must be there both times. The second pass also builds on the
    // point saved by the first.
    if (rounds == 1) {
      KillAndLoad();
    } else {
      GoHome();
    }
    EXPECT_EQ(Progress().Level, rounds);
    EXPECT_EQ(Held("gold"), gold + 7);
  }
}

TEST_F(TriviaTest, TheCountdownWaitsForTheTutorial) {
  ShowsTutorials = true;
  Launch();
  OpenEvent();
  Play();
  const std::string time = TextOf("TriviaBoard/Column/Controls/Timer/Time");
  // A running countdown would show another time after 2.5 seconds.
  Pass(2.5);
  KeepAtAllSizes("trivia_tutorial");
  EXPECT_EQ(TextOf("TriviaBoard/Column/Controls/Timer/Time"), time);
  // Closing a popup normally lets the countdown go on, which must not happen while the tutorial
  // still holds it.
  UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(UIScreen::Load("screens/settings"));
  Settle();
  Tap("settings/Panel/Close");
  Pass(2.5);
  EXPECT_EQ(TextOf("TriviaBoard/Column/Controls/Timer/Time"), time) << "also after a popup";
  // The first solved question completes the tutorial, after which the time runs and can end as
  // usual.
  Answer();
  Await("the second question", [] { return Quiz().QuestionIndex() == 1; });
  EXPECT_TRUE(Services::Get().Resolve<ITutorialManager>()->HasCompletedTutorial("TriviaTutorial"));
  AwaitBoard();
  LetTheTimePass();
}

TEST_F(TriviaTest, ThePopupsForNewPlayersWaitUntilNoCountdownRuns) {
  ShowsTutorials = true;
  Launch();
  // The handler shares the counter instead of referring to a local variable, so it stays valid if
  // the event is raised after the test body has ended.
  const auto finishes = std::make_shared<int>();
  Services::Get().Resolve<IAppEvents>()->MainTutorialFinished().Add([finishes] { ++*finishes; });
  OpenEvent();
  Play();
  AnswerAll();
  // All the questions are answered, but the end of the main tutorial may not be announced until
  // the round's popup is closed.
  EXPECT_EQ(*finishes, 0);
  AwaitObject("TriviaEndLevelPopup/Panel/Continue");
  Tap("TriviaEndLevelPopup/Panel/Continue");
  Await("the end of the tutorial", [&] { return *finishes == 1; });
}

TEST_F(TriviaTest, TheCountdownAndThePopupsWaitForWhatWasOpenedFromTheTopBar) {
  // The first 4 seconds give whatever is pending a chance to appear. Then the clock must stand
  // still for 2.2 seconds, and the settings must still be on top.
  const auto stayInSettings = [&] {
    Tap("Bar/Buttons/Settings");
    Pass(4);
    const std::string time = TextOf("TriviaBoard/Column/Controls/Timer/Time");
    Pass(2.2);
    EXPECT_EQ(TextOf("TriviaBoard/Column/Controls/Timer/Time"), time);
    EXPECT_TRUE(Stack().ends_with("settings")) << Stack();
  };
  const auto back = [&] {
    Type("<Escape>");
    Settle();
  };
  Launch();
  OpenEvent();
  Play();
  stayInSettings();
  back();
  Answer();
  // Now the next question is due behind the settings; it may arrive, but its time may not run.
  stayInSettings();
  ASSERT_EQ(Quiz().QuestionIndex(), 1);
  back();

  EndTheCountdown();
  // The time is over but its popup has not come yet; it has to wait until the settings are closed.
  Await("the time to end", [] { return !Board().IsPlaying(); });
  stayInSettings();
  back();
  AwaitObject("TriviaPayOrVideoPopup/Panel/Pay");
  Tap("TriviaPayOrVideoPopup/Panel/Pay");
  Settle();

  Answer();
  Await("the last question", [] { return Quiz().QuestionIndex() == 2; });
  Answer();
  stayInSettings();
  // The point is already booked, although the popup of the won round is held back.
  EXPECT_EQ(Progress().Level, 1);
  back();
  AwaitObject("TriviaEndLevelPopup/Panel/Continue");
}

TEST_F(TriviaTest, AQuestionKeepsItsLookWhileItIsHiddenAndFollowsTheShapeOfTheWindow) {
  Launch();
  OpenEvent();
  Play();
  auto& animator = Find<Engine::Animator>("TriviaBoard/Column/Board/Questions/Question/Card");
  // The look is set by hand to one that must then survive being hidden.
  animator.SetTrigger("ImageIdentify");
  Pass(1);
  // This popup takes the board off the screen, which disables the animator; when it returns, it
  // must not fall back to its first state.
  SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::DailyTicket);
  Settle();
  EXPECT_FALSE(animator.IsActiveAndEnabled());
  Type("<Escape>");
  Settle();
  Pass(1);
  EXPECT_EQ(animator.State(), "ImageIdentify");

  // The height stays 480: the narrow windows get 0.9 and the square one 0.8. The last size checks
  // that the scale also goes back up.
  for (const auto& [width, scale] : {std::pair{270, 0.9f}, {480, 0.8f}, {330, 0.9f}}) {
    Engine::View::Get().Resize(width, 480);
    Frames(2);
    EXPECT_EQ(Find("TriviaBoard/Column/Board/Questions").Transform().LocalScale().X, scale);
  }
}

TEST_F(TriviaTest, TheCountdownRestsInTheBackgroundAndWhileTheMachineSleeps) {
  // The clock jumps 120 seconds between pause and return, more than a question allows, so counting
  // them would end it.
  const auto rest = [&] {
    Loop->Paused.Raise(true);
    Engine::Clock::Advance(120);
    Loop->Paused.Raise(false);
    return TextOf("TriviaBoard/Column/Controls/Timer/Time");
  };
  Launch();
  OpenEvent();
  Play();
  const std::string time = rest();
  // Times of the form "00:30" have equal width, so comparing them as text also compares them as
  // times.
  EXPECT_GE(time, "00:30");
  Engine::Clock::Advance(120);  // a closed lid is not announced
  Pass(2.2);
  EXPECT_TRUE(Board().IsPlaying());
  EXPECT_LT(TextOf("TriviaBoard/Column/Controls/Timer/Time"), time) << "it goes on";
  Tap("Bar/Buttons/Settings");
  Pass(1);
  // Coming back from the background must not start a countdown that the settings had stopped.
  const std::string covered = rest();
  Pass(2.2);
  EXPECT_EQ(TextOf("TriviaBoard/Column/Controls/Timer/Time"), covered);
}

TEST_F(TriviaTest, ATutorialsWordStopsTheCountdownUntilTheTutorialIsReset) {
  // The short pass lets the label take up the last change before its time is noted; 2.2 seconds
  // are enough for a running one to differ.
  const auto isRunning = [&] {
    Pass(0.1);
    const std::string time = TextOf("TriviaBoard/Column/Controls/Timer/Time");
    Pass(2.2);
    return TextOf("TriviaBoard/Column/Controls/Timer/Time") != time;
  };
  Launch();
  OpenEvent();
  Play();
  const auto word = std::make_shared<TriviaWordCompleteCondition>();
  word->Start();
  EXPECT_FALSE(isRunning());
  word->Reset();
  EXPECT_TRUE(isRunning());

  word->Start();
  Tap("Bar/Buttons/Settings");
  Settle();
  // Two things hold the countdown here, the tutorial's word and the settings. Releasing one of
  // them must not start it.
  word->Reset();
  EXPECT_FALSE(isRunning()) << "the board is covered";
}

TEST_F(TriviaTest, AHintHelpsWithALaterGapAndAGapThatIsMissingIsLeftOut) {
  Launch();
  Progress() = {.MilestoneGoalClaimed = 1, .Level = 1, .MilestonePoints = 1};  // the first round has no hints
  OpenEvent();
  Play();
  const auto next = Buckets().GenerateLevelWithDifficulty(3, TriviaType::FILL_THE_GAPS);
  Quiz().Round().Questions.insert(Quiz().Round().Questions.begin() + 1, next);
  // No further question has the id -1, so this entry must be skipped and the gap after it must
  // still be asked.
  next->NextQuestions.insert(next->NextQuestions.begin(), -1);
  SolveWord(Quiz().Question().Words.begin()->first);
  Await("the gaps", [] { return Quiz().QuestionIndex() == 1; });
  AwaitBoard();
  SolveWord(next->Words.begin()->first);
  // The index stays 1 for all the gaps of a question, so the change of step is seen by the current
  // question being another object.
  Await("the second gap", [&] { return &Quiz().GetCurrentQuestion() != next.get(); });
  AwaitBoard();
  Pass(1);
  ExpectShown({}, true);
  Tap("Boosts/Hint");
  Pass(1);
  const std::string word = Engine::ToLower(Quiz().GetCurrentQuestion().Words.begin()->first);
  // The hint gives the first letter of the second gap's word: "cow" would stand as "c__".
  EXPECT_EQ(BoardText(), word[0] + std::string(word.size() - 1, '_'));
  // Question 0 is done, so the round goes on from 1, where Answer solves the gap that is left.
  FinishRound(1);
  EXPECT_EQ(TextOf("TriviaMainScreen/Column/Track"), Localized("trivia_main_screen_next_milestone", {5}) + " 2 / 10");
}

TEST_F(TriviaTest, TimeThatEndsWhileAWordIsShownWaitsForIt) {
  Launch();
  Progress() = {.MilestoneGoalClaimed = 1, .Level = 1, .MilestonePoints = 1};
  OpenEvent();
  Play();
  // A question with further gaps is needed: its first word does not win it, so the time can still
  // run out while that word is shown.
  auto& next = Quiz().Round().Questions[1];
  while (next->NextQuestions.empty()) next = Buckets().GenerateLevelWithDifficulty(3, TriviaType::FILL_THE_GAPS);
  SolveWord(Quiz().Question().Words.begin()->first);
  EndTheCountdown();  // too late: the word has won the question
  Await("the gaps", [] { return Quiz().QuestionIndex() == 1; });
  AwaitBoard();
  // Here the popup does come, unlike above, because solving one gap leaves others open.
  SolveWord(next->Words.begin()->first);
  LetTheTimePass();
  Tap("TriviaPayOrVideoPopup/Panel/Pay");
  Settle();
  Answer();
}

TEST_F(TriviaTest, AnAnswerOfTwoWordsIsTimedToItsEndAndThenShownWhole) {
  Launch();
  const AttrDic config = BuiltInConfig();
  for (const Attr& row : config["trivia"]["trivia"].AsList()) {
    // Each question gets two words side by side with an empty cell between them; six letters have
    // to be shown one after another.
    row.AsDic().Set(
        "data", JsonAttrParser::SimpleParse(
                    R"({"letters": ["C", "O", "W", "P", "I", "G"], "board": [["C", "O", "W", "", "P", "I", "G"]]})"));
  }
  // The changed questions must be set before the event opens, since the round is dealt from them.
  Buckets().Config().SetConfig(config);
  OpenEvent();
  Play();
  EXPECT_EQ(&StandardGameModeFactory().CreateGameModeManager(*Quiz().LevelModel, Quiz())->View().TilesBackLayer(),
            &Quiz().Panel().BackBoard())
      << "where the questions are played by the rules of the other boards' bundle";

  Quiz().SuperHintPowerUp(Find("Boosts/Hint").Transform());
  // The popup is asked for directly while the hint is still at work; it must wait until all six
  // letters stand, not just those that have landed.
  Quiz().ShowReplayTimePopup(nullptr, nullptr);  // while its letters fly, or wait for their turn
  AwaitObject("TriviaPayOrVideoPopup/Panel/Pay");
  const auto shown = [] { return TextOf(Quiz().Panel().BackBoard().Host()); };
  EXPECT_EQ(shown(), "C O W P I G");
  Tap("TriviaPayOrVideoPopup/Panel/Pay");
  Settle();
  AwaitBoard();
  // Only one of the two words is solved, so the end of the time has to add PIG.
  SolveWord("COW");
  LetTheTimePass();
  EXPECT_EQ(shown(), "C O W P I G");
}

class TriviaAdsTest : public Testing::OnlineGameTest<TriviaTest> {
 protected:
  // The rules are laid over the built-in advertising settings and sent by the server. A cooldown
  // of 0 and a frequency of 1 make an interstitial due at each round, so no test has to wait for
  // one.
  void SetUp() override {
    const AttrDic config = BuiltInConfig();
    const Attr rules = JsonAttrParser::SimpleParse(R"({
      "rewarded_videos_enabled": true, "interstitial_videos_enabled": true, "interstitial_videos_min_level": 1,
      "interstitial_videos_level_map_frequency_conditions": [{"levels": [0, 99], "cooldown": 0, "frequency": {"every": 1}}]})");
    for (const auto& [key, value] : rules.AsDic()) config["ads"]["default"].AsDic().Set(key, value);
    Server.SetConfiguration(JsonAttrSerializer().Serialize(AttrDic{{"config", config}}));
    Load();
    Settle();
  }
  // The card cannot be counted on to close at once, so 5.5 seconds pass before the tap.
  void WatchCard() {
    AwaitObject("card/Column/Close");
    Pass(5.5);
    Tap("card/Column/Close");
  }
  void TearDown() override {
    const std::vector<std::string> problems = TakeProblems();
    EXPECT_LE(problems.size(), 1u) << "it is asked for every word, and reported once";
    for (const std::string& problem : problems) EXPECT_TRUE(problem.ends_with("incorrect gameType")) << problem;
  }
};

TEST_F(TriviaAdsTest, AVideoContinuesOnceARoundAndAnInterstitialPrecedesItsEnd) {
  // The source itself never runs dry, so when the second offer below has no video, the limit of
  // the round is what removed it.
  Services::Get().Resolve<RewardedAdsManager>()->SetRewardedSourceController(
      AdsSource::TriviaRetry, std::make_unique<InfiniteRewardedSourceController>());
  OpenEvent();
  Play();
  const std::int64_t gold = Held("gold");
  LetTheTimePass();
  Pass(0.5);
  Tap("TriviaPayOrVideoPopup/Panel/Video");
  WatchCard();
  Await("a new question", [] { return Board().IsPlaying(); });
  Settle();
  // The video has to bring a new question without costing gold.
  EXPECT_EQ(Held("gold"), gold);

  LetTheTimePass();
  EXPECT_FALSE(Find("TriviaPayOrVideoPopup/Panel/Video").IsActive());
  Tap("TriviaPayOrVideoPopup/Panel/Pay");
  Settle();
  // Both missed questions were replaced at index 0, so the whole round is still to be answered.
  AnswerAll();
  WatchCard();
  AwaitObject("TriviaEndLevelPopup/Panel/Continue");
  EXPECT_EQ(Progress().Level, 1);
}

TEST_F(TriviaAdsTest, AnInterstitialThatNeverOpensDoesNotHoldTheRoundsEnd) {
  // The phone's method for showing an interstitial is replaced by nothing, so the call is never
  // followed by an opened or closed advertisement.
  Veltrane::Phone::Get().Provide(IronSourceAgent::ClassName).Method("showInterstitial", nullptr);
  OpenEvent();
  Play();
  AnswerAll();
  AwaitObject("TriviaEndLevelPopup/Panel/Continue");
  Tap("TriviaEndLevelPopup/Panel/Continue");
  AwaitMainScreen();
  // The failure is reported once. Taking the problems here also keeps this one from TearDown,
  // which would not accept it.
  EXPECT_EQ(std::ranges::count_if(TakeProblems(), [](const std::string& line) { return line.ends_with("but failed"); }),
            1);
}

// A kill leaves the files as they are at that moment: they are kept at each change, and the game starts from each.
TEST_F(TriviaTest, AKillNeitherLosesAPointNorPaysTwice) {
  Launch();
  const std::int64_t gold = Held("gold");
  OpenEvent();
  Play();
  AnswerAll();
  std::vector<std::pair<std::filesystem::path, std::int64_t>> kills;  // with the gold that is due
  // Each copy is named by its position and remembers the gold that must be there after a restart.
  // The milestone's 20 count as due even when the copy was made before they were paid; if a spin
  // has already paid more, the higher amount is due.
  const auto killWhen = [&](const std::function<bool()>& moment) {
    Await("the moment of the kill", moment);
    kills.emplace_back(Folder / Engine::ToText(kills.size()), std::max(Held("gold"), gold + 20));
    CopyData(kills.back().first);
  };
  killWhen([] { return Progress().Level == 1; });
  AwaitObject("TriviaEndLevelPopup/Panel/Continue");
  Tap("TriviaEndLevelPopup/Panel/Continue");
  killWhen([] { return Progress().MilestoneGoalClaimed == 1; });
  AwaitMainScreen();
  Tap("TriviaMainScreen/Column/Spin");
  // This copy is made right after the tap on the spin, the next one when its ticket is gone.
  killWhen([] { return true; });
  killWhen([] { return Held("trivia_ticket") == 0; });

  // Each start must end at one point and the gold that is due, whether the claim was saved before
  // the kill or has to be made up for now.
  for (const auto& [files, goldDue] : kills) {
    SCOPED_TRACE(files.filename());
    Options.Data = files;
    Launch();
    OpenEvent();
    EXPECT_EQ(Progress().Level, 1);
    EXPECT_EQ(Held("gold"), goldDue);
    // The ticket is spent in the last copy alone; in the earlier ones it is still there or is paid
    // with the milestone.
    EXPECT_EQ(Held("trivia_ticket"), files == kills.back().first ? 0 : 1);
    Play();
  }

  // After the last claim, before the reset
  Launch();
  // All prizes are claimed but the points still stand at 10; opening the event has to begin the
  // new cycle, or no round could be played.
  Progress() = {.MilestoneGoalClaimed = 10, .Level = 10, .MilestonePoints = 10};
  OpenEvent();
  Play();
}

TEST_F(TriviaTest, TheGameMayEndOrRestartWhileAPrizeIsShown) {
  for (const bool restarts : {false, true}) {
    Launch();
    // The claimed goal is left at its default, so the prize for the first point is due as soon as
    // the event opens.
    Progress() = {.Level = 1, .MilestonePoints = 1};
    Tap("home/Column/Play");
    Await("the prize", [] { return Stack().ends_with("RewardFeedbackPopup"); });
    // The prize is still on screen in both cases, so whatever waits for it to close has to cope
    // with the game going away underneath.
    if (!restarts) {
      Quit();
    } else {
      Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
      FinishLoading();
    }
  }
}

TEST_F(TriviaTest, ABrokenSectionStartsNoRoundAndCanBeLeft) {
  // Each case pairs a part of the expected message with the damage that causes it. The
  // dictionaries share their content when passed by value, so the damage reaches the configuration
  // built in the loop.
  const std::pair<const char*, void (*)(AttrDic)> cases[] = {
      {"no entry \"en\"", [](AttrDic trivia) { trivia["config"][0].AsDic().Remove("levels_info"); }},
      {"no milestones", [](AttrDic trivia) { trivia["config"][0].AsDic().Remove("milestones"); }},
      {"no bucket", [](AttrDic trivia) { trivia["bucket_levels_en"].AsList().Clear(); }},
      {"too few types", [](AttrDic trivia) { trivia["bucket_levels_en"][2]["trivia_types"].AsList().Set(0, "?"); }},
      {"no NORMAL one", [](AttrDic trivia) { trivia.Remove("trivia"); }},
  };
  Launch();
  Progress() = {.MilestoneGoalClaimed = 1, .Level = 2, .MilestonePoints = 2};
  for (const auto& [error, spoil] : cases) {
    SCOPED_TRACE(error);
    const AttrDic config = BuiltInConfig();
    spoil(config["trivia"].AsDic());
    Buckets().Config().SetConfig(config);
    OpenEvent();
    // The tap is made directly because Play would wait for a board, and here none may come.
    Tap("TriviaMainScreen/Column/Play");
    Settle();
    const std::vector<std::string> problems = TakeProblems();
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find(error), std::string::npos) << problems[0];
    Type("<Escape>");
    Settle();
    Pass(0.4);
    // The screen must still let the player go home, so a broken section cannot trap anyone.
    ASSERT_EQ(Stack(), "theme_background top_bar home");
    if (Buckets().Config().Milestones.empty()) Buckets().ResetMilestones();
    // 2 points and goal 1 give 21: neither the failed round nor, where milestones are missing, the
    // reset may touch the progress.
    EXPECT_EQ(Progress().MilestonePoints * 10 + Progress().MilestoneGoalClaimed, 21);
  }
}

TEST_F(TriviaTest, QuestionsAreDealtWithoutRepeatsAndBadOnesAreDropped) {
  Launch();
  const AttrDic config = BuiltInConfig();
  AttrList rows = config["trivia"]["trivia"].AsList();
  // One row repeats an id that is already taken and the other has nothing but an id; each is
  // dropped with one problem that names it.
  rows.Add(rows[0].Clone());
  rows.Add(AttrDic{{"level_id", 999}});
  for (const Attr& row : rows) {
    if (row["trivia_type"] == "IDENTIFY_PICTURE") row["extra_data"].AsDic().Set("picture_bundle", "");
  }
  Buckets().Config().SetConfig(config);
  const std::vector<std::string> problems = TakeProblems();
  ASSERT_EQ(problems.size(), 2u);
  EXPECT_NE(problems[0].find("Question 1 "), std::string::npos);
  EXPECT_NE(problems[1].find("Question 999 "), std::string::npos);

  Buckets().CheckNewPlayer();
  // Six draws give six different questions, and the next six do so again, so the pool is dealt out
  // fully before it is shuffled anew.
  for (int deck = 0; deck < 2; ++deck) {
    std::set<int> ids;
    for (int draw = 0; draw < 6; ++draw) {
      ids.insert(Buckets().GenerateLevelWithDifficulty(2, TriviaType::FILL_THE_GAPS)->Level);
    }
    EXPECT_EQ(ids.size(), 6u);
  }
  // No question has difficulty 9, so the draw falls back to difficulty 1 instead of failing.
  EXPECT_EQ(Buckets().GenerateLevelWithDifficulty(9, TriviaType::FILL_THE_GAPS)->Difficulty, 1);
  EXPECT_EQ(TriviaLevelProvider().Questions.at(1)->TriviaType, TriviaType::NORMAL) << "its picture is missing";
  TakeProblems();
}

TEST_F(TriviaTest, AQuestionWhosePictureCannotBeReadIsPlayedAsAPlainOne) {
  Launch();
  Engine::AssetBundleWriter bundle;
  // The bundle itself is sound and loads, but the file inside is no image, so the fault shows up
  // only when the picture is read.
  bundle.Add("picture_torn.png", "no picture");
  Engine::WriteFile(Folder / Utility::GetPlatformName() / "picture_torn_png", bundle.Finish());
  // The bundle has to be listed here under its full name, or the manager would not find it in the
  // folder.
  Engine::WriteFile(Folder / Utility::LocalBundleDataFile,
                    R"({"local_bundle_data": [{"name": "picture_torn_png", "version": 1, "dependencies": []}]})");
  auto& bundles = *Services::Get().Resolve<AssetBundleManager>();
  bundles.SetupLocal(Folder);
  const AttrDic config = BuiltInConfig();
  for (const Attr& row : config["trivia"]["trivia"].AsList()) {
    if (row["trivia_type"] == "IDENTIFY_PICTURE") row["extra_data"].AsDic().Set("picture_bundle", "picture_torn");
  }
  Buckets().Config().SetConfig(config);
  Buckets().Config().PreDownloadAssets();
  // The question is judged by its picture when the provider is made, so the bundle must be loaded
  // by then.
  Await("the bundle", [&] { return bundles.IsAssetBundleLoaded("picture_torn_png"); });
  EXPECT_EQ(TriviaLevelProvider().Questions.at(1)->TriviaType, TriviaType::NORMAL);
  TakeProblems();
}

TEST_F(TriviaTest, ProgressFromBeforeTheFirstLoginIsKept) {
  Launch();
  const auto user = std::make_shared<LocalUser>();
  user->IsNewUser = true;
  dynamic_cast<IUserServiceInternal&>(*Services::Get().Resolve<IUserService>()).SetUser(user);
  Progress().Level = 4;
  // The user is marked as new, yet the check must not wipe what was played before the login;
  // StartNewProgress does.
  Buckets().CheckNewPlayer();
  EXPECT_EQ(Progress().Level, 4);
  Buckets().StartNewProgress();
  EXPECT_EQ(Progress().Level, 0);
}

// The level checker of this mode: the built-in section against the rules in content/levels/README.md.
using TriviaContentTest = Testing::PlayerTest;

TEST_F(TriviaContentTest, EveryQuestionIsFairAndEveryRoundHasEnough) {
  Options.Mode = "TRIVIA";
  Load();
  const TriviaConfig& event = Services::Get().Resolve<TriviaBucketManager>()->Config();
  // Used for questions and for their further gaps alike. The answer is the single word, and the
  // letters on offer must be exactly its letters in some order.
  const auto check = [&](const TriviaLevelModel& question) {
    ASSERT_EQ(question.Words.size(), 1u);
    const std::string answer = question.Words.begin()->first, shown = question.QuestionTid;
    SCOPED_TRACE("content/levels/trivia.json: " + shown);
    EXPECT_TRUE(std::ranges::is_permutation(question.OriginalLetters, Engine::ToUtf16(answer)));
    EXPECT_TRUE(answer.size() >= 3 && answer.size() <= 7) << answer << " does not have three to seven letters";
    EXPECT_GT(question.Time(), 0) << "no time to answer";
    EXPECT_EQ(Testing::FlawOf(answer), "");
    if (question.TriviaType != TriviaType::FILL_THE_GAPS) return;
    // The gap has one underscore for each letter of the answer, and GapsIndex holds its first and
    // last place: three letters from place 4 on give 4 and 6.
    const int gap = static_cast<int>(shown.find(std::string(answer.size(), '_')));
    EXPECT_EQ(question.GapsIndex, (std::vector{gap, gap + static_cast<int>(answer.size()) - 1})) << shown;
  };

  const TriviaLevelModelCollection& questions = *event.LevelModelCollection;
  std::map<TriviaPool, int> counts;
  for (const TriviaPool& pool : questions.GetDifficulties()) {
    // The count doubles as the index of the next question, so it ends as the size of the pool once
    // TryGetLevel finds no more.
    for (; const auto question = questions.TryGetLevel(pool, counts[pool]); ++counts[pool]) {
      check(*question);
      for (const int id : question->NextQuestions) check(*questions.GetTriviaLevelExtraModel(id));
    }
  }
  const TriviaBucketCollection& rounds = *event.GetBucketCollection("bucket_levels_en");
  EXPECT_EQ(rounds.Count(), event.Milestones.back()->Goal) << "there are as many rounds as the last goal says";
  for (int index = 0; const TriviaBucket* round = rounds.GetBucket(index); ++index) {
    ASSERT_EQ(round->TriviaTypes.size(), round->LevelDifficulties.size());
    for (std::size_t at = 0; at < round->TriviaTypes.size(); ++at) {
      // A pool that does not exist is counted as 0 and fails here too, so a round cannot ask for a
      // kind that was never written.
      EXPECT_GE((counts[{round->LevelDifficulties[at], round->TriviaTypes[at]}]), 6)
          << round->Id << " asks for a kind and difficulty that has too few questions";
    }
  }
}

// The prefix DISABLED_ keeps this long test out of normal runs; it has to be asked for.
TEST_F(TriviaTest, DISABLED_AWholeCycleAndOneRoundMoreOnAnyDate) {
  Launch();
  OpenEvent();
  const int years[] = {2001, 2040};
  for (int round = 0; round < 11; ++round) {
    // The first round is played in 2001, the second in 2040 and the rest today, so the clock jumps
    // both forwards and back between rounds.
    TimeUtils::SetOffset(round < 2 ? DateTime(years[round], 6, 1) - DateTime::UtcNow() : TimeSpan());
    Play();
    FinishRound();
    while (OffersSpin()) Spin();
  }
  EXPECT_EQ(Seen.size(), 7u);
  // 1111 stands for Level 11, 1 point and goal 1: ten rounds filled a cycle and the eleventh
  // opened the next, with its first milestone claimed.
  EXPECT_EQ(Progress().Level * 100 + Progress().MilestonePoints * 10 + Progress().MilestoneGoalClaimed, 1111);
  Type("<Escape>");
  Settle();
  Pass(0.4);
  OpenEvent();
  Play();
}

}  // namespace
}  // namespace Zelkin
