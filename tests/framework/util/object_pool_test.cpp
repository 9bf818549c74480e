/*
 * Checks a pool that keeps idle objects by type, lends them out again and tells those that listen.
 * Tile is the plain case, SmallTile cannot be made without an argument, and Effect logs what it is
 * told. Spawn takes an idle object or makes one, Recycle puts it back under a type, and Clear
 * drops what is idle. The tests keep their own pointers to objects they gave back, so they can see
 * which one returns and what happened to it.
 */
#include "engine/object/type.h"
#include "framework/util/pool/object_pool_utils.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

struct Tile : Engine::Object {};
struct SmallTile : Tile {
  explicit SmallTile(int size) : Size(size) {}
  int Size;
};

// A null pool marks making and dropping, as opposed to leaving and entering a pool. OnRecycle
// calls back into the pool to return the part, so Recycle has to allow nested calls; the exchange
// empties Part so that it is not returned twice.
struct Effect : Engine::Object, IRecyclable, IDisposable {
  void OnSpawn(IObjectPool* pool) override { Log += pool ? "spawned;" : "made;"; }
  void OnRecycle(IObjectPool* pool) override {
    Log += pool ? "recycled;" : "dropped;";
    if (pool && Part) pool->Recycle(std::exchange(Part, nullptr));
  }
  void Dispose() override { Log += "disposed;"; }
  std::string Log;
  std::shared_ptr<Engine::Object> Part;
};

TEST(ObjectPools, HandOutWhatWasGivenBackLast) {
  ObjectPool pool;
  const auto one = pool.Spawn<Tile>(), other = pool.Spawn<Tile>();
  pool.Recycle(one);
  pool.Recycle(other);
  // The refused object is not stored a second time, so the count stays at 2 and two spawns empty
  // the pool.
  EXPECT_THROW(pool.Recycle(one), std::logic_error);
  EXPECT_EQ(pool.TypeCount(typeid(Tile)), 2u);
  EXPECT_EQ(pool.Spawn<Tile>(), other);
  EXPECT_EQ(pool.Spawn<Tile>(), one);
  EXPECT_NE(pool.Spawn<Tile>(), one);
}

TEST(ObjectPools, FindObjectsByTheExactTypeTheyWereGivenBackUnder) {
  ObjectPool pool;
  const auto small = std::make_shared<SmallTile>(3);
  // The type named here, not the object's own, decides where it is kept. It is therefore found as
  // a Tile and not as a SmallTile.
  pool.Recycle(small, typeid(Tile));
  EXPECT_EQ(pool.TrySpawn<SmallTile>(), nullptr) << "needs an argument, and none is idle under its own type";
  EXPECT_EQ(pool.Spawn<SmallTile>([] { return std::make_shared<SmallTile>(5); })->Size, 5);
  EXPECT_EQ(pool.Spawn<Tile>(), small);
  // A wrong type passes when the object is given back and is noticed when it is handed out.
  pool.Recycle(std::make_shared<Tile>(), typeid(SmallTile));
  EXPECT_THROW(pool.TrySpawn<SmallTile>(), std::bad_cast);
}

TEST(ObjectPools, LendEmptyListsWithoutAllocatingAgain) {
  ObjectPool pool;
  auto list = pool.Spawn<std::vector<std::string>>();
  auto map = pool.Spawn<Engine::OrderedMap<int, int>>();
  list->assign(100, "x");
  (*map)[1] = 2;
  const auto* memory = list->data();
  pool.Recycle(list);
  pool.Recycle(map);
  EXPECT_TRUE(pool.Spawn<std::vector<std::string>>()->empty());
  // The test still holds the list it gave back. Its unchanged memory and capacity show that it was
  // emptied but not released.
  EXPECT_EQ(list->data(), memory);
  EXPECT_EQ(list->capacity(), 100u);
  EXPECT_TRUE((pool.Spawn<Engine::OrderedMap<int, int>>()->empty()));
}

TEST(ObjectPools, TellObjectsThatWantToKnowAndDisposeThemWhenCleared) {
  ObjectPool pool;
  Engine::Type::Of<Effect>();
  const auto effect = std::dynamic_pointer_cast<Effect>(pool.Spawn(typeid(Effect)));
  // A new object hears twice: with null once it is made, then with the pool that hands it out.
  EXPECT_EQ(std::exchange(effect->Log, ""), "made;spawned;");
  const auto part = std::make_shared<Effect>();
  effect->Part = part;
  pool.Recycle(effect);
  EXPECT_EQ(std::exchange(effect->Log, ""), "recycled;");
  EXPECT_EQ(pool.Count(), 2u) << "it gave back its part meanwhile";

  // This is the effect itself, whose log was emptied above; the part would still carry
  // "recycled;". The part thus went into the pool first, from within OnRecycle, and the last one
  // in comes out first. Clear then disposes the idle part but not the effect on loan.
  const auto out = pool.Spawn<Effect>();
  pool.Recycle(pool.Spawn<Tile>());
  pool.Clear();
  EXPECT_EQ(part->Log, "recycled;disposed;");
  EXPECT_EQ(out->Log, "spawned;");
  EXPECT_EQ(pool.Count(), 0u);
  EXPECT_EQ(pool.Spawn(typeid(SmallTile)), nullptr);
}

TEST(ObjectPools, AreOptional) {
  const auto effect = ObjectPoolUtils::Spawn<Effect>(nullptr);
  // Without a pool, an object that hears of recycling is told with null and the result is null,
  // while a plain tile comes back to the caller.
  EXPECT_EQ(ObjectPoolUtils::Recycle(nullptr, effect), nullptr);
  EXPECT_EQ(effect->Log, "made;dropped;");
  const auto tile = std::make_shared<Tile>();
  EXPECT_EQ(ObjectPoolUtils::Recycle(nullptr, tile), tile);
}

TEST(ObjectPools, WalkACopyInABorrowedList) {
  ObjectPool pool;
  const std::type_index lists = typeid(Pooled<std::vector<int>>);
  // With a pool and without one the sums are the same: 1 + 2 + 3, plus 30 in each of three rounds.
  // Clearing the numbers in the first round does not cut the walk short, since it goes over a
  // copy.
  for (IObjectPool* used : {static_cast<IObjectPool*>(&pool), static_cast<IObjectPool*>(nullptr)}) {
    std::vector<int> numbers{1, 2, 3};
    int sum = 0;
    for (int number : ObjectPoolUtils::Iterate(used, numbers)) {
      sum += number;
      numbers.clear();
      for (int inner : ObjectPoolUtils::Iterate(used, std::vector{10, 20})) sum += inner;
    }
    EXPECT_EQ(sum, 6 + 90);
  }
  // One list served the outer walk and one the three inner walks in turn.
  EXPECT_EQ(pool.TypeCount(lists), 2u);
  for (int number : ObjectPoolUtils::Iterate(&pool, std::vector{1})) {
    EXPECT_EQ(number, 1);
    break;
  }
  EXPECT_EQ(pool.TypeCount(lists), 1u) << "a walk left early drops its list";
}

}  // namespace
}  // namespace Veltrane
