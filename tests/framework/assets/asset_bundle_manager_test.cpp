/*
 * Checks which copy of an asset bundle the client serves, when it downloads one and how it reports
 * a failure. Entries are announced with Configure, Offer or OfferPicture, Load then pumps the
 * client until the operation is done, and the error text or the taken problems are compared. Loads
 * add references to a bundle, so a test about unloading has to balance them by hand. Taking
 * problems, log lines or requests also empties them, so a later take sees just what came in
 * between.
 */
#include "engine/scene/scene.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/assets/downloads/bundle_preload_manager.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "tests/support/framework/bundle_test.h"

namespace Veltrane {
namespace {

using Testing::Mentions;

using Engine::Picture;
using Names = std::vector<std::string>;

struct BundleClientTest : Testing::BundleTest {
  // Null for a name without a usable entry, so dereference the result only for names that are
  // known to be listed.
  const AssetBundleParsedData* Entry(const std::string& name) const { return Client->GetAssetBundleParsedData(name); }
  /// The error of loading a picture; empty when it arrives.
  std::string Load(const std::string& name) {
    // The bundle is named after the picture with "_png" added, while the asset inside it keeps the
    // bare name.
    const auto operation = Client->LoadAssetAsync(name + "_png", name, Engine::Type::Of<Picture>());
    EXPECT_TRUE(Until([&] { return operation->IsDone(); }));
    // The picture is dropped. The call comes before the error is read, so that an error found
    // while taking the asset out would be returned too.
    operation->GetAsset<Picture>();
    return operation->Error;
  }
};

// Of the rows without a usable name or version, only the path is reported; "vague", the nameless
// row and the bare 7 are dropped without a word.
TEST_F(BundleClientTest, OnlyNewerRemoteEntriesCountAndBadRowsDoNoHarm) {
  Configure(R"({"name": "theme_coast_png", "version": 1}, {"name": "theme_dunes_png", "version": "3"},
               {"name": "theme_dunes_png", "version": 9}, {"name": "vague", "version": "new"}, {"version": 4}, 7,
               {"name": "../escape", "version": 2},
               {"name": "a", "version": 1, "dependencies": ["b", "nowhere", "vague"]},
               {"name": "b", "version": 1, "dependencies": ["c"]}, {"name": "c", "version": 1, "dependencies": ["a"]})");
  EXPECT_EQ(TakeProblems().size(), 2u);  // the repeated name and the path
  EXPECT_FALSE(Entry("theme_coast_png")->RemoteIsNewest);
  EXPECT_TRUE(Entry("theme_dunes_png")->RemoteIsNewest);
  // The version comes as the string "3" and is read as a number. The later row with 9 loses, so
  // the first row of a name counts.
  EXPECT_EQ(Entry("theme_dunes_png")->Version, 3);
  EXPECT_FALSE(Entry("vague") || Entry("../escape"));
  // Dependencies are followed to the end: a needs b, b needs c, and c needs a again. The circle
  // stops there and a bundle is not listed under itself. The unlisted "nowhere" and the dropped
  // "vague" are left out.
  EXPECT_EQ(Entry("a")->Dependencies, (Names{"b", "c"}));
  EXPECT_EQ(Entry("c")->Dependencies, (Names{"a", "b"}));

  // An empty name counts as downloaded, so nobody waits for a picture that was not asked for.
  EXPECT_TRUE(Client->IsPngDownloaded("") && Client->IsPngDownloaded("theme_coast"));
  // Both hold at once: the shipped copy can be shown, and a newer one is still to be fetched.
  EXPECT_TRUE(Client->IsPngDownloaded("theme_dunes") && Client->NeedsDownload("theme_dunes_png"));
  EXPECT_FALSE(Client->IsAssetBundleDownloaded("b") || Client->IsPngDownloaded("unknown"));
  EXPECT_EQ(TakeProblems(), Names{"Bundle unknown_png not present in bundle_data config"});
}

// Three calls give three problems: first there is no file, then the JSON breaks off, then it is an
// array where an object is needed.
TEST_F(BundleClientTest, AMissingOrBrokenShippedCatalogueIsLogged) {
  Client->SetupLocal(Folder);
  for (const char* text : {"{\"local_bun", "[]"}) {
    Engine::WriteFile(Folder / "local_bundle_data.json", text);
    Client->SetupLocal(Folder);
  }
  EXPECT_EQ(TakeProblems().size(), 3u);
}

TEST_F(BundleClientTest, TheLastReferenceUnloadsABundle) {
  EXPECT_EQ(Load("prize_gift"), "");
  // Load has already taken one reference and this takes the second, so the first unload below must
  // leave the bundle in memory.
  Client->LoadAssetBundle("prize_gift_png");
  Client->UnloadAssetBundle("prize_gift_png");
  EXPECT_TRUE(Client->IsAssetBundleLoaded("prize_gift_png"));
  Client->UnloadAssetBundle("prize_gift_png");
  EXPECT_FALSE(Client->IsAssetBundleLoaded("prize_gift_png"));
  EXPECT_EQ(Load("prize_gift"), "");
}

TEST_F(BundleClientTest, NothingWaitsForABundleThatCannotCome) {
  EXPECT_EQ(Load("unknown"), "Failed parsing bundle unknown_png");

  Configure(R"({"name": "hat_png", "version": 2}, {"name": "hero_png", "version": 2, "dependencies": ["hat_png"]})");
  OfferPicture("hat");
  OfferPicture("hero");
  Network->IsOffline = true;
  // This request is still under way when Load asks for the same bundle, so both meet the same
  // refusal.
  Client->DownloadPngAsyncRequestAndForget("hero");
  EXPECT_TRUE(Mentions(Load("hero"), "but you are offline"));
  Settle();
  // The dependency is refused under its own name, besides the bundle that needs it.
  EXPECT_TRUE(Mentions(TakeLog(), "Tried to download asset bundle 'hat_png', but you are offline"));

  Network->IsOffline = false;  // the refusal is forgotten, and the name is free
  Client->DownloadPngAsyncRequestAndForget("hero");
  Settle();
  EXPECT_TRUE(Client->IsAssetBundleLoaded("hero_png"));
  Client->UnloadAssetBundle("hat_png");  // a loaded bundle starts the dependency that it lacks
  EXPECT_EQ(Load("hero"), "");
  // One request for the hat and one for the hero: the offline attempts sent none, and the hat that
  // was unloaded came back without asking the server again.
  EXPECT_EQ(Server.TakeRequests().size(), 2u);

  const auto operation = Client->LoadAssetAsync("prize_gift_png", "prize_gift", Engine::Type::Of<Picture>());
  // Disposing of the client ends operations that are still open, so whoever waits for one is not
  // left hanging.
  Client->Dispose();
  EXPECT_TRUE(operation->IsDone());
}

// Each version keeps its own list of dependencies. Version 2 of the hero needs the cape and
// version 1 needs the hat, so going back to version 1 must also go back to its list.
TEST_F(BundleClientTest, AVersionThatLacksADependencyGivesWayToTheShippedOneWithItsOwn) {
  for (const std::string name : {"hero", "hat"})
    Engine::WriteFile(Folder / "shipped/ios" / (name + "_png"), PackPicture(name));
  Engine::WriteFile(Folder / "shipped/local_bundle_data.json", R"({"local_bundle_data": [
      {"name": "hero_png", "version": 1, "dependencies": ["hat_png"]}, {"name": "hat_png", "version": 1}]})");
  Client->SetupLocal(Folder / "shipped");
  // The cape is listed but gets no answer from the server. The hero and the hat do arrive in
  // version 2, yet neither can be used without it.
  Configure(R"({"name": "hero_png", "version": 2, "dependencies": ["cape_png"]}, {"name": "cape_png", "version": 2},
               {"name": "hat_png", "version": 2, "dependencies": ["cape_png"]})");
  Server.Answer("/basegame/ios/2/hero_png", {{200, PackPicture("hero")}});
  Server.Answer("/basegame/ios/2/hat_png", {{200, PackPicture("hat")}});
  EXPECT_EQ(Load("hero"), "");
  EXPECT_EQ(Load("hat"), "");
  TakeProblems();
}

// The hat is not in the add-on's own catalogue, only on the server. A local hero that depends on
// it cannot replace the failed download, so the error has to come through.
TEST_F(BundleClientTest, AnAddOnThatNeedsADownloadedBundleIsNoStandIn) {
  OfferPicture("hat");
  Engine::WriteFile(Folder / "add-on/local_bundle_data.json", R"({"local_bundle_data": [
      {"name": "hero_png", "version": 1, "dependencies": ["hat_png"]}]})");
  Client->SetupLocal(Folder / "add-on");
  Offer("hero_png", {404});
  EXPECT_TRUE(Mentions(Load("hero"), "Failed downloading bundle hero_png"));
}

TEST_F(BundleClientTest, BundlesServeTogetherUntilNewerOnesAreThere) {
  // Announces both bundles in one version. Whether the server has that version is decided
  // separately by offer.
  const auto logIn = [&](int version) {
    Configure(Engine::Format(R"({"name": "hero_png", "version": {0}, "dependencies": ["hat_png"]},
                                {"name": "hat_png", "version": {0}})",
                             version));
  };
  const auto offer = [&](int version, const std::string& name) {
    Server.Answer(Engine::Format("/basegame/ios/{0}/{1}_png", version, name), {{200, PackPicture(name)}});
  };
  // The reference does not keep the bundle alive: it turns false once the bundle is destroyed,
  // which the last checks rely on.
  const auto loaded = [&](const std::string& name) {
    std::string error = Load(name);
    const LoadedAssetBundle* bundle = Client->GetLoadedAssetBundle(name + "_png", error);
    EXPECT_TRUE(bundle) << error;
    return Engine::Ref(bundle ? bundle->AssetBundle() : nullptr);
  };
  for (const char* name : {"hero", "hat"}) offer(2, name);
  logIn(2);
  const auto hero = loaded("hero"), hat = loaded("hat");

  // Only the hat exists in version 3. The hero stays the version 2 object, while a load of the hat
  // itself gives the new one, so two hats are in memory.
  offer(3, "hat");
  logIn(3);
  EXPECT_EQ(loaded("hero"), hero);
  EXPECT_NE(loaded("hat"), hat);
  logIn(3);
  EXPECT_EQ(loaded("hero"), hero);
  EXPECT_TRUE(hat) << "the hero's own is kept with it";

  for (const char* name : {"hero", "hat"}) offer(4, name);
  // Now both are replaced, but the old hero outlives the change. It is the following login that
  // lets go of the old pair.
  logIn(4);
  EXPECT_NE(loaded("hero"), hero);
  EXPECT_TRUE(hero);
  logIn(5);
  EXPECT_FALSE(hero || hat) << "nobody can get them any more";
}

TEST_F(BundleClientTest, AFailureStaysUntilTheClientIsMadeAnewAndADamagedCopyIsFetchedAgain) {
  Offer("hero_png", {500});
  EXPECT_TRUE(
      Mentions(Load("hero"), "Failed downloading bundle hero_png from " + Server.Url("/basegame/ios/2/hero_png")));
  OfferPicture("hero");
  // The server could deliver by now, but this client remembers the failure and does not ask again.
  EXPECT_NE(Load("hero"), "");
  Settle();

  // Puts the first 40 bytes of the bundle where the client keeps version 2 of it, so the new
  // client finds a copy that cannot be read.
  Engine::WriteFile(Engine::Paths::Cache() / "bundles/hero_png/2", PackPicture("hero").substr(0, 40));
  Restart(Server.Url(""));
  OfferPicture("hero");
  EXPECT_EQ(Load("hero"), "");

  Restart("");
  OfferPicture("hat");
  EXPECT_TRUE(Mentions(Load("hat"), "No server address is set"));
}

TEST_F(BundleClientTest, OfTenRequiredBundlesNeverMoreThanTwoAreOnTheirWay) {
  std::string required;
  // The letters run from a to j, which makes ten bundles.
  for (char letter = 'a'; letter < 'k'; ++letter) {
    OfferPicture({letter});
    required += std::string(R"({"name": ")") + letter + R"(_png"},)";
  }
  Configure("", required);
  int asked = 0;
  EXPECT_TRUE(Until([&] {
    // Requests are added up over the polls because taking them empties the list. With 3 bundles
    // loaded, for example, at most 5 may have been asked for.
    int loaded = 0;
    for (char letter = 'a'; letter < 'k'; ++letter) loaded += Client->IsAssetBundleLoaded(letter + std::string("_png"));
    asked += static_cast<int>(Server.TakeRequests().size());
    EXPECT_LE(asked - loaded, 2);
    EXPECT_LE(Client->NumberOfInProgressOperations(), 6);  // two downloads, their waiters, and those of the last two
    return loaded == 10;
  }));
  // Exactly ten, so no bundle was requested twice.
  EXPECT_EQ(asked, 10);
}

TEST_F(BundleClientTest, ASceneComesOutOfABundle) {
  Offer("party_json", {200, Pack("party.json", R"({ "/Cake": {} })")});
  std::string errors;
  // The bundle holds a scene for the first name only. Both errors go into one string, so the
  // comparison shows that the party added none.
  for (const char* level : {"party", "funeral"}) {
    Client->CoroutineRunner->StartCoroutine(
        Client->LoadLevelAsyncRequest("party_json", level, LoadSceneBundleMode::Additive,
                                      [&](AssetBundleLoadLevelOperation& operation) { errors += operation.Error; }));
  }
  Settle();
  EXPECT_EQ(errors, "LoadSceneAsync loading failed.");
  ASSERT_TRUE(Engine::Scenes::Get().FindObject("Cake"));
  EXPECT_EQ(Engine::Scenes::Get().FindObject("Cake")->Scene()->Name, "party");
}

TEST_F(BundleClientTest, ADownloaderServesFromMemoryAtOnceAndCanBeCancelled) {
  std::string story;
  BundleDownloader<Picture> downloader;
  // All calls share one downloader, and a new call takes the place of the one that is still open.
  const auto fetch = [&](const std::string& name, bool local) {
    downloader.DownloadBundle(
        name, "_png", [&](const auto& picture) { story += picture->Name + " "; }, [&] { story += "error "; }, local);
  };
  fetch("prize_gift", true);
  fetch("prize_medal", false);
  fetch("prize_gift", false);  // replaces the one before
  Settle();
  fetch("prize_gift", true);
  fetch("", false);
  // The first local call fails since nothing is in memory yet. The medal is replaced and leaves no
  // trace, the gift arrives in Settle, the second local call answers before any further Settle,
  // and the empty name fails.
  EXPECT_EQ(story, "error prize_gift prize_gift error ");
  EXPECT_EQ(TakeProblems(), Names{"Path is null (Picture)"});

  // A dot in the picture's name is an underscore in the bundle's name, while the asset inside
  // keeps its dot.
  Offer("a_b_png", {200, PackPicture("a.b")});
  fetch("a.b", false);
  Settle();
  EXPECT_TRUE(story.ends_with("a.b "));
  EXPECT_EQ(TakeProblems(), Names{"Bundle a.b_png not present in bundle_data config"});
}

TEST_F(BundleClientTest, ThePreloadQueueGoesOnAfterEveryKindOfFailureAndCachesNoneOfThem) {
  // Makes the reply that is delayed by 600 count as a failure soon, instead of holding up the
  // queue.
  Engine::DownloadCache::Get().SetActivityTimeout(2);
  const std::vector<std::pair<std::string, Testing::HttpServer::Reply>> failures{
      {"missing", {404}},
      {"failing", {500}},
      {"cut", {.Body = PackPicture("cut"), .Breaks = true}},
      {"silent", {.Body = PackPicture("silent"), .Delay = 600}},
      {"rubbish", {200, "<html>"}}};
  const auto preloader = std::make_shared<BundlePreloadManager>();
  for (const auto& [name, reply] : failures) {
    Offer(name + "_png", reply);
    preloader->AddBundleToQueue(name, "_png");
  }
  OfferPicture("last");
  // The repeated name and the shipped picture must not disturb the queue either; the shipped one
  // is not queued at all.
  for (const char* name : {"last", "last", "prize_gift"}) preloader->AddBundleToQueue(name, "_png");
  EXPECT_FALSE(preloader->IsBundleInQueue("missing") || preloader->IsBundleInQueue("prize_gift"));

  // The last picture was added after the five failures, so its arrival shows that the queue got
  // past them.
  ASSERT_TRUE(Until([&] { return Client->IsPngDownloaded("last"); }));
  const std::string log = TakeLog();
  for (const auto& [name, reply] : failures) {
    EXPECT_TRUE(Mentions(log, "=BundlePreloadManager=OnPreload Bundle Fail==" + name));
    EXPECT_FALSE(Client->IsPngDownloaded(name));
  }
}

TEST_F(BundleClientTest, PicturesAreFetchedAheadWhateverTheirNames) {
  // In the address the dot has become an underscore, the space %20 and the ñ its two UTF-8 bytes.
  // The packed picture keeps the name with the dot.
  for (const std::string sea : {"north", "south"})
    Server.Answer("/basegame/ios/2/" + sea + "_sea%20%C3%B1_png", {{200, PackPicture(sea + ".sea ñ")}});
  Configure(R"({"version": 2, "name": "north_sea ñ_png"}, {"version": 2, "name": "south_sea ñ_png"})");
  const auto preloader = std::make_shared<BundlePreloadManager>();
  preloader->AddBundleToQueue("north.sea ñ", "_png");
  Client->DownloadPngAsyncRequestAndForget("south.sea ñ");
  Settle();
  EXPECT_TRUE(Client->IsPngDownloaded("north.sea ñ") && Client->IsPngDownloaded("south.sea ñ"));
  EXPECT_EQ(TakeProblems(), Names{"Bundle north.sea ñ_png not present in bundle_data config"});
}

}  // namespace
}  // namespace Veltrane
