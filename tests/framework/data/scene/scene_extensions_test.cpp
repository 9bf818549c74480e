/*
 * Checks the helpers that search, switch, clear and turn scene objects, on a small tree which the
 * fixture builds anew for each test. Two children share the name Title, one below the inactive
 * Panel and one below List, so the searches show whether they reach inactive objects and in which
 * order. The helpers for missing objects are checked by the problems they log, which TakeProblems
 * hands over. Removal takes effect at the end of a frame, so those tests call Frames before they
 * look at the result.
 */
#include "engine/scene/scene.h"
#include "engine/ui/canvas/collider.h"
#include "framework/data/scene/scene_object_extension.h"
#include "framework/data/scene/transform_extension.h"
#include "framework/extras/data/enjin_object_extensions.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::SceneObject;
using Engine::Transform;
using Engine::Vec3;

struct Lamp : Engine::Component {
  static void Describe(Engine::TypeBuilder<Lamp>& type) { type.Base<Component>(); }
};

/// Changes its parent's list of children when it is switched off.
struct Leaver : Engine::Component {
  static void Describe(Engine::TypeBuilder<Leaver>& type) { type.Base<Component>(); }
  // Becoming a root takes the object out of its parent's children, possibly while a loop is still
  // going over them.
  void OnDisable() override { Transform().SetParent(nullptr); }
};

/// Root: Panel (inactive: Title), List (Title: Lamp)
struct SceneExtensionsTest : Testing::EngineTest {
  static SceneObject& Add(std::string name, SceneObject& parent) {
    return SceneObject::New(std::move(name), &parent.Transform());
  }
  SceneExtensionsTest() {
    Panel.SetActive(false);
    Shown.AddComponent<Lamp>();
  }
  // Members are initialized in the order of their declaration, so a parent has to stand above its
  // children. Panel also has to stay before List, since the tests expect Hidden to be found before
  // Shown.
  SceneObject& Root = SceneObject::New("Root");
  SceneObject& Panel = Add("Panel", Root);
  SceneObject& Hidden = Add("Title", Panel);
  SceneObject& List = Add("List", Root);
  SceneObject& Shown = Add("Title", List);
};

TEST_F(SceneExtensionsTest, ObjectsAreFoundBelowAndAbove) {
  EXPECT_EQ(SceneObjectExtension::GetChildRecursive(Root, "Root"), &Root);
  EXPECT_EQ(SceneObjectExtension::GetChildRecursive(Root, "Title"), &Hidden) << "inactive ones too, in order";
  EXPECT_EQ(SceneObjectExtension::GetChildRecursive(Panel, "List"), nullptr);
  EXPECT_EQ(SceneObjectExtension::GetFullPath(Shown), "/Root/List/Title");

  std::vector<SceneObject*> titles, marked;
  SceneObjectExtension::GetChildrenRecursive(Root, "Title", titles);
  EXPECT_EQ(titles, (std::vector{&Hidden, &Shown}));
  List.Tag = "marked";
  SceneObjectExtension::GetChildrenWithTagRecursive(Root, "marked", marked);
  EXPECT_EQ(marked, std::vector{&List});

  SceneObject& light = Add("Light", Shown);
  Lamp& lamp = light.AddComponent<Lamp>();
  // The path starts below Root and leaves out its name. The search in the next line fails because
  // it goes by object names, and Lamp is only the type of a component.
  EXPECT_EQ(SceneObjectExtension::GetChildComponent<Lamp>(Root, "List/Title/Light"), &lamp);
  EXPECT_EQ(SceneObjectExtension::GetChildComponent<Lamp>(Root, "Lamp"), nullptr);
  // Bulb itself has no Lamp, so the search goes one step up to its parent.
  EXPECT_EQ(SceneObjectExtension::GetParentWithComponent<Lamp>(Add("Bulb", light)), &light);
  EXPECT_EQ(SceneObjectExtension::GetParentWithComponent<Lamp>(List), nullptr);
  std::vector<Lamp*> lamps;
  SceneObjectExtension::GetObjectsOfTypeRecursiveUp(light, lamps);
  // The way up begins with the object itself, so the lamp of light comes before the one of Shown.
  EXPECT_EQ(lamps, (std::vector{&lamp, Shown.GetComponent<Lamp>()}));

  EXPECT_EQ(&EnjinObjectExtensions::FindOrCreateChildSceneObject(Root, "List"), &List);
  SceneObject& made = EnjinObjectExtensions::FindOrCreateChildSceneObject(Root, "Shelf");
  EXPECT_EQ(SceneObjectExtension::GetFullPath(made), "/Root/Shelf");
}

TEST_F(SceneExtensionsTest, WholeTreesAreSwitchedAndCleared) {
  const auto& collider = Hidden.AddComponent<Engine::BoxCollider>();
  SceneObjectExtension::SetRecursiveColliderActive(Root, false);
  EXPECT_FALSE(collider.IsEnabled()) << "inactive objects count";

  SceneObjectExtension::SetRecursiveActive(Root, false);
  // Only Root is switched on again. List and Shown stay off because the recursive call had cleared
  // the flag of each object, not just that of Root.
  Root.SetActive(true);
  EXPECT_FALSE(List.IsActive() || Shown.IsActiveSelf());
  SceneObjectExtension::SetRecursiveActive(Root, true);
  EXPECT_TRUE(Hidden.IsActive());

  Panel.SetActive(false);
  // With false, inactive children are spared: List goes, while Panel stays and keeps Hidden.
  SceneObjectExtension::RemoveChildren(Root, false);
  EXPECT_EQ(Root.Transform().ChildCount(), 2u) << "at the end of the frame only";
  Frames();
  EXPECT_EQ(Root.Transform().ChildCount(), 1u);
  EXPECT_FALSE(Hidden.IsDestroyed());
  Hidden.SetActive(true);
  Panel.SetActive(true);
  // Panel is active again, so its removal can switch it off, and Leaver then changes Root's
  // children while they are being removed.
  Panel.AddComponent<Leaver>();
  SceneObjectExtension::RemoveChildren(Root);
  Frames();
  EXPECT_EQ(Root.Transform().ChildCount(), 0u);
}

TEST_F(SceneExtensionsTest, WhatIsMissingIsLogged) {
  SceneObject* none = nullptr;
  EXPECT_EQ(EnjinObjectExtensions::BreakIfNull(&Root), &Root);
  EXPECT_EQ(EnjinObjectExtensions::BreakIfNull(none), nullptr);
  EXPECT_EQ(EnjinObjectExtensions::LogIfNull(none, "in {0}", "the hall"), nullptr);
  EXPECT_EQ(EnjinObjectExtensions::GetComponentBreakIfNull<Lamp>(Root), nullptr);
  EXPECT_EQ(SceneObjectExtension::GetSafeComponent<Lamp>(Root), nullptr);
  const std::string lamp = Engine::NameOf<Lamp>();
  // Four of the calls above meet something missing and log one message each, in the order of the
  // calls. The first BreakIfNull got an object and adds none.
  EXPECT_EQ(TakeProblems(),
            (std::vector<std::string>{
                "[ERROR] [0] object [Engine.SceneObject] is null",
                "[ERROR] [0] object [Engine.SceneObject] is null --> in the hall",
                "[ERROR] [0] object [" + lamp + "] is null --> This SceneObject requires a component of type Lamp",
                "Expected to find component of type " + lamp + " but found none. Root"}));
}

TEST_F(SceneExtensionsTest, ACopyKeepsItsName) {
  EXPECT_EQ(EnjinObjectExtensions::Copy(Engine::SceneObject::New("Lamp")).Name, "Lamp");
}

TEST_F(SceneExtensionsTest, TransformsTurnTowardsAPoint) {
  Transform& transform = Shown.Transform();
  // The turned parent makes local and world angles differ, so a helper that mixes them up gives a
  // wrong result below.
  List.Transform().SetLocalAngles({0, 30, 0});
  transform.SetPosition({5, 0, 5});
  transform.SetWorldRotation({});
  // Angles are signed and measured from the forward axis, +Z: +X lies at 90 and -X at -90. The
  // length of the direction does not matter.
  EXPECT_NEAR(TransformExtension::GetYAngleToDir(transform, {1, 0, 0}), 90, 1e-3);
  EXPECT_NEAR(TransformExtension::GetYAngleToDir(transform, {-3, 0, 0}), -90, 1e-3);
  EXPECT_NEAR(TransformExtension::GetYAngleToPoint(transform, {5, 0, 9}), 0, 1e-3);
  // The point lies towards +X, 90 degrees away, and a share of 0.5 covers half of that, 45. The
  // next turn has a share of 1 and goes all the way to 90.
  TransformExtension::RotateYToPoint(transform, {9, 0, 5}, 0.5f);
  EXPECT_NEAR(transform.Angles().Y, 45, 1e-3);
  TransformExtension::RotateYToDir(transform, {1, 0, 0}, 1);
  EXPECT_NEAR(transform.Angles().Y, 90, 1e-3);

  TransformExtension::SetPositionY(transform, 7);
  EXPECT_NEAR(Distance(transform.Position(), {5, 7, 5}), 0, 1e-5);
  TransformExtension::SetRotationZ(transform, 20);
  EXPECT_NEAR(Distance(transform.Angles(), {0, 90, 20}), 0, 1e-3);
  TransformExtension::ResetLocalTransform(transform);
  // The two other parts of the scale are expected to be 1, which also shows that the reset before
  // has worked.
  TransformExtension::SetLocalScaleX(transform, 3);
  EXPECT_EQ(transform.LocalScale(), Vec3(3, 1, 1));
  EXPECT_EQ(transform.LocalPosition(), Vec3());

  SceneObject& moved = SceneObject::New("Moved");
  moved.Transform().SetPosition({1, 2, 3});
  // The local position stays 1, 2, 3 although Shown is turned by 30 degrees through List. Keeping
  // the place in the world instead would have changed these numbers.
  EnjinObjectExtensions::AddAsChildRelative(Shown, moved);
  EXPECT_NEAR(Distance(moved.Transform().LocalPosition(), {1, 2, 3}), 0, 1e-5);
}

}  // namespace
}  // namespace Veltrane
