/*
 * Checks which validators and handlers an event processor calls, in what order, and when changes
 * to them take effect. The registered callbacks mostly append a short word to one shared log, so a
 * single string comparison covers both the choice and the order. Run empties that log, processes
 * an event with state 7 and returns what was written. Validators come first and settle the
 * outcome; the handlers that fit it then follow in order of registration.
 */
#include "framework/extras/lifecycle/event_processor.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::Method;

struct IPriced {
  virtual ~IPriced() = default;
};
struct Order : Engine::Object {};
struct Buy : Order, IPriced {
  bool IsValid = true;
};
struct Reason : Engine::Object {};
struct OtherReason : Engine::Object {};

using Processor = StateEventProcessor<int>;
using Verdict = std::shared_ptr<Reason>;

/// Every interface, each handed out by itself.
struct Clerk : Engine::Object,
               IEventHandler<Buy>,
               IResultEventHandler<Buy, Reason>,
               IValidatedEventHandler<Buy, Reason>,
               IStateEventHandler<int, Buy>,
               IStateResultEventHandler<int, Buy, Reason>,
               IStateValidatedEventHandler<int, Buy, Reason>,
               IEventValidator<Buy>,
               IEventValidator<Buy, Reason>,
               IStateEventValidator<int, Buy>,
               IStateEventValidator<int, Buy, Reason> {
  explicit Clerk(std::string& log) : Log(log) {}
  void Handle(const Buy&) override { Log += "e "; }
  void Handle(const Buy&, const Reason&) override { Log += "er "; }
  void Handle(const Buy&, bool, const Reason&) override { Log += "eor "; }
  void Handle(const int&, const Buy&) override { Log += "se "; }
  void Handle(const int&, const Buy&, const Reason&) override { Log += "ser "; }
  void Handle(const int&, const Buy&, bool, const Reason&) override { Log += "seor "; }
  // The comma operator appends the word first and then yields true. The overloads with a Verdict
  // leave it unset, so a Reason can only come from another validator.
  bool Validate(const Buy&) override { return Log += "v ", true; }
  bool Validate(const Buy&, Verdict&) override { return Log += "vr ", true; }
  bool Validate(const int&, const Buy&) override { return Log += "sv ", true; }
  bool Validate(const int&, const Buy&, Verdict&) override { return Log += "svr ", true; }
  void Count(const Buy&) { Log += "count "; }
  std::string& Log;
};

struct EventProcessorTest : testing::Test {
  std::string Run(const Engine::Object& ev) {
    Log.clear();
    // The state 7 is what the lambdas below compare with or print, as in "4:7 ".
    Events.Process(7, ev);
    return Log;
  }
  template <class Interface>
  Interface* NewClerk() {
    // The Clerk pointer is narrowed to one interface, so overload resolution at the registration
    // sees that interface alone. Clerks shares ownership, which keeps the raw pointers usable for
    // the whole test.
    return Clerks.emplace_back(std::make_shared<Clerk>(Log)).get();
  }
  auto Say(const char* word) {
    // The lambda accepts any arguments and so fits every handler shape; the tests pass it to
    // RegisterStateHandler, whose name settles the shape. Only the pointer to the word is
    // captured, so it has to be a literal or live as long.
    return [this, word](const auto&...) { Log += word; };
  }
  Processor Events;
  std::string Log;
  std::vector<std::shared_ptr<Clerk>> Clerks;
};

TEST_F(EventProcessorTest, EveryKindIsCalledOnItsOutcome) {
  Events.RegisterValidator<Buy>(NewClerk<IEventValidator<Buy>>());
  Events.RegisterValidator<Buy, Reason>(NewClerk<IEventValidator<Buy, Reason>>());
  Events.RegisterValidator<Buy>(NewClerk<IStateEventValidator<int, Buy>>());
  Events.RegisterValidator<Buy, Reason>(NewClerk<IStateEventValidator<int, Buy, Reason>>());
  Events.RegisterValidator<Buy>([](const Buy&) { return true; });
  Events.RegisterValidator<Buy>([](int state, const Buy&) { return state == 7; });
  Events.RegisterValidator<Buy, Reason>([](int, const Buy&, Verdict&) { return true; });
  // Sets a Reason even for a valid event. That is why handlers taking a Reason, such as "ser " and
  // "5 ", also run on success.
  Events.RegisterValidator<Buy, Reason>([](const Buy& buy, Verdict& result) {
    result = std::make_shared<Reason>();
    return buy.IsValid;
  });
  Events.RegisterHandler<Buy>(NewClerk<IEventHandler<Buy>>());
  Events.RegisterFailureHandler<Buy, Reason>(NewClerk<IResultEventHandler<Buy, Reason>>());
  Events.RegisterHandler<Buy, Reason>(NewClerk<IValidatedEventHandler<Buy, Reason>>());
  Events.RegisterSuccessHandler<Buy>(NewClerk<IStateEventHandler<int, Buy>>());
  Events.RegisterHandler<Buy, Reason>(NewClerk<IStateResultEventHandler<int, Buy, Reason>>());
  Events.RegisterHandler<Buy, Reason>(NewClerk<IStateValidatedEventHandler<int, Buy, Reason>>());
  Events.RegisterHandler<Buy>([&](const Buy&) { Log += "1 "; });
  Events.RegisterFailureResultHandler<Buy, Reason>([&](const Buy&, const Reason&) { Log += "2 "; });
  Events.RegisterResultHandler<Buy, Reason>([&](const Buy&, bool ok, const Reason&) { Log += ok ? "3+ " : "3- "; });
  Events.RegisterFailureStateHandler<Buy>([&](int state, const Buy&) { Log += "4:" + std::to_string(state) + " "; });
  Events.RegisterHandler<Buy, Reason>([&](int, const Buy&, const Reason&) { Log += "5 "; });
  Events.RegisterHandler<Buy, Reason>([&](int, const Buy&, bool, const Reason&) { Log += "6 "; });
  // No validator produces an OtherReason, so this handler is skipped on both outcomes.
  Events.RegisterResultHandler<Buy, OtherReason>([&](const Buy&, const OtherReason&) { Log += "never "; });

  Buy buy;
  // Success leaves out the failure handlers "er ", "2 " and "4:7 ". Handlers that take the bool,
  // such as "eor " and "6 ", run on either outcome.
  EXPECT_EQ(Run(buy), "v vr sv svr e eor se ser seor 1 3+ 5 6 ");
  buy.IsValid = false;
  EXPECT_EQ(Run(buy), "v vr sv svr er eor seor 2 3- 4:7 6 ");
  // IsValid is still false here, but only a validator looked at it; with none left the event
  // counts as valid.
  Events.UnregisterValidators<Buy>();
  EXPECT_EQ(Run(buy), "e se 1 ") << "without a result, those that take one are skipped";
}

TEST_F(EventProcessorTest, AKeyIsRegisteredOnceAndALaterOneRunsLast) {
  Clerk clerk(Log);
  IEventHandler<Buy>* handler = &clerk;
  EXPECT_FALSE(Events.Process(Buy()));
  Events.RegisterHandler<Buy>(Method<&Clerk::Count>(&clerk));
  // The same callback is already registered, so this call changes nothing: "count " still appears
  // on success, and once.
  Events.RegisterFailureHandler<Buy>(Method<&Clerk::Count>(&clerk));
  Events.RegisterHandler<Buy>(handler);
  // The key is the object and not the interface it is seen through, so "se " never appears.
  // Method<&Clerk::Count> on the same object is a key of its own.
  Events.RegisterHandler<Buy>(static_cast<IStateEventHandler<int, Buy>*>(&clerk));
  EXPECT_EQ(Run(Buy()), "count e ");
  EXPECT_FALSE(Events.UnregisterHandler<Order>(Engine::Callback<void(const Order&)>()));
  EXPECT_TRUE(Events.UnregisterHandler<Buy>(Method<&Clerk::Count>(&clerk)));
  // After a removal the callback counts as new and goes to the end: "count e " becomes "e count ".
  Events.RegisterHandler<Buy>(Method<&Clerk::Count>(&clerk));
  EXPECT_EQ(Run(Buy()), "e count ");
  EXPECT_TRUE(Events.UnregisterHandler<Buy>(handler));
  EXPECT_TRUE(Events.UnregisterHandler<Buy>(Method<&Clerk::Count>(&clerk)));
  EXPECT_FALSE(Events.Process(Buy()));
}

TEST_F(EventProcessorTest, DerivedEventsReachBasesAndInterfacesWhenAsked) {
  Events.RegisterStateHandler<IPriced>(Say("priced "));
  Events.RegisterStateHandler<Order>(Say("order "));
  Events.RegisterStateHandler<Buy>(Say("buy "));
  EXPECT_EQ(Run(Buy()), "buy ");
  Events.DerivedEventSupport = true;
  // The order is that of registration, not of depth in the class hierarchy.
  EXPECT_EQ(Run(Buy()), "priced order buy ");
  // A rejection by a validator of the interface also silences the handlers of Order and Buy. A
  // plain Order is not IPriced, so it still passes.
  Events.RegisterValidator<IPriced>([](const IPriced&) { return false; });
  EXPECT_EQ(Run(Buy()), "");
  EXPECT_EQ(Run(Order()), "order ");

  EventProcessor<> outer;
  EventProcessor<Order> inner;
  IEventProcessor<>& events = outer;
  inner.RegisterStateHandler<Order>(Say("inner"));
  events.RegisterHandler<Order>(&inner);
  // Called directly and not through Run, so the log still holds "order " from the line before the
  // processors.
  events.Process(Order());
  EXPECT_EQ(Log, "order inner");
}

TEST_F(EventProcessorTest, ChangesWaitForTheNextOutermostCallAndExceptionsStopTheRest) {
  // The nested Process still works with the old registrations, so "new " is missing from the first
  // result, while "later " runs although it was just unregistered.
  Events.RegisterHandler<Buy>([&](const Buy&) {
    Events.UnregisterHandlers<Buy>();
    Events.RegisterStateHandler<Order>(Say("new "));
    Events.Process(Order());
  });
  Events.RegisterStateHandler<Buy>(Say("later "));
  EXPECT_EQ(Run(Buy()), "later ");
  EXPECT_EQ(Run(Order()), "new ");

  Events.RegisterHandler<Buy>([](const Buy&) { throw std::runtime_error("no"); });
  Events.RegisterStateHandler<Buy>(Say("skipped "));
  // The exception leaves Process and the second handler is not reached. Run had emptied the log
  // before, so an empty log proves it.
  EXPECT_THROW(Run(Buy()), std::runtime_error);
  EXPECT_EQ(Log, "");

  Events.Unregister<Buy>();
  // Unlike unregistering, disposal acts at once: the next handler of the running call is skipped,
  // and the Order handler from above is gone too.
  Events.RegisterHandler<Buy>([&](const Buy&) { Events.Dispose(); });
  Events.RegisterStateHandler<Buy>(Say("skipped "));
  EXPECT_EQ(Run(Buy()), "");
  EXPECT_EQ(Run(Order()), "");
}

}  // namespace
}  // namespace Veltrane
