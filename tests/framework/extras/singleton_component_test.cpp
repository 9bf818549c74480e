/*
 * Checks a component of which one instance serves as the singleton. Instance finds the one in the
 * scene or creates its own object, and the chosen one survives scene changes while later ones are
 * ignored. Once it has been destroyed, Instance returns null until a new component is added. The
 * hooks write to a static log that shows their order.
 */
#include "framework/extras/scene/singleton_component.h"

#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

struct Weather : SingletonComponent<Weather> {
  static void Describe(Engine::TypeBuilder<Weather>& type) { type.Base<SingletonComponent>(); }
  void SingletonAwakened() override { Log += "awake;"; }
  void SingletonStarted() override { Log += "started;"; }
  void SingletonDestroyed() override { Log += "destroyed;"; }
  static inline std::string Log;
};

/// Asks for the instance while its scene still wakes.
struct Herald : Engine::Component {
  static void Describe(Engine::TypeBuilder<Herald>& type) { type.Base<Component>(); }
  void OnAwake() override { EXPECT_TRUE(Weather::Instance()->Host().IsActive()); }
};

struct SingletonTest : Testing::EngineTest {
  // The log and the singleton's state are static and would leak into the next test, hence the
  // clearing here and the reset in the destructor.
  SingletonTest() { Weather::Log.clear(); }
  ~SingletonTest() override { Weather::ResetBaseStatics(); }
};

TEST_F(SingletonTest, OneLivesAndOutlivesItsScene) {
  Weather* weather = Weather::Instance();
  EXPECT_EQ(weather->Host().Name, "__Weather (Singleton)");
  Frames();
  Content("scenes/next.json", "{}");
  Engine::Scenes::Get().Load("next");
  EXPECT_EQ(Weather::Instance(), weather);

  Engine::SceneObject& other = Engine::SceneObject::New("Other");
  other.AddComponent<Weather>();
  Frames();
  EXPECT_EQ(other.GetComponent<Weather>(), nullptr);
  EXPECT_EQ(Weather::Instance(), weather);
  EXPECT_EQ(Weather::Log, "awake;started;");
  EXPECT_TRUE(TakeProblems().empty());

  Engine::DestroyNow(&weather->Host());
  EXPECT_EQ(Weather::Instance(), nullptr);
  EXPECT_TRUE(Weather::IsInstanceDestroyed() && !Weather::IsAwakened() && !Weather::IsStarted());

  Weather& next = Engine::SceneObject::New("Next").AddComponent<Weather>();
  EXPECT_EQ(Weather::Instance(), &next);
  // No frame has passed since it was added, so the new one is awake but not yet started.
  EXPECT_EQ(Weather::Log, "awake;started;destroyed;awake;");
}

TEST_F(SingletonTest, TheOneOfTheSceneWakesWhenAskedForAndOutlivesTheScene) {
  Engine::Type::Of<Weather>();
  Engine::Type::Of<Herald>();
  // Herald stands first, so it asks before the Weather of Sky has had its turn to wake; the one
  // below the inactive object must not be picked.
  Content("scenes/day.json", R"({ "/First": { "Herald": {} }, "/Sky": { "Weather": {} },
                                  "/Off": { "active": false, "/Below": { "Weather": {} } } })");
  Content("scenes/next.json", "{}");
  Engine::Scenes::Get().Load("day");
  const Engine::Ref weather = Weather::Instance();
  EXPECT_EQ(weather->Host().Name, "Sky");
  Frames();
  Engine::Scenes::Get().Load("next");
  EXPECT_TRUE(weather);
  EXPECT_EQ(Weather::Log, "awake;started;");
}

TEST_F(SingletonTest, ASecondOneIsToldOfWhenAsked) {
  Weather& first = Engine::SceneObject::New("First").AddComponent<Weather>();
  EXPECT_EQ(Weather::Instance(), &first);
  const auto loud = Engine::SceneObject::NewTemplate("Loud");
  // The duplicate is reported only because of this flag; the first test adds one without it and
  // finds no problems.
  loud->AddComponent<Weather>().PrintTrace = true;
  Engine::Instantiate(*loud);
  EXPECT_EQ(TakeProblems(),
            std::vector<std::string>{"<b>[0][WEATHER] Found a duplicated instance of a Singleton with type Weather "
                                     "in the SceneNode Loud(Clone) that will be ignored </b>"});
}

}  // namespace
}  // namespace Veltrane
