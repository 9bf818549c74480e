/*
 * Checks a container that holds back additions and removals until ApplyChanges, disposes what it
 * drops and tells a delegate about both. The element types count their disposals, and the last
 * test adds a pool that gets the elements and the container's own lists back.
 */
#include "framework/extras/util/component_container.h"

#include <gtest/gtest.h>

#include "framework/util/pool/object_pool.h"

namespace Veltrane {
namespace {

struct Organ : Engine::Object, IDisposable {
  static void Describe(Engine::TypeBuilder<Organ>&) {}
  void Dispose() override { ++Disposed; }
  // Shared by all organs and kept between tests, so a test that reads it sets it to 0 first.
  static inline int Disposed = 0;
};
struct Heart : Organ {
  static void Describe(Engine::TypeBuilder<Heart>& type) { type.Base<Organ>(); }
};
struct Lung : Organ {
  static void Describe(Engine::TypeBuilder<Lung>& type) { type.Base<Organ>(); }
};

struct Witness : IComponentContainerDelegate<Organ> {
  void OnAdded(Organ&) override { Heard += "+"; }
  void OnRemoved(Organ&) override { Heard += "-"; }
  std::string Heard;
};

using Organs = ComponentContainer<Organ>;

struct Brain : Organ {
  explicit Brain(Organs& body) : Body(body) {}
  // Ends the container from inside its own removal and does not count itself in Disposed.
  void Dispose() override { Body.Dispose(); }
  Organs& Body;
};

TEST(ComponentContainers, ChangeWhenTheyAreTold) {
  Organ::Disposed = 0;
  Witness witness;
  Organs organs(&witness);
  Heart* heart = organs.Add<Heart>();
  Heart* second = organs.Add<Heart>();
  EXPECT_EQ(organs.Count(), 0u);
  // The element is still waiting, so it is disposed at once and the witness hears neither a plus
  // nor a minus for it.
  EXPECT_TRUE(organs.Remove(second));  // gone before it came
  EXPECT_EQ(Organ::Disposed, 1);
  organs.ApplyChanges();
  EXPECT_EQ(organs.Get<Heart>(), heart);

  EXPECT_TRUE(organs.Remove(heart));
  EXPECT_EQ(organs.Count(), 1u);
  organs.ApplyChanges();
  EXPECT_EQ(organs.ToString(), "[ComponentContainer<Organ>:0]");
  EXPECT_EQ(Organ::Disposed, 2);
  EXPECT_EQ(witness.Heard, "+-");
  Lung lung;
  EXPECT_FALSE(organs.Remove(&lung) || organs.Remove(nullptr));
}

TEST(ComponentContainers, EndWithAnElementThatDisposesThem) {
  for (const bool isApplied : {false, true}) {
    Organ::Disposed = 0;
    Organs organs;
    Organ* brain = organs.Add(std::make_shared<Brain>(organs), Engine::Type::Of<Organ>());
    if (isApplied) organs.ApplyChanges();
    // The heart is still waiting when the brain brings the container down, and it must be disposed
    // exactly once, whether the brain itself had been applied or not.
    organs.Add<Heart>();
    EXPECT_TRUE(organs.Remove(brain));
    if (isApplied) organs.ApplyChanges();
    EXPECT_EQ(Organ::Disposed, 1);
  }
}

TEST(ComponentContainers, FindByTheTypeOfTheAddition) {
  Organs organs, other;
  const auto lung = std::make_shared<Lung>();
  // Get goes by the type given here, so it finds the lung as Organ and not as Lung, while GetAll
  // goes by the real class.
  organs.Add(lung, Engine::Type::Of<Organ>());
  Heart* heart = organs.Add<Heart>();
  organs.ApplyChanges();
  EXPECT_EQ(organs.Get<Organ>(), lung.get());
  EXPECT_EQ(organs.Get<Lung>(), nullptr);
  EXPECT_EQ(organs.GetAll<Lung>(), std::vector{lung.get()});
  EXPECT_EQ(organs.GetAll(Engine::Type::Of<Lung>()), std::vector<Organ*>{lung.get()});

  std::vector<Organ*> iterated;
  for (Organ& organ : organs) iterated.push_back(&organ);
  EXPECT_EQ(iterated, (std::vector<Organ*>{lung.get(), heart}));

  // Added in the opposite order, which must not matter for equality.
  other.Add(Engine::Share(heart));
  other.Add(lung);
  other.ApplyChanges();
  EXPECT_TRUE(organs == other);
  organs.Add<Heart>();
  // Counts the waiting heart too, 2 + 1 = 3; a second call finds nothing left to remove.
  EXPECT_EQ(organs.RemoveAll<Organ>(), 3u);
  EXPECT_EQ(organs.RemoveAll<Lung>(), 0u);
}

TEST(ComponentContainers, GiveBackWhatTheyTookFromAPool) {
  ObjectPool pool;
  std::size_t lists = 0;
  {
    Organs organs(&pool, nullptr);
    Heart* heart = organs.Add<Heart>();
    organs.SetCommon(0, std::make_shared<Lung>());
    organs.ApplyChanges();
    organs.Add<Lung>();
    organs.Remove(heart);
    organs.ApplyChanges();
    EXPECT_EQ(pool.TypeCount(typeid(Heart)), 1u);
    // The pool still has the removed heart, so the factory is not needed. This takes it out again
    // before the count is noted, which is why it is among the five that come back when the
    // container ends.
    EXPECT_EQ(organs.Add<Heart>([] { return std::make_shared<Heart>(); }), heart);
    lists = pool.Count();
  }
  EXPECT_EQ(pool.TypeCount(typeid(Lung)), 2u);
  EXPECT_EQ(pool.Count(), lists + 5);  // the heart, two lungs and two lists
}

}  // namespace
}  // namespace Veltrane
