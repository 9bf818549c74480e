/*
 * Takes objects through the life of a pool: spawned from a template, recycled under a holder,
 * handed out again and destroyed with their pool. The pool is reached through static calls, and
 * one scene object carries the holders. A logging component shows when objects are told of their
 * use, and passing frames or time bring on delayed destruction and timed returns.
 */
#include "framework/extras/scene/enjin_object_pool.h"

#include "engine/motion/particles/particle_system.h"
#include "framework/extras/scene/enjin_recyclable.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::SceneObject;
using Engine::Vec3;

struct Coin : Engine::Component, IEnjinRecyclable {
  static void Describe(Engine::TypeBuilder<Coin>& type) { type.Base<Component>(); }
  // Logs "?" when the host is inactive, which shows whether the call came before or after the
  // object was switched on or off.
  void OnSpawn() override { Log += Host().IsActive() ? "spawn;" : "?"; }
  void OnRecycle() override { Log += Host().IsActive() ? "recycle;" : "?"; }
  static inline std::string Log;
};

struct EnjinObjectPoolTest : Testing::EngineTest {
  EnjinObjectPoolTest() {
    // The log is static and would otherwise still hold the text of an earlier case.
    Coin::Log.clear();
    Template->Transform().SetLocalScale({2, 2, 2});
    Template->AddComponent<Coin>();
  }
  std::shared_ptr<SceneObject> Template = SceneObject::NewTemplate("Coin");
};

TEST_F(EnjinObjectPoolTest, ObjectsAreUsedAgain) {
  SceneObject* one = EnjinObjectPool::Spawn(Template.get());
  EXPECT_EQ(one->Name, "Coin (1)");
  SceneObject& holder = one->Transform().Parent()->Host();
  EXPECT_EQ(holder.Name, "Pool_Coin (1)");
  EXPECT_EQ(holder.Transform().Parent(), &EnjinObjectPool::Instance()->Transform());

  SceneObject& place = SceneObject::New("Place");
  place.Transform().SetPosition({10, 0, 0});
  place.Transform().SetLocalScale({4, 4, 4});
  // The offset is local to the place: 10 + 4 * 1 = 14. The size is not, as the coin keeps the
  // template's world scale of 2 under a parent of scale 4.
  Coin* two = EnjinObjectPool::Spawn(Template->GetComponent<Coin>(), &place.Transform(), {1, 0, 0});
  EXPECT_EQ(two->Host().Name, "Coin (2)");
  EXPECT_EQ(holder.Name, "Pool_Coin (2)");
  EXPECT_EQ(two->Transform().Position(), Vec3(14, 0, 0));
  EXPECT_EQ(two->Transform().WorldScale(), Vec3(2, 2, 2));
  EXPECT_EQ(EnjinObjectPool::GetSpawned(Template.get()), (std::vector{one, &two->Host()}));

  EnjinObjectPool::Recycle(one);
  EnjinObjectPool::Recycle(&two->Host());
  // Recycling an idle coin calls it once more, now inactive, hence the "?". It must not enter the
  // pool twice, or two later users would get the same object.
  EnjinObjectPool::Recycle(&two->Host());
  EXPECT_EQ(Coin::Log, "spawn;spawn;recycle;recycle;?") << "an idle one is told again, and stays in the pool once";
  EXPECT_FALSE(two->Host().IsActive());
  EXPECT_EQ(two->Transform().Parent(), &holder.Transform());
  EXPECT_EQ(two->Transform().LocalPosition(), Vec3());
  EXPECT_EQ(two->Transform().LocalScale(), Vec3(2, 2, 2));
  EXPECT_EQ(EnjinObjectPool::CountAllInactive(), 2u);
  EXPECT_EQ(EnjinObjectPool::Spawn(Template.get()), &two->Host()) << "the last one first";
  EXPECT_EQ(EnjinObjectPool::Spawn(Template.get()), one);

  // The size counts spawned objects too: two are out, so three idle ones are added. Asking for 2
  // afterwards removes none, and recycling all makes five.
  EnjinObjectPool::CreatePool(Template.get(), 5);
  EXPECT_EQ(EnjinObjectPool::CountInactive(Template.get()), 3u);
  EnjinObjectPool::CreatePool(Template.get(), 2);
  EnjinObjectPool::RecycleAll();
  EXPECT_EQ(EnjinObjectPool::CountInactive(Template.get()), 5u);
}

TEST_F(EnjinObjectPoolTest, ObjectsComeBackAfterATimeButNotFromTheirNextUser) {
  SceneObject* coin = EnjinObjectPool::Spawn(Template.get());
  EnjinObjectPool::RecycleAfter(coin, 2);
  Pass(1.9);
  EXPECT_TRUE(EnjinObjectPool::IsSpawned(coin));
  // 1.9 and 0.2 seconds pass the limit of 2.
  Pass(0.2);
  EXPECT_TRUE(EnjinObjectPool::IsInPoolAndInactive(coin));

  EnjinObjectPool::Spawn(Template.get());
  EnjinObjectPool::RecycleAfter(coin, 1);
  // Coming back early must cancel the timer. Otherwise it would take the coin from its next user,
  // who gets the very same object.
  EnjinObjectPool::Recycle(coin);
  EXPECT_EQ(EnjinObjectPool::Spawn(Template.get()), coin);
  Pass(1.5);
  EXPECT_TRUE(EnjinObjectPool::IsSpawned(coin));
}

TEST_F(EnjinObjectPoolTest, ForeignAndDestroyedObjectsDoNoHarm) {
  EXPECT_EQ(EnjinObjectPool::Spawn(static_cast<SceneObject*>(nullptr)), nullptr);
  EnjinObjectPool::CreatePool(nullptr);
  // A Ref turns empty when its object is destroyed, so it can be checked after the frames, where a
  // raw pointer would dangle.
  const Engine::Ref stranger = &SceneObject::New("Stranger");
  EnjinObjectPool::Recycle(stranger.Get());
  Frames();
  EXPECT_FALSE(stranger);

  EnjinObjectPool::CreatePool(Template.get(), 1);
  // Destroys the idle coin behind the pool's back. The next spawn has to skip it, report it and
  // make a new one, whose number goes on at 2.
  Engine::DestroyNow(EnjinObjectPool::GetInactive(Template.get()).at(0));
  SceneObject* coin = EnjinObjectPool::Spawn(Template.get());
  EXPECT_EQ(coin->Name, "Coin (2)");
  EXPECT_EQ(TakeProblems(),
            (std::vector<std::string>{
                "Pool not created, Stamplet is null",
                "Tried to recycle <color=magenta>Stranger</color> not present at any pool, destroying it",
                "A SceneNode from pool <color=magenta>Coin</color> was unexpectedly destroyed"}));
}

TEST_F(EnjinObjectPoolTest, APoolGoesWithAllItsObjects) {
  SceneObject& place = SceneObject::New("Place");
  std::string told;
  // The callback given with this spawn also hears of the second coin, which CreatePool adds.
  const Engine::Ref coin = EnjinObjectPool::Spawn(Template.get(), &place.Transform(), {}, {},
                                                  [&](SceneObject& object) { told += object.Name + ";"; });
  EnjinObjectPool::CreatePool(Template.get(), 2);
  // Any object of a pool is enough to find it. The coin stands under the place, not the holder,
  // and still goes; the frames that follow complete this.
  EXPECT_TRUE(EnjinObjectPool::DestroyPoolFromInstance(coin.Get()));
  EXPECT_FALSE(EnjinObjectPool::DestroyPool(Template.get()));
  EXPECT_EQ(told, "Coin (1);Coin (2);");
  Frames();
  EXPECT_FALSE(coin);

  EnjinObjectPool::Spawn(Template.get());
  // Without the pool object nothing can be spawned: the result is null, and no new instance is
  // made.
  Engine::DestroyNow(&EnjinObjectPool::Instance()->Host());
  EXPECT_FALSE(EnjinObjectPool::IsPoolCreated(Template.get()));
  EXPECT_EQ(EnjinObjectPool::Spawn(Template.get()), nullptr);
}

TEST_F(EnjinObjectPoolTest, DesignersFillPoolsAheadAndEffectsBeginAnew) {
  Content("templates/sparks.json", R"({ "ParticleSystem": { "autoPlay": false, "rate": 60, "lifetime": 10 } })");
  Content("scenes/pools.json", R"({ "/Pools": { "EnjinObjectPool": {
    "StartupPoolMode": "START", "StartupPools": [{ "size": 3, "template": "sparks" }] } } })");
  Engine::Type::Of<EnjinObjectPool>();
  ASSERT_TRUE(Engine::Scenes::Get().Load("pools"));
  // In START mode loading alone fills nothing; the three objects appear once frames run.
  EXPECT_EQ(EnjinObjectPool::CountAllInactive(), 0u);
  Frames();
  EXPECT_EQ(EnjinObjectPool::CountAllInactive(), 3u);

  const SceneObject* sparks = EnjinObjectPool::Instance()->StartupPools.at(0).Template.get();
  SceneObject* shown = EnjinObjectPool::Spawn(sparks);
  const auto* particles = shown->GetComponent<Engine::ParticleSystem>();
  // The effect does not play by itself, so the particles show that spawning started it. At 60 a
  // second, ten frames give more than five.
  Frames(10);
  const std::size_t count = particles->Particles().size();
  EXPECT_GT(count, 5u);
  EnjinObjectPool::Recycle(shown);
  EXPECT_EQ(EnjinObjectPool::Spawn(sparks), shown);
  Frames(5);
  // Particles live for 10 seconds, so a count below the earlier one means that the effect began
  // again from nothing.
  EXPECT_LT(particles->Particles().size(), count);
  EXPECT_GT(particles->Particles().size(), 1u);
}

TEST_F(EnjinObjectPoolTest, ASpawnedObjectServesAsTemplateAndALostHolderIsReplaced) {
  SceneObject* spawned = EnjinObjectPool::Spawn(Template.get(), &SceneObject::New("Place").Transform());
  // A spawned object leads to the pool it came from, so both coins share one pool, as the idle
  // count below confirms.
  SceneObject* copy = EnjinObjectPool::Spawn(spawned);
  EXPECT_TRUE(EnjinObjectPool::IsSpawned(copy));
  EnjinObjectPool::Recycle(copy->GetComponent<Coin>());
  EXPECT_EQ(EnjinObjectPool::CountInactive(spawned->GetComponent<Coin>()), 1u);

  // Child 0 is the pool's holder, and the idle copy under it is lost as well. The next spawn must
  // manage without either.
  Engine::DestroyNow(&EnjinObjectPool::Instance()->Transform().Child(0).Host());
  EXPECT_TRUE(EnjinObjectPool::IsSpawned(EnjinObjectPool::Spawn(Template.get())));
}

}  // namespace
}  // namespace Veltrane
