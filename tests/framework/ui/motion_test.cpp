/*
 * Checks the easing formulas, the mover that carries an object along a path, and the position
 * providers. The easing tests compare plain function results, while the mover tests set up
 * objects, call Init and then StartMovement, and let simulated time pass before they look at
 * positions.
 */
#include "engine/scene/scene.h"
#include "engine/ui/canvas/camera.h"
#include "framework/extras/scene/object_mover.h"
#include "framework/extras/ui/easing.h"
#include "framework/ui/motion/position_provider.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::SceneObject;
using Engine::Vec3;

struct MotionTest : Testing::EngineTest {};

TEST_F(MotionTest, EasesHaveTheirNumbersAndMeetTheirEndsExactly) {
  EXPECT_EQ(Easing::ToFunction(static_cast<EaseType>(26)), Easing::BackEaseOut);
  EXPECT_EQ(Easing::ToFunction(static_cast<EaseType>(32)), nullptr);
  // The usual exponential formula would give 3 + 7 / 1024 at time 0, so the ends need exact
  // answers of their own.
  EXPECT_EQ(Easing::ExpoEaseIn(0, 3, 7, 2), 3);
  EXPECT_EQ(Easing::ElasticEaseIn(2, 3, 7, 2), 10);
  // The arguments are time, start, change and duration. Halfway through, this ease is already past
  // its target of 10.
  EXPECT_FLOAT_EQ(Easing::BackEaseOut(1, 0, 10, 2), 10.876975f);
  EXPECT_FLOAT_EQ(Easing::BounceEaseInOut(1.5f, 0, 10, 2), 8.828125f);
}

TEST_F(MotionTest, ACurveOfOnesOwnIsMadeOfStraightPieces) {
  std::vector<EasePoint> points{{0, 0}, {0.5f, 1}, {1, 0}};
  EXPECT_FLOAT_EQ(Easing::Custom(0.5f, 2, points), 0.5f);
  EXPECT_FLOAT_EQ(Easing::Custom(1, 2, points), 1);
  // Time beyond the duration stops at the last point; the line is not drawn on to -2.
  EXPECT_FLOAT_EQ(Easing::Custom(4, 2, points), 0);
  EXPECT_FLOAT_EQ(Easing::Custom(0, 1, {{0.5f, 1}, {1, 2}}), 0) << "before the first point its line goes on";
  // Where two points share a place, the later one counts.
  EXPECT_FLOAT_EQ(Easing::Custom(0.5f, 1, {{0, 1}, {0.5f, 2}, {0.5f, 5}}), 5);
  points = {{0, 0}, {0.25f, 0.5f}, {1, 1}};
  Easing::InvertCustom(points);
  EXPECT_EQ(points[1].X, 0.75f);
  EXPECT_EQ(points[2].Y, 1);
  Easing::Custom(1, 1, {});
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"TimeValues is Empty :("});
}

TEST_F(MotionTest, AMoverArrivesTellsAndGoes) {
  SceneObject& target = SceneObject::New("Target");
  target.Transform().SetPosition({6, 8});
  SceneObject& coin = SceneObject::New("Coin");
  const Engine::Ref<SceneObject> alive = &coin;
  auto& mover = coin.AddComponent<ObjectMover>();
  int finished = 0;
  mover.Finished += [&] { ++finished; };
  // The way is 10 long at speed 10, so it takes one second and is at (3, 4) halfway. The coin is
  // gone a frame after the finish, so from then on only the counter and the Ref may be used.
  mover.Init(Vec3(), &target.Transform(), 10);
  mover.StartMovement();
  Pass(0.5);
  EXPECT_NEAR(Distance(coin.Transform().Position(), Vec3(3, 4)), 0, 1e-3);
  EXPECT_EQ(finished, 0);
  Pass(0.5);
  EXPECT_EQ(finished, 1);
  Frames(1);
  EXPECT_FALSE(alive);
}

TEST_F(MotionTest, AMoverBendsItsWayAndBeginsAnew) {
  auto& mover = SceneObject::New("Coin").AddComponent<ObjectMover>();
  mover.IntermediatePoints = {{.PathPosition = 0.5f, .Offset = {0, 2, 0}, .RandomSign = true, .DispersionRate = 0.5f}};
  mover.Repeat = RepeatType::Restart;
  mover.Init(Vec3(1, 0), Vec3(11, 0), 10);
  mover.StartMovement();
  std::set<bool> sides;
  // A trip takes one second, so two halves per round catch each new trip at its middle. The side
  // is random: with even odds, twelve rounds on one side happen once in 2048 runs.
  for (int round = 0; round < 12; ++round) {
    Pass(0.5);
    const Vec3 place = mover.Transform().Position();
    EXPECT_NEAR(place.X, 6, 0.5);
    EXPECT_GT(std::abs(place.Y), 0.9);
    EXPECT_LT(std::abs(place.Y), 2.1);
    sides.insert(place.Y > 0);
    EXPECT_EQ(mover.Transform().Angles().Flat(), Engine::Vec2()) << "still seen from its front";
    Pass(0.5);
  }
  EXPECT_EQ(sides.size(), 2u);

  for (const Vec3 end : {Vec3(3, 7), Vec3(-4, 9), Vec3(-8, -3), Vec3(5, -2), Vec3(7, 1)}) {
    mover.Init(Vec3(1, 0), end, 10);
    mover.StartMovement();
    Pass(0.1);
    EXPECT_EQ(mover.Transform().Angles().Flat(), Engine::Vec2()) << "from its front on the way to " << end.X;
  }
}

TEST_F(MotionTest, AMoverEndsWhereAnotherCameraShowsItsTarget) {
  const auto camera = [](int layer, float x) {
    auto& made = SceneObject::New("Camera").AddComponent<Engine::Camera>();
    made.CullingMask = 1u << layer;
    made.Transform().SetPosition({x, 0, -10});
  };
  // The counter stands 3 right of and 4 above its own camera at x = 100, so the coin must end at
  // the same offset from its camera at 0. That is 5 units at speed 5, one second, and 1.1 leaves a
  // margin.
  camera(1, 0);
  camera(2, 100);
  SceneObject& counter = SceneObject::New("Counter");
  counter.Layer = 2;
  counter.Transform().SetPosition({103, 4});
  SceneObject& coin = SceneObject::New("Coin");
  coin.Layer = 1;
  auto& mover = coin.AddComponent<ObjectMover>();
  mover.DestroyOnFinish = false;
  mover.Init(Vec3(), &counter.Transform(), 5);
  mover.StartMovement();
  Pass(1.1);
  EXPECT_NEAR(Distance(coin.Transform().Position(), Vec3(3, 4)), 0, 1e-3);
}

TEST_F(MotionTest, APlaceEndsWithItsObject) {
  SceneObject& object = SceneObject::New("Counter");
  object.Transform().SetPosition({1, 2});
  const auto provider = std::make_shared<TransformPositionProvider>(&object.Transform());
  // Holding this shared pointer does not keep the place valid once its object is destroyed.
  const std::shared_ptr<IPositionProvider> component =
      Engine::Share(&object.AddComponent<TransformPositionProviderComponent>());
  EXPECT_EQ(provider->Position(), Vec3(1, 2));
  EXPECT_EQ(component->Position(), Vec3(1, 2));
  DestroyNow(&object);
  EXPECT_FALSE(provider->IsValid());
  EXPECT_FALSE(component->IsValid());
  EXPECT_THROW(provider->Position(), std::logic_error);
}

}  // namespace
}  // namespace Veltrane
