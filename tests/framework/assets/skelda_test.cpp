/*
 * Checks how a skeleton is put together from its json, its atlas and its page pictures, what is
 * shown when a part fails, and how queued animations play. One figure in the scene carries the
 * graphic, the loader and the animation controller. Load hands the loader the wanted parts and a
 * fallback, settles, and reads from the graphic which skeleton ended up on the screen. The
 * animation test then works on the controller of that same figure, so a skeleton has to be loaded
 * first.
 */
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/skeleton/skeleton_renderer.h"
#include "framework/assets/skeletons/skelda_animation_controller.h"
#include "framework/assets/skeletons/skelda_loader.h"
#include "framework/types.h"
#include "tests/support/framework/bundle_test.h"

namespace Veltrane {
namespace {

using Testing::Mentions;

struct SkeldaTest : Testing::BundleTest {
  SkeldaTest() {
    // The scene text names components by their types, so the types are registered before it is
    // shown.
    RegisterTypes();
    Show(
        R"({ "/Figure": { "SkeletonGraphic": {}, "SkeldaLoader": {}, "SkeldaAnimationController": { "skeldaSkeleton": "@" } } })");
    Controller = &Find<SkeldaAnimationController>("Figure");
  }
  // For "padlock" this gives the parts padlock, padlock_atlas and one page, padlock_page. Each
  // call makes a new object, so a test may change a field without touching another.
  static std::shared_ptr<SkeldaAssetData> Shipped(const std::string& name) {
    return std::make_shared<SkeldaAssetData>(SkeldaAssetData{name, name + "_atlas", {name + "_page"}});
  }
  /// The name of what is shown in the end.
  std::string Load(std::shared_ptr<SkeldaAssetData> data,
                   std::shared_ptr<SkeldaAssetData> fallback = Shipped("placeholder")) {
    Find<SkeldaLoader>("Figure").LoadAsset(std::move(data), std::move(fallback));
    Settle();
    const auto& graphic = Find<Engine::SkeletonGraphic>("Figure");
    // A disabled graphic counts as nothing shown, whatever skeleton it may still hold.
    return graphic.IsEnabled() ? graphic.Skeleton.Data()->Name : "";
  }
  // Belongs to the shown scene, so it must not be used once the figure is destroyed.
  SkeldaAnimationController* Controller = nullptr;
};

TEST_F(SkeldaTest, PagesAreMatchedByNameAndANewSkeletonReplacesTheOneBefore) {
  int ready = 0;
  Controller->SetOnSkeldaAnimationReady([&] { ++ready; });
  EXPECT_EQ(Load(Shipped("padlock")), "padlock");

  OfferPicture("front");  // arrives after the page that is in memory
  // The face lies on the page "front", which comes first in the atlas but arrives last. Pairing
  // pages by order of arrival would put the face on padlock_page.
  Offer("hero_atlas_txt", {200, Pack("hero_atlas.txt", "page front\nface 0 0 8 8\npage padlock_page\nhat 0 0 99 99")});
  Offer("hero_json",
        {200, Pack("hero.json", R"({"bones": {"b": {}}, "slots": {"face": {"bone": "b", "region": "face"}}})")});
  const auto hero = std::make_shared<SkeldaAssetData>(SkeldaAssetData::FromAttr(JsonAttrParser::SimpleParse(
      R"({"json": "hero", "atlas": "hero_atlas", "textures": ["front", "padlock_page"]})")));
  EXPECT_FALSE(hero->AreAllAssetsDownloaded(*Client));
  hero->PreDownloadAssets(*Client);
  Settle();
  EXPECT_TRUE(hero->AreAllAssetsDownloaded(*Client));
  EXPECT_EQ(Load(hero), "hero");
  EXPECT_EQ(Load(hero), "hero");
  // Three loads but two calls: asking again for the hero that is already shown does not announce
  // it anew.
  EXPECT_EQ(ready, 2);

  const auto renderers = Find("Figure").GetComponentsInChildren<Engine::SkeletonRenderer>();
  // A single renderer shows that the padlock's was removed and that the second load of the hero
  // added none.
  ASSERT_EQ(renderers.size(), 1u);
  EXPECT_EQ(renderers[0]->Skeleton.Pose().Slots.at(0).Region->Picture->Name, "front");
}

TEST_F(SkeldaTest, TheDefaultIsShownForWhatDoesNotArriveOrIsBroken) {
  Offer("broken_json", {200, Pack("broken.json", "{\"bones\": {\n\"arm\": {\"parent\": \"ghost\"}}}")});
  Offer("gone_json", {404});
  const std::pair<const char*, const char*> cases[] = {
      {"", "Path is null"},  // fails inside the call
      {"gone", "Assets are not correct. Check: gone , padlock_atlas , padlock_page "},
      {"broken", "Could not load: broken, line 2: there is no bone \"ghost\""}};
  for (const auto& [json, problem] : cases) {
    const auto data = Shipped("padlock");
    // Only the json is exchanged; the atlas and the page stay good, so the failure comes from this
    // one part.
    data->Json = json;
    EXPECT_EQ(Load(data), "placeholder");
    EXPECT_TRUE(Mentions(TakeLog(), problem));
  }

  // The fallback is missing too, so the graphic ends up disabled. It has no pages, which leaves
  // the gap at the end of the message below.
  EXPECT_EQ(Load(Shipped("unknown"), std::make_shared<SkeldaAssetData>(SkeldaAssetData{"gone", "padlock_atlas"})), "");
  EXPECT_TRUE(
      Mentions(TakeLog(), "Could not recover. Assets for default are not correct. Check: gone , padlock_atlas ,  "));

  // Calls the loader directly, because Load would look for the figure after it has been destroyed.
  Find<SkeldaLoader>("Figure").LoadAsset(Shipped("unknown"), Shipped("placeholder"));
  Engine::DestroyNow(&Find("Figure"));
  Settle();
  EXPECT_FALSE(Mentions(TakeLog(), "Assets are not correct"));
}

// The new json and atlas are fine, but the new page is rubbish. As each part depends on all three,
// one bad part must keep the others from being used with shipped ones.
TEST_F(SkeldaTest, NewPartsAreNeverShownWithTheOldPageOfABrokenOne) {
  const std::pair<const char*, std::string> parts[] = {
      {"padlock_json", Pack("padlock.json", R"({"bones": {"b": {}}})")},
      {"padlock_atlas_txt", Pack("padlock_atlas.txt", "page padlock_page\nbody 0 0 8 8")},
      {"padlock_page_png", Pack("padlock_page.png", "rubbish")}};
  std::string rows;
  for (const auto& [bundle, content] : parts) {
    Server.Answer(std::string("/basegame/ios/2/") + bundle, {{200, content}});
    rows += std::string(R"({"version": 2, "name": ")") + bundle +
            R"(", "dependencies": ["padlock_json", "padlock_atlas_txt", "padlock_page_png"]},)";
  }
  Configure(rows);
  EXPECT_EQ(Load(Shipped("padlock")), "placeholder");
  EXPECT_EQ(Load(Shipped("padlock")), "padlock");
  // The new json has just the bone "b", so finding the shackle proves that the shipped skeleton is
  // back as a whole.
  EXPECT_TRUE(Find<Engine::SkeletonGraphic>("Figure").Skeleton.Data()->FindBone("shackle"));
  TakeProblems();
}

TEST_F(SkeldaTest, ASequencePlaysAnimationsWaitsAndCallbacksInOrder) {
  Load(Shipped("padlock"));
  std::string story;
  const auto say = [&](const char* word) { return [&story, word] { story += word; }; };
  // Queued before anything is played, so the Play below drops it and its callback is not heard.
  Controller->DoAnimation("openning", false, 0).DoCallback(say("never "));
  // An unknown animation takes no time, so the callback after it runs without delay.
  Controller->Play("Unlock").DoAnimation("unknown", false, 0).DoCallback(say("begun "));
  Controller->DoAnimation("openning", false, 0.2f).DoCallback(say("open ")).DoWait(5).DoCallback(say("late "));
  Engine::Routine waiting = Controller->WaitForCompletion();
  // Stops 0.1 before the animation ends; the next 0.2 carry it 0.1 past the end, and "open " comes
  // in between.
  Pass(Controller->GetAnimationDuration("openning") - 0.1);
  EXPECT_EQ(story, "begun ");
  Pass(0.2);
  EXPECT_EQ(story, "begun open ");
  const Engine::Skeleton& skeleton = Find<Engine::SkeletonGraphic>("Figure").Skeleton;
  EXPECT_GT(skeleton.Pose().Bones[*skeleton.Data()->FindBone("shackle")].Rotation, 10);
  EXPECT_TRUE(waiting.MoveNext());

  // Playing something else does not lose the callbacks of the running sequence: "late " comes at
  // once, although the wait of 5 is not over.
  Controller->Play("Next");
  EXPECT_EQ(story, "begun open late ");
  // The waiting routine notices the end of its sequence within the next two frames, not inside
  // Play itself.
  Frames(2);
  EXPECT_FALSE(waiting.MoveNext());
}

}  // namespace
}  // namespace Veltrane
