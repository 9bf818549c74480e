/*
 * Checks when a state machine loads, enters, updates, leaves and disposes its states, and how
 * transitions pick their goal. The states append their callbacks to one shared string that a test
 * takes and compares, so the order of the calls counts as well. A change that was asked for takes
 * place only in a later Update, which is why the checks call Update between the request and the
 * expectation.
 */
#include "framework/extras/collections/transition_state_machine.h"

#include <gtest/gtest.h>

namespace Veltrane {
namespace {

std::string heard;

template <char Letter>
struct Step : Engine::Object, IState, IDisposable {
  std::shared_ptr<IState> Clone() const override { return std::make_shared<Step>(); }
  void OnStateLoad() override { Tell("load"); }
  void OnStateUnload() override { Tell("unload"); }
  void OnStateEnter() override { Tell("enter"); }
  void OnStateExit() override { Tell("exit"); }
  void Dispose() override { Tell("dispose"); }
  static void Tell(const std::string& what) { heard += std::string(1, Letter) + " " + what + ";"; }
};
// The inherited Clone would make a plain Step<'A'>, whose dynamic type is not First.
struct First : Step<'A'> {
  std::shared_ptr<IState> Clone() const override { return std::make_shared<First>(); }
};
// Has both kinds of Update; the expected logs contain only the one with time, so a state with both
// is not updated twice.
struct Second : Step<'B'>, IDeltaUpdateable<>, IUpdateable {
  std::shared_ptr<IState> Clone() const override { return std::make_shared<Second>(); }
  void Update(float) override { Tell("works"); }
  void Update() override { Tell("works without time"); }
};

struct StateMachines : ::testing::Test {
  StateMachines() { heard.clear(); }
  // Empties the log as it reads it, so a check sees only what happened since the one before.
  static std::string Take() { return std::exchange(heard, {}); }
};

TEST_F(StateMachines, ChangeInTheirUpdatesAfterADelay) {
  StateMachine<> machine;
  machine.StateChanged += [](const StateClass&) { heard += "changed;"; };
  machine.DefineState(std::make_shared<First>());
  machine.DefineState(std::make_shared<Second>());
  EXPECT_TRUE(machine.ChangeToState<First>(0));
  EXPECT_FALSE(machine.CurrentState());
  machine.Update(0.1f);
  EXPECT_EQ(Take(), "A load;A enter;changed;");
  EXPECT_EQ(machine.LastStateType(), nullptr);

  machine.ChangeToState<Second>(0.5f);
  // 0.2 + 0.2 stays under the delay of 0.5: the loading is done, but A is not left nor B entered
  // until the third step reaches 0.6.
  machine.Update(0.2f);
  machine.Update(0.2f);
  EXPECT_TRUE(machine.IsInTransition());
  EXPECT_EQ(Take(), "A unload;B load;");
  machine.Update(0.2f);
  EXPECT_EQ(Take(), "A exit;A dispose;B enter;changed;B works;");
  EXPECT_EQ(machine.LastStateType(), &typeid(First));

  machine.ChangeToState<First>(1);
  // The pending First has been loaded but is never entered, and B goes through unload, load, exit
  // and enter although it is the state already there.
  machine.ChangeToState<Second>(0);  // takes the other's place
  machine.Update(1);
  EXPECT_EQ(Take(), "B unload;A load;B unload;B load;B exit;B dispose;B enter;changed;B works;");

  machine.ChangeToState<First>(0);
  machine.Dispose();
  Take();
  machine.Update(1);  // neither works in the state it left nor goes on with the change
  EXPECT_EQ(Take(), "");
  EXPECT_FALSE(machine.ChangeToState<Step<'C'>>(0));
  EXPECT_THROW(machine.DefineState<First>(nullptr), std::invalid_argument);
  EXPECT_THROW(machine.DefineState(StateClass(), std::make_shared<First>()), std::invalid_argument);
}

TEST_F(StateMachines, FollowTransitionsFromTheirState) {
  enum class Place { Start, Middle, End };
  TransitionStateMachine<std::string, Place, IState> machine;
  const auto go = [&](const char* transition) {
    const bool went = machine.ChangeToStateWithTransition(transition, 0);
    machine.Update(0);
    return went;
  };
  for (const Place place : {Place::Start, Place::Middle}) machine.DefineState(place, std::make_shared<First>());
  // Without a starting place a transition holds from anywhere, but one defined for the current
  // place goes first: "on" leads from Start to Middle, and from Middle, which has none of its own,
  // back to Start.
  machine.DefineTransition("on", Place::Start);
  machine.DefineTransition(Place::Start, "on", Place::Middle);
  machine.DefineTransition("off", Place::End);
  EXPECT_THROW(machine.DefineTransition("", Place::End), std::invalid_argument);
  EXPECT_TRUE(go("on"));  // the first place is where a new machine stands
  EXPECT_EQ(machine.CurrentStateType(), Place::Middle);
  EXPECT_TRUE(go("on"));
  EXPECT_EQ(machine.CurrentStateType(), Place::Start);
  EXPECT_FALSE(go("off") || go("back"));  // not defined: the state, and the transition
  machine.ChangeToState(Place::End, nullptr, 0);
  machine.Update(0);
  EXPECT_FALSE(machine.CurrentState());
  EXPECT_EQ(machine.CurrentStateType(), Place::End);

  TransitionStateMachine<int> classes;
  classes.DefineState(std::make_shared<First>());
  classes.DefineState(std::make_shared<Second>());
  classes.DefineTransition<First>(1);
  classes.DefineTransition<First, Second>(1);
  EXPECT_THROW(classes.DefineTransition(nullptr, 1, &typeid(First)), std::invalid_argument);
  // The first round has no state to start from and takes the general transition to First; the
  // second takes the one from First to Second.
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(classes.ChangeToStateWithTransition(1, 0));
    classes.Update(0);
  }
  EXPECT_EQ(classes.CurrentStateType(), &typeid(Second));
}

}  // namespace
}  // namespace Veltrane
