/*
 * Follows services from the installers listed in a scene or in the global list to the components
 * that need them. Installers bind into a container, the container resolves objects, and components
 * receive theirs before they wake. What happens is appended to one shared text, story, by
 * initializers, awakenings and destructions, so comparing it checks both the order and the number
 * of events. Reported problems are collected separately and taken by the tests. The services are
 * static, so they have to be reset between tests.
 */
#include "framework/core/services/services.h"

#include "engine/scene/scene.h"
#include "framework/core/services/engine_bindings.h"
#include "framework/types.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::TypeBuilder;

// Entries end in a space, so a whole run can be compared as one text.
std::string story;

struct Greeter : Engine::Object {
  std::string From;
};

struct GreeterInstaller : Installer, IInitializable {
  static void Describe(TypeBuilder<GreeterInstaller>& type) {
    type.Base<Installer>().Field("from", &GreeterInstaller::From);
  }
  void InstallBindings(IBindingContainer& container) override {
    // Binding the installer itself as an initializable is what gets Initialize called once the
    // services are set up.
    Bind<IInitializable>(container).ToInstance(this);
    // Captures a copy of the text, so the greeter can be made later without touching the
    // installer.
    Bind<Greeter>(container).ToMethod([from = From] {
      auto greeter = std::make_shared<Greeter>();
      greeter->From = from;
      return greeter;
    });
  }
  void Initialize(IResolutionContainer&) override { story += From + " "; }
  std::string From;
};

// Fails while installing, to show that the installers beside it still take effect.
struct BrokenInstaller : Installer {
  static void Describe(TypeBuilder<BrokenInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer&) override { throw std::runtime_error("no"); }
};

struct Runner : Engine::Component {
  static void Describe(TypeBuilder<Runner>& type) { type.Base<Component>().Required(&Runner::Greets); }
  // Reads the service while being destroyed, so the greeter has to outlive the component.
  void OnDestroy() override { story += Greets->From + " "; }
  Greeter* Greets = nullptr;
};

/// Tells when it wakes, and how many guests have been given their service by then.
struct Guest : Engine::Component {
  static void Describe(TypeBuilder<Guest>& type) { type.Base<Component>().Required(&Guest::Greets); }
  void OnAwake() override {
    int ready = 0;
    // The argument true takes in inactive objects too, so guests that do not wake are counted as
    // well.
    for (const Guest* guest : Engine::Scenes::Get().FindComponents<Guest>(true)) ready += guest->Greets ? 1 : 0;
    story += Host().Name + Engine::ToText(ready) + " ";
  }
  Engine::Ref<Greeter> Greets;
};
// Inherits the Describe of Guest and has none of its own, which is reported when it is added.
struct Stranger : Guest {};
// Needs a Runner, which none of the installers here binds.
struct Walker : Engine::Component {
  static void Describe(TypeBuilder<Walker>& type) { type.Base<Component>().Required(&Walker::Leads); }
  Runner* Leads = nullptr;
};
struct Speaker : Engine::Component {
  static void Describe(TypeBuilder<Speaker>& type) {
    type.Base<Component>().Initializer(&Speaker::Begin, Engine::Required());
  }
  void Begin(Greeter*) {}
};
struct Neighbour : Engine::Component {
  static void Describe(TypeBuilder<Neighbour>& type) { type.Base<Component>().Optional(&Neighbour::Greets); }
  // The service is optional, so this one wakes either way and tells which case it met.
  void OnAwake() override { story += Greets ? "greeted " : "alone "; }
  Greeter* Greets = nullptr;
};

// Writes the assets that the tests load. The installer types are asked for first because the
// assets refer to them by class name. The global list starts with a missing entry, so each setup
// that reads it also shows that the entry after it is still reached.
struct ServicesTest : Testing::EngineTest {
  ServicesTest() {
    story.clear();
    RegisterTypes();
    Engine::Type::Of<GreeterInstaller>();
    Engine::Type::Of<BrokenInstaller>();
    Content("scenes/first.json",
            R"({ "/Setup": { "DependencyConfigurer": { "installers": ["installers/scene", "installers/broken"] } } })");
    Content("scenes/second.json",
            R"({ "/Setup": { "DependencyConfigurer": { "installers": ["installers/scene"] } } })");
    Content("installers/scene.json", R"({ "class": "GreeterInstaller", "from": "scene" })");
    Content("installers/global.json", R"({ "class": "GreeterInstaller", "from": "global", "isGlobal": true })");
    Content("installers/broken.json", R"({ "class": "BrokenInstaller" })");
    Content("installers/GlobalDependencyConfigurer.json",
            R"({ "installers": ["installers/missing", "installers/global"] })");
  }
  // Runs before the destructor of EngineTest, so the services go while the base of the test still
  // stands.
  ~ServicesTest() override { Services::ResetStatics(); }
};

TEST_F(ServicesTest, ASceneBringsItsInstallersAndTheyComeBeforeTheGlobalOnes) {
  EXPECT_THROW(Services::Get(), ServicesNotAvailableException);
  Engine::Scenes::Get().Load("first");
  EXPECT_EQ(story, "scene ");
  // The global installer binds a Greeter as well, but the scene's came first and wins.
  EXPECT_EQ(Services::Get().Resolve<Greeter>()->From, "scene");
  const auto problems = TakeProblems();
  // An assertion that stops the test, because the lines below index into the list.
  ASSERT_EQ(problems.size(), 3u);
  EXPECT_EQ(problems[0], "There was an error while installing broken (BrokenInstaller)");
  EXPECT_TRUE(problems[2].ends_with(
      R"(GlobalDependencyConfigurer.json, line 1: installers: there is no Installer "installers/missing")"))
      << problems[2];
  // The configurer's object is gone after a frame, while the object that holds the services stays.
  Frames(1);
  EXPECT_EQ(Engine::Scenes::Get().FindObject("Setup"), nullptr);
  EXPECT_NE(Engine::Scenes::Get().FindObject("Services"), nullptr);

  Engine::Scenes::Get().Load("second");
  EXPECT_EQ(story, "scene ") << "installed and initialized once";
  ServiceLazyResolve<Greeter> greeter;
  ServiceLazyResolveList<Greeter> all;
  EXPECT_EQ(greeter->From, "scene");
  // The second binding of the same type is not added beside the first.
  EXPECT_EQ(all.Resolve().size(), 1u);
  Services::ResetStatics();
  // The greeter was resolved before, yet the lazy holder does not hand out the old one once the
  // services are gone.
  EXPECT_THROW(greeter.Resolve(), ServicesNotAvailableException);
  EXPECT_THROW(all.Resolve(), ServicesNotAvailableException);
  Engine::Scenes::Get().Load("second");
  EXPECT_EQ(story, "scene scene ");
  // Empties what the new setup reported, without checking it.
  TakeProblems();
}

TEST_F(ServicesTest, WithoutAGlobalListTheStartGoesOn) {
  // The constructor of the fixture wrote this file; taking it away leaves the scene's own
  // installers to work alone.
  std::filesystem::remove(Folder / "content/installers/GlobalDependencyConfigurer.json");
  Content("installers/other.json", "{}");
  Engine::Scenes::Get().Load("second");
  EXPECT_EQ(story, "scene ");
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"GlobalDependencyConfigurer asset not found"});
}

TEST_F(ServicesTest, ComponentsAndObjectsAreMadeWhenFirstAskedFor) {
  // No installers of a scene are given, so the greeter comes from the global list.
  Services::SetupInstance({});
  TakeProblems();
  DependencyContainer& container = Services::Get().Container();
  Bind<Greeter>(container, "x").ToSingle<Greeter>();
  // The global installer has already bound a Greeter without a key, and the runners below get that
  // one. The greeter under "x" has an empty From and would add a bare space to the story.
  Bind<Greeter>(container).ToLookup<Greeter>("x");
  // Without further detail the component lands on the Services object; the two after it get an
  // object of their own and one found by tag.
  BindEnjinComponent<Runner>(container);
  BindEnjinComponent<Runner>(container, "own").ToRootSceneObject();
  BindEnjinSceneObject(container, "place").WithName("Place").WithParent("place");
  BindEnjinComponent<Runner>(container, "placed").ToSceneObject(Tag("place"));
  const Runner* runner = Resolve<Runner>(container);
  EXPECT_EQ(runner->Host().Name, "Services");
  EXPECT_NE(runner->Greets, nullptr);
  EXPECT_EQ(Resolve<Runner>(container, "own")->Host().Name, "Veltrane.Runner (own)");
  EXPECT_EQ(Resolve<Runner>(container, "placed")->Host().Name, "Place");
  Engine::Scenes::Get().Load("second");  // all of them survive it
  EXPECT_EQ(Engine::Scenes::Get().FindComponents<Runner>().size(), 3u);
  // Added by hand and not through the container, yet it is given its greeter as well.
  Engine::SceneObject::New("Visitor").AddComponent<Runner>();
  Services::ResetStatics();
  Frames(1);
  // The first word comes from Initialize, the other four from the three bound runners and the
  // visitor as they are destroyed.
  EXPECT_EQ(story, "global global global global global ") << "components use services to their last moment";
  EXPECT_TRUE(Engine::Scenes::Get().FindComponents<Runner>().empty());
}

TEST_F(ServicesTest, WhatEntersASceneHasItsServicesBeforeAnyOfItWakes) {
  Engine::Type::Of<Guest>();
  // Setup stands last, yet its services must be ready before A, the first object, wakes.
  Content("scenes/party.json",
          R"({ "/A": { "Guest": {}, "/B": { "active": false, "Guest": {} } }, "/C": { "Guest": {} },
    "/Setup": { "DependencyConfigurer": { "installers": ["installers/scene"] } } })");
  Engine::Scenes::Get().Load("party");
  TakeProblems();
  // All three guests are served when A wakes, B included. B is inactive and so writes nothing.
  EXPECT_EQ(std::exchange(story, ""), "scene A3 C3 ");

  const auto original = Engine::SceneObject::NewTemplate("D");
  // A template is no part of the scene and gets no services; its copies do.
  EXPECT_FALSE(original->AddComponent<Guest>().Greets);
  Engine::Transform& off = Engine::Scenes::Get().FindObject("A")->Transform();
  off.Host().SetActive(false);
  // The parent is inactive, so this copy does not wake, but it has its service all the same.
  EXPECT_TRUE(Engine::Instantiate(*original, &off).GetComponent<Guest>()->Greets);
  Engine::Instantiate(*original);
  // Five are ready: A, B, C, the copy under A and this one.
  EXPECT_EQ(story, "D(Clone)5 ");
}

TEST_F(ServicesTest, AComponentWithoutItsServicesIsNamedAndNeverWakes) {
  Engine::SceneObject& object = Engine::SceneObject::New("Door");
  object.AddComponent<Guest>();
  object.AddComponent<Neighbour>();
  EXPECT_EQ(TakeProblems(),
            std::vector<std::string>{"logic_error: Veltrane.Guest needs Veltrane.Greeter, but there are no services "
                                     "[Guest at Untitled/Door]"});
  // Services that arrive now do not wake the Guest refused above.
  Services::SetupInstance({});
  TakeProblems();
  object.AddComponent<Neighbour>();
  object.AddComponent<Stranger>();
  object.AddComponent<Walker>();
  object.AddComponent<Speaker>();
  // Switching the object off and on must neither wake the refused components nor report them a
  // second time.
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(TakeProblems(),
            (std::vector<std::string>{
                "logic_error: Veltrane.Stranger has no Describe of its own, or is not listed in its folder's types.cpp "
                "[Stranger at Untitled/Door]",
                "MissingDependencyException: Missing dependency Veltrane.Runner for Veltrane.Walker "
                "[Walker at Untitled/Door]",
                "logic_error: A component has OnAwake in place of an Initializer [Speaker at Untitled/Door]"}));
  // The first neighbour, the global installer and the second neighbour; the guest and the stranger
  // have left no word.
  EXPECT_EQ(story, "alone global greeted ");
}

}  // namespace
}  // namespace Veltrane
