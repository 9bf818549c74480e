/*
 * Checks the dependency container by letting services write words into one shared string and
 * comparing the text that results. The setters, initializers, setup callbacks and Dispose methods
 * of the small classes at the top add to it, so an expected text such as "setup property init base
 * " fixes both what ran and in which order. ContainerTest empties the string before each test, and
 * Story() hands it over and empties it again, so a later check sees only what came since. Failures
 * that are logged instead of thrown are fetched with TakeProblems().
 */
#include "framework/core/container/unique_list.h"
#include "framework/core/services/standalone_container.h"
#include "framework/marketing/ads/ad_listeners.h"
#include "framework/platform/notifications/notification_manager.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::Object;
using Engine::TypeBuilder;

std::string story;  // what happened, in order

struct IFoo {
  virtual ~IFoo() = default;
};
struct IBar {
  virtual ~IBar() = default;
};

struct Foo : Object, IFoo, IDisposable {
  explicit Foo(std::string name = "foo") : Name(std::move(name)) {}
  void Dispose() override {
    // Written before the throw, so that a disposal that fails still shows its place in the order.
    story += "-" + Name + " ";
    if (Fails) throw std::runtime_error("cannot go");
  }
  std::string Name;
  bool Fails = false;
};

struct BaseShop : Object {
  static void Describe(TypeBuilder<BaseShop>& type) { type.Required(&BaseShop::_foo).Initializer(&BaseShop::InitBase); }
  void InitBase() { story += _foo ? "base " : "empty "; }
  IFoo* Foo() const { return _foo; }

 private:
  IFoo* _foo = nullptr;
};

struct Shop : BaseShop, IBar {
  static void Describe(TypeBuilder<Shop>& type) {
    // Base brings in what BaseShop needs, its _foo and its initializer. The arguments of Init are
    // described one by one: the first must be found, the second is looked up under the tag "none",
    // which no test binds, and so arrives as null.
    type.Base<BaseShop>()
        .Optional(&Shop::Missing)
        .Optional(&Shop::All, "list")
        .Required(&Shop::Property, &Shop::SetProperty)
        .Initializer(&Shop::Init, Engine::Required(), Engine::Optional{"none"});
  }
  IFoo* Property() const { return Given; }
  void SetProperty(IFoo* foo) {
    // All shows when the setter runs: it is empty as long as the list has not been filled.
    // Something must be bound under "list" for "late " to be possible at all.
    story += All.empty() ? "property " : "late ";
    Given = foo;
  }
  void Init(IFoo* foo, IBar* none) { story += foo && !none ? "init " : "wrong "; }

  IBar* Missing = nullptr;
  std::vector<IFoo*> All;
  IFoo* Given = nullptr;
};

struct Undescribed : Object {};
struct Picky : Object {
  // Setup of this class fails unless IBar is bound or a setup callback has put something into Bar
  // first.
  static void Describe(TypeBuilder<Picky>& type) { type.Required(&Picky::Bar); }
  IBar* Bar = nullptr;
};

struct ContainerTest : Testing::EngineTest {
  ContainerTest() { story.clear(); }
  std::string Story() { return std::exchange(story, ""); }
  DependencyContainer Container;
};

// Default bindings give way to normal ones, so only "one" and "two" are candidates: Resolve takes
// the first, and the list holds both but not "default".
TEST_F(ContainerTest, TheFirstOfTheHighestPriorityCounts) {
  BindDefault<Foo>(Container).ToInstance(std::make_shared<Foo>("default"));
  Bind<Foo>(Container).ToInstance(std::make_shared<Foo>("one"));
  Bind<Foo>(Container).ToInstance(std::make_shared<Foo>("two"));
  BindDefault<Foo>(Container, "").ToSingle<Foo>();
  EXPECT_EQ(Resolve<Foo>(Container)->Name, "one");
  const auto all = ResolveList<Foo>(Container);
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(all[1]->Name, "two");
  EXPECT_EQ(Resolve<Foo>(Container, "")->Name, "foo") << "no tag and the empty tag are two";
  EXPECT_EQ(Resolve<Foo>(Container, "x"), nullptr);
  EXPECT_TRUE(ResolveList<Foo>(Container, "x").empty());
}

TEST_F(ContainerTest, OneObjectIsSharedUnderItsAliasesAndListenersHearOfIt) {
  std::vector<IFoo*> heard;
  // When a foo arrives, the callback is told and Undescribed is created, both after the foo's own
  // setup. This gives "setup ", then "tracker " from the factory and "ready " from its setup.
  Listen<IFoo>(Container)
      .Then([&](IResolutionContainer&, IFoo& foo) { heard.push_back(&foo); })
      .ThenResolve<Undescribed>();
  Bind<Undescribed>(Container).ToMethod(
      [] {
        story += "tracker ";
        return std::make_shared<Undescribed>();
      },
      [](IResolutionContainer&, Undescribed&) { story += "ready "; });
  Bind<Foo>(Container).ToSingle<Foo>([](IResolutionContainer&, Foo&) { story += "setup "; });
  // The request below is for Foo while the listener asks for IFoo. Hearing of it once shows that
  // the alias is taken into account and does not announce the object twice.
  Bind<IFoo>(Container).ToLookup<Foo>();
  Bind<bool>(Container, "debug").ToInstance(true);
  EXPECT_NE(Resolve<Foo>(Container), nullptr);
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(Story(), "setup tracker ready ");
  EXPECT_TRUE(*Resolve<bool>(Container, "debug"));
  Bind<float>(Container, "scale").ToInstance(2);
  EXPECT_EQ(*Resolve<float>(Container, "scale"), 2);
  Bind<std::string>(Container, "host").ToInstance("example.com");
  Bind<std::string>(Container, "path").ToMethod([] { return "/texts"; });
  EXPECT_EQ(*Resolve<std::string>(Container, "host") + *Resolve<std::string>(Container, "path"), "example.com/texts");
  // The flag is bound under "debug" only, so without a tag the answer is null, which is not the
  // same as false.
  EXPECT_EQ(Resolve<bool>(Container), nullptr);
}

TEST_F(ContainerTest, MembersAreFilledInOrderAndBeforeAnyInitializer) {
  Bind<Foo>(Container).ToSingle<Foo>();
  Bind<IFoo>(Container).ToLookup<Foo>();
  Bind<IFoo>(Container, "list").ToInstance(std::make_shared<Foo>("a"));
  Bind<IFoo>(Container, "list").ToInstance(std::make_shared<Foo>("b"));
  Bind<Shop>(Container).ToSingle<Shop>(
      [](IResolutionContainer&, Shop& shop) { story += shop.All.empty() ? "setup " : "filled "; });
  const Shop* shop = Resolve<Shop>(Container);
  // The setup callback comes first, while All is empty, then the setter, then Shop's initializer
  // and the base's last. "base " instead of "empty " proves that _foo was filled by then.
  EXPECT_EQ(Story(), "setup property init base ");
  EXPECT_EQ(shop->All.size(), 2u);
  EXPECT_EQ(shop->Foo(), Resolve<Foo>(Container));
  EXPECT_EQ(shop->Missing, nullptr);

  Bind<Picky>(Container).ToSingle<Picky>();
  // Asked twice, because a failed setup must not leave the object behind for the second request to
  // receive.
  for (int i = 0; i < 2; ++i) {
    try {
      Resolve<Picky>(Container);
      ADD_FAILURE() << "half a service was handed out";
    } catch (const MissingDependencyException& error) {
      EXPECT_STREQ(error.what(), "Missing dependency Veltrane.IBar for Veltrane.Picky");
    }
  }
}

// A factory has nothing to give until it returns, so Foo asking for Shop and Shop for Foo is a
// loop, reported with the keys Foo, Shop, Foo. A setup works on an object that exists already, so
// a request that comes back to it can be answered.
TEST_F(ContainerTest, FactoriesMayNotNeedEachOtherSetupsMay) {
  Bind<Foo>(Container).ToMethodWithRequiredInstantResolution([](IResolutionContainer& container) {
    Resolve<Shop>(container);
    return std::make_shared<Foo>();
  });
  Bind<Shop>(Container).ToMethodWithRequiredInstantResolution([](IResolutionContainer& container) {
    Resolve<Foo>(container);
    return std::make_shared<Shop>();
  });
  try {
    Resolve<Foo>(Container);
    ADD_FAILURE();
  } catch (const DependencyLoopException& loop) {
    EXPECT_STREQ(loop.what(), "Detected dependency loop while resolving [BindingKey Veltrane.Foo ]");
    ASSERT_EQ(loop.Keys.size(), 3u);
    EXPECT_EQ(loop.Keys[1], BindingKey::Create<Shop>());
  }

  DependencyContainer other;
  // Picky's setup asks for this same Foo and gets it although its setup is still running. So "foo!
  // " is written first, and "foo " once control has come back here.
  Bind<Foo>(other).ToSingle<Foo>(
      [](IResolutionContainer& container, Foo& foo) { story += Resolve<Picky>(container, "x") ? foo.Name + " " : ""; });
  Bind<Picky>(other, "x").ToSingle<Picky>([](IResolutionContainer& container, Picky& picky) {
    story += Resolve<Foo>(container)->Name + "! ";
    // Static, because Picky keeps the address after the callback has returned. With Bar filled
    // here, the required member is not missing although nothing is bound to IBar.
    static Shop bar;
    picky.Bar = &bar;
  });
  EXPECT_NE(Resolve<Foo>(other), nullptr);
  EXPECT_EQ(Story(), "foo! foo ");
}

TEST_F(ContainerTest, AFailureLeavesAllOtherServicesWhole) {
  bool works = false;
  Bind<IFoo>(Container).ToSingle<Foo>();
  Bind<Shop>(Container).ToSingle<Shop>();
  Bind<Foo>(Container).ToMethodWithRequiredInstantResolution([&](IResolutionContainer& container) {
    Resolve<Shop>(container);
    if (!works) throw std::runtime_error("not yet");
    return std::make_shared<Foo>("late");
  });
  // What a factory resolves is set up after that factory has ended, even when it ended by
  // throwing. Shop is therefore complete although no Foo was made.
  EXPECT_THROW(Resolve<Foo>(Container), std::runtime_error);
  EXPECT_EQ(Story(), "property init base ") << "what was made on the way is set up";
  works = true;
  EXPECT_EQ(Resolve<Foo>(Container)->Name, "late") << "the next request tries again";

  DependencyContainer other;
  for (const char* tag : {"one", "two"}) Bind<Picky>(other, tag).ToSingle<Picky>();
  Bind<IFoo>(other).ToSingle<Foo>();
  Bind<Undescribed>(other).ToMethodWithRequiredInstantResolution([](IResolutionContainer& container) {
    for (const char* tag : {"one", "two"}) Resolve<Picky>(container, tag);  // produced, but its setup will fail
    Resolve<Shop>(container);
    return std::make_shared<Undescribed>();
  });
  Bind<Shop>(other).ToSingle<Shop>();
  // Both Pickys fail, but a request can throw only one exception: one failure reaches the caller,
  // the other goes to the log.
  EXPECT_THROW(Resolve<Undescribed>(other), std::exception);
  EXPECT_EQ(TakeProblems().size(), 1u) << "the second failure is logged";
  EXPECT_EQ(Story(), "property init base ") << "the others are finished all the same";
  EXPECT_NE(Resolve<Shop>(other), nullptr);
}

TEST_F(ContainerTest, AListenersFailureSpoilsNoServiceAndReachesTheRequestOnce) {
  for (const char* problem : {"deaf", "asleep"})
    Listen<IFoo>(Container).Then([=](IResolutionContainer&, IFoo&) { throw std::runtime_error(problem); });
  Listen<IFoo>(Container).Then([](IResolutionContainer&, IFoo&) { story += "heard "; });
  Bind<IFoo>(Container).ToSingle<Foo>();
  Bind<Shop>(Container).ToSingle<Shop>();  // its setup resolves the one that is listened to
  // All three listeners are called although two throw. "deaf" is held back and thrown at the end,
  // "asleep" is logged. Both services are complete by then, so the requests below succeed without
  // meeting the error again.
  EXPECT_THROW(Resolve<Shop>(Container), std::runtime_error);
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"runtime_error: asleep"});
  EXPECT_EQ(Story(), "heard property init base ");
  EXPECT_NE(Resolve<Shop>(Container), nullptr);
  EXPECT_NE(Resolve<IFoo>(Container), nullptr);
}

TEST_F(ContainerTest, AListenerThatCannotBeCreatedIsLoggedAndKeepsNoOtherFromIt) {
  Listen<IFoo>(Container).Then([](IResolutionContainer&, IFoo&) { story += "created "; });
  for (const char* problem : {"not here", "nor here"})
    Bind<IFoo>(Container).ToMethod([=]() -> std::shared_ptr<IFoo> { throw std::runtime_error(problem); });
  Bind<IFoo>(Container).ToSingle<Foo>();
  // Bound as Foo with no alias from IFoo, so the IFoo listener is not told of it and "created "
  // appears only once.
  Bind<Foo>(Container).ToMethod([] {
    story += "another kind ";
    return std::make_shared<Foo>();
  });
  CreateAtStart<IFoo>(Container);
  CreateAtStart<Foo>(Container);
  // Nobody waits for a result here, so failures are logged rather than thrown, and the services
  // that can be made still are.
  InitializableManager().Initialize(Container);
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"runtime_error: nor here", "runtime_error: not here"}));
  EXPECT_EQ(Story(), "created another kind ");
}

TEST_F(ContainerTest, HalfAServiceIsNotHandedOutUnderAnAliasEither) {
  Bind<Picky>(Container).ToSingle<Picky>();
  Bind<Object>(Container).ToLookup<Picky>();
  for (int i = 0; i < 2; ++i) EXPECT_THROW(Resolve<Object>(Container), MissingDependencyException);
}

TEST_F(ContainerTest, ServicesAreWholeAfterAFactoryThatClearedTheContainer) {
  Bind<IFoo>(Container).ToMethod([this]() -> std::shared_ptr<IFoo> {
    // Empties the container in the middle of a request. The bookkeeping of that request must still
    // come out even, or the next Resolve could return a Foo whose setup never ran.
    Container.Clear();
    return nullptr;
  });
  Resolve<IFoo>(Container);
  Bind<Foo>(Container).ToSingle<Foo>([](IResolutionContainer&, Foo&) { story += "setup "; });
  Resolve<Foo>(Container);
  EXPECT_EQ(Story(), "setup ");
}

struct Wrapper : Object, IFoo {
  explicit Wrapper(IFoo* inner) : Inner(inner) {}
  static void Describe(TypeBuilder<Wrapper>& type) { type.Optional(&Wrapper::Shop); }
  IFoo* Inner;
  // The type is qualified because the member has the same name.
  Veltrane::Shop* Shop = nullptr;
};

// The higher priority is applied first and ends up innermost: 2 wraps the Foo, then 1 wraps that
// wrapper and is tagged "outer".
TEST_F(ContainerTest, DecoratorsWrapFromHighToLowPriority) {
  const auto wrap = [](IFoo* foo) { return std::make_shared<Wrapper>(foo); };
  Decorate<IFoo>(Container, 1).WithMethod<Wrapper>(wrap, {}, "outer");
  Decorate<IFoo>(Container, 2).WithMethod<Wrapper>(wrap);
  Bind<IFoo>(Container).ToSingle<Foo>();
  const auto* inner = Resolve<Wrapper>(Container);  // nothing is bound to it: the wrapper itself
  const auto* outer = dynamic_cast<Wrapper*>(Resolve<IFoo>(Container));
  ASSERT_TRUE(inner && outer);
  EXPECT_EQ(outer->Inner, static_cast<const IFoo*>(inner));
  EXPECT_EQ(Resolve<Wrapper>(Container, "outer"), outer);
  EXPECT_TRUE(dynamic_cast<Foo*>(inner->Inner));
}

TEST_F(ContainerTest, WhatTheFallbackMakesLivesAsLongAsTheServices) {
  // Called for a key that has no binding. The container owns the result, so the Ref below turns
  // false once Clear has destroyed the object.
  DependencyContainer container([](const BindingKey&) { return std::make_shared<Foo>("spare"); });
  Engine::Ref<Foo> made = Resolve<Foo>(container);
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Name, "spare");
  container.Clear();
  EXPECT_FALSE(made);
}

TEST_F(ContainerTest, PairsAreAnnouncedWhenTheSecondOneArrives) {
  Listen<Foo, Picky>(Container).Then([](IResolutionContainer&, Foo& foo, Picky&) { story += foo.Name + " "; });
  for (const char* name : {"a", "b"}) Bind<Foo>(Container, name).ToInstance(std::make_shared<Foo>(name));
  Bind<Foo>(Container).ToLookup<Foo>("a");
  Bind<Foo>(Container).ToLookup<Foo>("b");
  Bind<IBar>(Container).ToSingle<Shop>([](IResolutionContainer&, Shop& shop) { shop.SetProperty(nullptr); });
  Bind<IFoo>(Container).ToSingle<Foo>();
  Bind<Picky>(Container).ToSingle<Picky>();
  // A pair is announced when both halves exist: "a" alone says nothing until Picky arrives.
  // ResolveList then adds "b" to the Picky that is there, and the pair with "a" is not repeated.
  Resolve<Foo>(Container);
  Resolve<Picky>(Container);
  // Only the end is compared, since the Shop made for Picky's Bar writes its own words before.
  EXPECT_TRUE(story.ends_with("a ")) << story;
  story.clear();
  ResolveList<Foo>(Container);
  EXPECT_EQ(Story(), "b ");
}

TEST_F(ContainerTest, ListenersKnowOnlyServicesThatAreThere) {
  Listen<Foo, bool>(Container).Then([](IResolutionContainer&, Foo& foo, bool&) { story += foo.Name + " "; });
  Bind<Foo>(Container).ToMethod([] { return std::shared_ptr<Foo>(); });
  Resolve<Foo>(Container);
  // Bound instances are announced when the container is initialized, hence the Initialize after
  // each one.
  const auto bind = [&](auto instance) {
    Bind<typename ResultOf<decltype(instance)>::Type>(Container).ToInstance(instance);
    Container.Initialize();
  };
  bind(true);
  EXPECT_EQ(Story(), "") << "the method gave none";
  bind(std::make_shared<Foo>("a"));
  EXPECT_EQ(Story(), "a ");
  // Clear drops the services but keeps the listener. The new bool must not be paired with the old
  // foo, while "b" is heard again.
  Container.Clear();
  bind(true);
  EXPECT_EQ(Story(), "") << "a has gone";
  bind(std::make_shared<Foo>("b"));
  EXPECT_EQ(Story(), "b ");
}

TEST_F(ContainerTest, ServicesAreDisposedByPriorityAndStillReachEachOther) {
  const auto add = [&](const char* name, int priority, bool fails) {
    auto foo = std::make_shared<Foo>(name);
    foo->Fails = fails;
    Bind<Foo>(Container, name).ToInstance(foo);
    BindDisposable(Container, priority).ToLookup<Foo>(name);
  };
  add("last", -2, false);
  add("first", 0, true);
  add("middle", -1, false);
  // Priority 5 would put it in front, but an object that nobody asked for is not created just to
  // be disposed.
  Bind<Foo>(Container, "never made").ToSingle<Foo>();
  BindDisposable(Container, 5).ToLookup<Foo>("never made");
  Container.Initialize();
  Container.Clear();
  // Disposal runs from high to low priority, 0, -1, -2, whatever the order of binding, and the
  // failure of "first" does not stop the other two.
  EXPECT_EQ(Story(), "-first -middle -last ");
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"runtime_error: cannot go"});
  EXPECT_EQ(Resolve<Foo>(Container, "last"), nullptr);
}

struct Recorder : Object, IDependencyBindingListener {
  // Cuts off the nine characters of "Veltrane.", so "Veltrane.IFoo" becomes "IFoo ". Names from
  // elsewhere would be cut in the wrong place.
  static std::string Short(const BindingKey& key) { return key.Type->Name().substr(9) + " "; }
  void OnBind(const BindingKey& key, const Engine::TypeKey& bound) override {
    story += "bind " + Short(key) + bound.Name().substr(9) + ";";
  }
  void OnAlias(const BindingKey& from, const BindingKey& to) override {
    story += "alias " + Short(from) + Short(to) + ";";
  }
  void OnResolve(const BindingKey& key) override { story += "resolve " + Short(key) + ";"; }
  void BeforeCreation(const BindingKey& key) override { story += "create " + Short(key) + ";"; }
  void AfterCreation(const BindingKey& key, Object*) override { story += "created " + Short(key) + ";"; }
  void BeforeSetup(const BindingKey& key) override { story += "setup " + Short(key) + ";"; }
  void AfterSetup(const BindingKey& key) override { story += "done " + Short(key) + ";"; }
};

TEST_F(ContainerTest, ToolsHearEveryStep) {
  Recorder recorder;
  Container.AddBindListener(&recorder);
  // Adding the same listener again has no effect; otherwise each step would be written twice.
  Container.AddBindListener(&recorder);
  auto& binding = Bind<IFoo>(Container);
  binding.ToSingle<Foo>();
  Resolve<IFoo>(Container);
  // ToSingle goes through a key for the class itself, so creating Foo is nested inside creating
  // IFoo, and the one object is set up once, under Foo.
  EXPECT_EQ(Story(),
            "bind IFoo Foo;create IFoo ;create Foo ;resolve Foo ;created Foo ;created IFoo ;setup Foo ;done Foo ;");
  Bind<IFoo>(Container, "ready").ToInstance(std::make_shared<Foo>());
  EXPECT_EQ(Story(), "bind IFoo Foo;");
  EXPECT_EQ(binding.ToString(), "[Binding [BindingKey Veltrane.IFoo ] -> Single -> [BindingKey Veltrane.Foo ]]");
}

struct Starter : Object, IInitializable, IInstaller {
  // Binds itself by plain pointer, so the installer has to live as long as the container may call
  // it.
  void InstallBindings(IBindingContainer& container) override { Bind<IInitializable>(container).ToInstance(this); }
  void Initialize(IResolutionContainer&) override { story += "start "; }
};

struct Failing : Object, IInstaller {
  void InstallBindings(IBindingContainer& container) override {
    Listen<Foo>(container).Then([this](IResolutionContainer&, Foo&) { story += Name; });
    Bind<Foo>(container).ToMethod([this] { return std::make_shared<Foo>(Name); });
    throw std::runtime_error("no");
  }
  // Long enough that a std::string normally keeps it on the heap, so reading it from a destroyed
  // installer would hardly give the right text by luck.
  std::string Name = "a name too long to lie in the text itself";
};

TEST_F(ContainerTest, WhatAnInstallerHasBoundMayCallIt) {
  // Install passes the exception on but leaves the bindings made before it. They hold the
  // installer's this, and since the test keeps no pointer to it, the container has to.
  EXPECT_THROW(Container.Install(std::make_shared<Failing>()), std::runtime_error);
  EXPECT_FALSE(HasInstalled<Failing>(Container));
  const std::string name = Resolve<Foo>(Container)->Name;
  EXPECT_EQ(name, Story());
  Container.Clear();
  // This Foo is called "foo", yet the story receives the installer's Name: its listener has
  // outlived Clear, and so has the installer.
  Bind<Foo>(Container).ToSingle<Foo>();
  Resolve<Foo>(Container);
  EXPECT_EQ(Story(), name) << "its listener has stayed";
}

TEST_F(ContainerTest, AServiceWhoseMembersWouldStayEmptyIsRefused) {
  struct Branch : BaseShop {};  // says nothing of what its base needs
  // The Describe that Branch inherits speaks for BaseShop, not for Branch. The class is known when
  // it is bound, so the refusal comes at once.
  EXPECT_THROW(Bind<Branch>(Container).ToSingle<Branch>(), std::logic_error);
  struct Hidden : Object, IFoo {};  // may need anything
  // The declared result is only IFoo, so the real class shows when the factory has run, and the
  // refusal waits for Resolve.
  Bind<IFoo>(Container).ToMethod([]() -> std::shared_ptr<IFoo> { return std::make_shared<Hidden>(); });
  EXPECT_THROW(Resolve<IFoo>(Container), std::logic_error);
}

// A class can implement these interfaces without being an Object, and the compiler accepts its
// pointer, so the refusal has to come at run time.
TEST_F(ContainerTest, OnlyObjectsCanBeServicesOrListeners) {
  struct Plain : IFoo {};
  const auto plain = std::make_shared<Plain>();
  EXPECT_THROW(Bind<IFoo>(Container).ToInstance(plain), std::invalid_argument);
  EXPECT_THROW(UniqueList<IFoo>().Add(plain.get()), std::invalid_argument);

  struct AdListener : IAdListener {
  } adListener;
  EXPECT_THROW(EventEmitter().AddListener(&adListener), std::invalid_argument);
  struct Reminders : INotificationProvider {
    std::vector<Notification> Notifications() override { return {}; }
  } reminders;
  EXPECT_THROW(NotificationManager().AddProvider(&reminders), std::invalid_argument);
}

TEST_F(ContainerTest, AStandaloneContainerInitializesOnce) {
  auto starter = std::make_shared<Starter>();
  StandaloneContainer container;
  IFoo* foo = nullptr;
  container.Install(starter)
      .Install(std::make_shared<Starter>())
      .AddInstance<Foo>(std::make_shared<Foo>())
      .AddLookup<IFoo, Foo>();
  // The first Resolve initializes the container and the second does not do it again. After that an
  // installer comes too late, so Install throws instead of skipping it.
  container.Resolve(foo).Resolve(foo);
  EXPECT_NE(foo, nullptr);
  EXPECT_EQ(Story(), "start ") << "the second installer of the class was skipped";
  EXPECT_THROW(container.Install(starter), std::logic_error);
}

}  // namespace
}  // namespace Veltrane
