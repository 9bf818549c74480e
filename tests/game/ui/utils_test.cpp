/*
 * Tests small helpers for scene objects: making elements and effects from templates, playing
 * animations, swapping parents, changing hierarchies and keeping singletons. Each test builds its
 * own objects, calls a helper and compares places, parents or lifetimes, and where a helper
 * reports a problem its text is compared as well. The three components at the top exist only to
 * give the helpers something to work on.
 */
#include "engine/files/resources.h"
#include "engine/motion/animation/animation_player.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/extras/component_extensions.h"
#include "game/extras/levels/singleton.h"
#include "game/extras/visuals/parent_swaper.h"
#include "game/model/words/zk_utils.h"
#include "tests/support/engine_test.h"

namespace Zelkin {
namespace {

using Engine::SceneObject;
using Engine::Transform;
using Engine::Vec3;
using UtilsTest = Testing::EngineTest;

struct Stone : Engine::Component {
  static void Describe(Engine::TypeBuilder<Stone>& type) { type.Base<Component>(); }
};
// Sits on the parent and not on the effect, so a halved effect shows that the modifiers of the
// place where it appears are applied.
struct Halver : Engine::Component, IFxModifier {
  static void Describe(Engine::TypeBuilder<Halver>& type) { type.Base<Component>(); }
  void ModifyFx(SceneObject& fx) override { fx.Transform().SetLocalScale(fx.Transform().LocalScale() * 0.5f); }
};
struct Chapters : Singleton<Chapters> {
  static void Describe(Engine::TypeBuilder<Chapters>& type) { type.Base<Singleton>(); }
};

TEST_F(UtilsTest, ElementsAreMadeFromTemplates) {
  const auto file = SceneObject::NewTemplate("Tile");
  // The template is switched off, moved and enlarged on purpose. The new element must have none of
  // this: it is active, at its parent's place and of scale 1.
  file->SetActive(false);
  file->Transform().SetLocalPosition({5, 5, 5});
  file->Transform().SetLocalScale({3, 3, 3});
  const Stone& original = file->AddComponent<Stone>();
  SceneObject& board = SceneObject::New("Board");
  board.Transform().SetPosition({7, 0, 0});

  const Stone* tile = TransformExtension::InstantiateElement(&board.Transform(), &original);
  EXPECT_EQ(tile->Transform().Parent(), &board.Transform());
  EXPECT_EQ(tile->Transform().Position(), Vec3(7, 0, 0));
  EXPECT_EQ(tile->Transform().WorldScale(), Vec3(1, 1, 1));
  EXPECT_TRUE(tile->Host().IsActive());

  // A missing original gives null without a message, whereas a missing parent still makes the
  // element, at the root, and is reported. That is why only one problem is expected.
  EXPECT_EQ(TransformExtension::InstantiateElement<Stone>(nullptr, nullptr), nullptr);
  EXPECT_EQ(TransformExtension::InstantiateElement(nullptr, &original)->Transform().Parent(), nullptr);
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"Error: Trying to instantiate an element with a null parent. It "
                                                     "will instantiate at the root of hierarchy"});
}

TEST_F(UtilsTest, EffectsAreFittedAndGoAfterTheirTime) {
  const auto file = SceneObject::NewTemplate("Sparks");
  const Stone& original = file->AddComponent<Stone>();
  SceneObject& place = SceneObject::New("Place");
  place.AddComponent<Halver>();
  Transform* parent = &place.Transform();
  // Without the last argument no effect is made, and the parent stays without children.
  EXPECT_EQ(TransformFxExtension::InstantiateFx(parent, &original, 1), nullptr);
  EXPECT_EQ(parent->ChildCount(), 0u);

  // Both are held by Ref, which turns false once its object is gone. A time of 1 outlives 0.9
  // seconds but not 1.1, while -1 sets no end.
  const Engine::Ref brief = TransformFxExtension::InstantiateFx(parent, &original, 1, true);
  const Engine::Ref lasting = TransformFxExtension::InstantiateFx(parent, &original, -1, true);
  EXPECT_EQ(brief->Transform().LocalScale(), Vec3(0.5f, 0.5f, 0.5f));
  Pass(0.9);
  EXPECT_TRUE(brief);
  Pass(0.2);
  EXPECT_FALSE(brief);
  EXPECT_TRUE(lasting);
}

TEST_F(UtilsTest, AnAnimationPlaysEitherWayOrJumpsToItsEnd) {
  Content(
      "templates/door.json",
      R"({ "AnimationPlayer": { "clip": { "fields": { "position.x": [[0, 0, "Linear"], [1, 10, "Linear"]] } } } })");
  SceneObject& door = Instantiate(*Engine::Resources::Get().Load<SceneObject>("door"));
  // The clip moves x from 0 to 10 in one second, so a quarter of a second gives 2.5 forwards and
  // 7.5 backwards. Each case must start from its own end, wherever the last one left the door; the
  // instant ones go straight to 10 or 0.
  const std::tuple<decltype(&ZKUtils::PlayAnimation), bool, float> cases[] = {
      {&ZKUtils::PlayAnimation, false, 2.5f},
      {&ZKUtils::PlayAnimationBackwards, false, 7.5f},
      {&ZKUtils::PlayAnimation, true, 10.0f},
      {&ZKUtils::PlayAnimationBackwards, true, 0.0f}};
  for (const auto& [play, isInstant, x] : cases) {
    play(door.GetComponent<Engine::AnimationPlayer>(), isInstant);
    Pass(0.25);
    EXPECT_NEAR(door.Transform().LocalPosition().X, x, 0.4);
  }
}

TEST_F(UtilsTest, ObjectsHangElsewhereForAWhile) {
  Transform& home = SceneObject::New("Home").Transform();
  Transform& front = SceneObject::New("Front").Transform();
  Transform& side = SceneObject::New("Side").Transform();
  front.SetPosition({10, 0, 0});
  auto& swaper = SceneObject::New("Tile", &home).AddComponent<ParentSwaper>();
  Frames();
  // Nothing has been swapped yet, so restoring must leave the parent as it is.
  swaper.RestoreParent();
  EXPECT_EQ(swaper.Transform().Parent(), &home);

  // The last argument keeps the place in the world. Under a parent at 10 that makes the local x
  // -10, and because restoring keeps the local place, the tile ends at -10 under home.
  swaper.SwapToParent(&front, false, true);
  EXPECT_EQ(swaper.Transform().Position(), Vec3());
  swaper.SwapToParent(&front, true);
  swaper.RestoreParent();
  EXPECT_EQ(swaper.Transform().Parent(), &home) << "a swap that changes nothing leaves the backup alone";
  EXPECT_EQ(swaper.Transform().Position(), Vec3(-10, 0, 0)) << "the local place stays unless it is said otherwise";
  swaper.SwapToParent(&front);
  // True makes the present parent the one to return to. The tile went from home to front to side,
  // so it comes back to front and not to home.
  swaper.SwapToParent(&side, true);
  swaper.RestoreParent();
  EXPECT_EQ(swaper.Transform().Parent(), &front);
}

TEST_F(UtilsTest, TreesAreSwitchedOnAndPutInPlace) {
  SceneObject& top = SceneObject::New("Top");
  SceneObject& middle = SceneObject::New("Middle", &top.Transform());
  SceneObject& low = SceneObject::New("Low", &middle.Transform());
  for (SceneObject* object : {&low, &middle}) object->SetActive(false);
  TransformExtension::ActivateHierarchy(low.Transform());
  EXPECT_TRUE(low.IsActive());

  ComponentExtensions::SetX(low.Transform(), 1);
  ComponentExtensions::SetY(low.Transform(), 2);
  ComponentExtensions::SetZ(low.Transform(), 3);
  ComponentExtensions::AddChildren(top.Transform(), {&low});
  EXPECT_EQ(low.Transform().Parent(), &top.Transform());
  EXPECT_EQ(low.Transform().Position(), Vec3(1, 2, 3));
  SceneObject::New("Lowest", &low.Transform()).Transform().SetLocalPosition({4, 4, 4});
  // Only the direct children are reset: Low goes to zero and Lowest keeps its local 4, 4, 4, so it
  // stands there instead of at 5, 6, 7. With true the reset goes deeper and moves Lowest too.
  ComponentExtensions::ResetChildPositions(top.Transform());
  EXPECT_EQ(low.Transform().Child(0).Position(), Vec3(4, 4, 4));
  ComponentExtensions::ResetChildPositions(top.Transform(), true);
  EXPECT_EQ(low.Transform().Child(0).Position(), Vec3());
}

TEST_F(UtilsTest, ASingletonThatCameAfterADestroyedOneCounts) {
  const std::vector<std::string> gone{"[Singleton] Instance 'Chapters' already destroyed. Returning null."};
  // The same message is expected twice: after the instance is destroyed and after the game has
  // quit.
  Chapters* first = Chapters::Instance();
  // The first call finds no instance and makes one, on an object named after the type. It must
  // outlive the loading of another scene.
  EXPECT_EQ(first->Host().Name, "Chapters (Singleton)");
  Content("scenes/other.json", "{}");
  Engine::Scenes::Get().Load("other");
  EXPECT_EQ(Chapters::Instance(), first);

  Engine::DestroyNow(&first->Host());
  // Once the instance is destroyed, asking again gives null and does not quietly make a new one.
  // Only an instance added by hand, as below, takes its place.
  EXPECT_EQ(Chapters::Instance(), nullptr);
  EXPECT_EQ(TakeProblems(), gone);
  auto& next = SceneObject::New("Next").AddComponent<Chapters>();
  EXPECT_EQ(Chapters::Instance(), &next);

  Loop->Quit();
  EXPECT_EQ(Chapters::Instance(), nullptr);
  EXPECT_EQ(TakeProblems(), gone);
}

}  // namespace
}  // namespace Zelkin
