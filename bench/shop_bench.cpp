/*
 * Times scrolling a shop of 200 categories in the real game, and attracting 500 particles, each
 * beside a bare version. For the bare list the shop is opened as usual and then replaced on the
 * same host by one that only writes texts and pictures into copies of a filled category. Both
 * lists follow the same scroll path, and both particle benchmarks start from the same swarm.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>

#include "bench/allocations.h"
#include "engine/files/resources.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/types.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/feedback/particle_attractor.h"
#include "framework/economy/shop/shop_lisko.h"
#include "framework/types.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/program/game.h"
#include "game/ui/hud/game_hud_controller.h"

namespace Zelkin {
namespace {

using namespace Engine;
using namespace Veltrane;

constexpr int kCategories = 200;
const char* const kPictures[] = {"shop/hints_small", "shop/hints_medium", "shop/hints_large", "shop/bolts_small"};

/// Three items in each category.
std::shared_ptr<ShopConfig> LongShop() {
  std::string categories;
  for (int category = 0; category < kCategories; ++category) {
    categories += Format(R"({{"Name": "Shelf {0}", "Items": [)", category);
    // Ids run on through the categories: category 5 has 15, 16 and 17. BareList counts the same
    // way from an item's index.
    for (int id = category * 3; id < category * 3 + 3; ++id) {
      categories += Format(R"({{"Id": "{0}", "Title": "Item {0}", "RewardSprite": "{1}", "Transaction": {{
        "class": "GenericTransaction", "_cost": {{"class": "CurrencyCost", "Value": [{0}, "gold"]}},
        "_reward": {{"class": "CurrencyReward", "Value": [{0}, "hint"]}}}}}},)",
                           id, kPictures[id % 4]);
    }
    // A comma also follows the last item and the last category, so Json::Parse has to accept
    // trailing commas.
    categories += "]},";
  }
  const Json shop = Json::Parse(R"({"_showCategorySelectorButtons": false, "_categories": [)" + categories + "]}");
  return std::static_pointer_cast<ShopConfig>(ContentReader().Create(Type::Of<ShopConfig>(), shop));
}

/// Shows copies of a filled category, and only writes other texts and pictures into them.
class BareList final : public RecyclingList {
 public:
  // Makes the class known to the type system with its base, so that ReplaceByBareList can read the
  // list's fields from a record.
  static void Describe(TypeBuilder<BareList>& type) { type.Base<RecyclingList>(); }

 protected:
  struct Parts : ListItem {
    // Finds the views once for each item, so that UpdateItem only writes and doesn't search while
    // scrolling.
    void CollectViews() override {
      Labels = Root().GetComponentsInChildren<Label>();
      for (Image* image : Root().GetComponentsInChildren<Image>()) {
        if (image->Host().Name == "Picture") Pictures.push_back(image);
      }
    }
    std::vector<Label*> Labels;
    std::vector<Image*> Pictures;
  };
  std::shared_ptr<ListItem> CreateItem(int) override { return std::make_shared<Parts>(); }
  void UpdateItem(ListItem& item) override {
    // Starts at the category's first id. The labels all show this one, while each picture takes
    // the next: category 5 gets the pictures 3, 0 and 1, from 15, 16 and 17 modulo 4.
    int id = item.Index() * 3;
    // The cast holds because CreateItem makes nothing but Parts.
    for (Label* label : static_cast<Parts&>(item).Labels)
      label->SetText(label->Host().Name == "Title" ? Format("Item {0}", id) : ToText(id));
    for (Image* picture : static_cast<Parts&>(item).Pictures) picture->Sprite = _sprites[id++ % 4];
  }

 private:
  // Looked up once with the list, so scrolling only assigns pointers.
  std::shared_ptr<Sprite> _sprites[4] = {Sprite::Named(kPictures[0]), Sprite::Named(kPictures[1]),
                                         Sprite::Named(kPictures[2]), Sprite::Named(kPictures[3])};
};

RecyclingList& ReplaceByBareList(ShopLisko& shop) {
  SceneObject& host = shop.Host();
  // Copy, size and padding are taken now, because the item goes with the content and the shop
  // itself is destroyed below. Afterwards the caller must not use the shop any more.
  const auto item = shop.VisibleItem(0)->Root().Clone();
  const float size = shop.ItemSize(0);
  const Padding padding = shop.Padding();
  DestroyNow(&shop.Content()->Host());
  DestroyNow(&shop);

  auto& list = host.AddComponent<BareList>();
  SceneObject& prototype = Instantiate(*item, &host.Transform());
  RecordReader reader;
  // Points a reference in the record at the prototype, whatever name it carries.
  reader.Resolve = [&](const Type& type, void* slot, const std::string&) {
    return type.Reference->Set(slot, &prototype);
  };
  reader.Read(
      Type::Of<BareList>(), &list,
      Json::Parse(Format(R"({{"item": "", "horizontal": false, "spacing": 36, "defaultItemSize": {0}}})", size)));
  list.SetPadding(padding);
  list.SetContent(RectTransform::Of(&SceneObject::New("Content", &host.Transform()).Transform()));
  // Comes last, when prototype, padding and content are in place.
  list.Reset(kCategories);
  return list;
}

/// A fast flick in the real game. Without a window a frame is everything but making pixels, which both lists share.
void ScrollShop(benchmark::State& state, bool isBare) {
  Options options;
  options.Headless = true;
  options.Data = std::filesystem::temp_directory_path() / Format("zelkin-bench-{0}", ::getpid());
  Loop loop;
  StartGame(options);
  const auto pass = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) loop.Step(1.0 / 60);
  };
  // Three seconds of game time for the start, and one more below for the shop to open.
  pass(180);
  // Must come before OpenShop, so that the shop is built from the long config.
  Services::Get().Resolve<GameDataProxy>()->Config()->ShopConfig = LongShop();
  GameHudController::OpenShop();
  pass(60);
  ShopLisko& shop = *Scenes::Get().FindComponents<ShopLisko>().at(0);
  // When bare, this destroys the shop, so only the list is used from here on.
  RecyclingList& list = isBare ? ReplaceByBareList(shop) : shop;

  // Eight frames for each category make 1,600 from one end to the other.
  constexpr int kFramesThrough = kCategories * 8;
  double worst = 0;
  int frame = 0;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    // Runs from 1 down to 0 and back: frame 0 gives 1, frame 800 gives 0.5, frame 1,600 gives 0.
    // One round takes 3,200 frames, exactly the registered iterations, so both lists cover the
    // same path once.
    list.SetScrollPosition(std::abs(frame++ % (2 * kFramesThrough) - kFramesThrough) / double{kFramesThrough});
    pass(1);
    worst =
        std::max(worst, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  state.counters["worst ms"] = worst;
  EndGame();
  std::filesystem::remove_all(options.Data);
}
BENCHMARK_CAPTURE(ScrollShop, shop, false)->Name("scrolling a shop of 200 categories")->Iterations(3200);
BENCHMARK_CAPTURE(ScrollShop, bare, true)->Name("scrolling a shop of 200 categories/bare list")->Iterations(3200);

constexpr float kStep = 1e-6f;  // so short that nothing ever arrives
constexpr Vec3 kGoal{1e5f, 1e5f};

/// Ten cycles of fifty, as a burst makes them.
std::vector<Particle> Swarm() {
  std::vector<Particle> particles(500);
  for (int index = 0; Particle & particle : particles) {
    // As 37 and 23 have no common factor, no two of the 500 start at the same place.
    particle.Position = {static_cast<float>(index % 37), static_cast<float>(index % 23)};
    // The index advances only here, after its use above. The first fifty get 0.4, the next 0.45,
    // the last 0.85.
    particle.Remaining = 0.4f + 0.05f * static_cast<float>(index++ / 50);
  }
  return particles;
}

void AttractParticles(benchmark::State& state) {
  Loop loop;
  // The types are registered before the template is read, as it names its components by type.
  Engine::RegisterTypes();
  Veltrane::RegisterTypes();
  SceneObject& effect = Instantiate(*ReadTemplate("Effect", Json::Parse(R"({ "ParticleSystem": {},
    "ParticleAttractor": { "particleSystem": "@ParticleSystem", "attractionSpeed": [[0, 0], [0.5, 40], [1, 70]] } })")));
  effect.GetComponent<ParticleSystem>()->Particles() = Swarm();
  auto& attractor = *effect.GetComponent<ParticleAttractor>();
  attractor.EndPositionProvider = std::make_shared<Vector3PositionProvider>(kGoal);
  const std::size_t before = CountAllocations();
  for (auto _ : state) attractor.Attract(kStep);
  // Divides whole numbers, so a few one-time allocations spread over many iterations show as 0.
  state.counters["allocations"] =
      static_cast<double>((CountAllocations() - before) / static_cast<std::size_t>(state.iterations()));
}
BENCHMARK(AttractParticles)->Name("attracting 500 particles");

void MoveParticles(benchmark::State& state) {
  std::vector<Particle> particles = Swarm();
  for (auto _ : state) {
    for (Particle& particle : particles) {
      const Vec3 way = kGoal - particle.Position;
      // Dividing by the length makes each step equally long, 0.00004, in the direction of the
      // goal. The goal is so far away that the length can't become zero.
      particle.Position += way * (kStep * 40 / way.Length());
    }
    // Together with the clobber below this makes the positions count as used, so the loop is not
    // optimized away.
    benchmark::DoNotOptimize(particles.data());
    benchmark::ClobberMemory();
  }
}
BENCHMARK(MoveParticles)->Name("attracting 500 particles/plain loop");

}  // namespace
}  // namespace Zelkin
