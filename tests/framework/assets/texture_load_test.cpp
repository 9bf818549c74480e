/*
 * Checks which picture ends up on an image: the newer one from the server, the shipped one, a
 * default, or none. Load starts a request with a spinner and notes its outcome in Story, and Shown
 * and IsNewer read the result from the image itself. Several requests may aim at one image, and
 * then only the newest may change it or call back. Time matters too, since a slow server may hold
 * back a shipped picture only for the client's patience.
 */
#include "framework/assets/textures/texture_load_controller.h"
#include "tests/support/framework/bundle_test.h"

namespace Veltrane {
namespace {

using Testing::Mentions;

struct TextureLoadTest : Testing::BundleTest {
  TextureLoadTest() { Open(); }
  // Shows a new screen and points Screen and Image at it. Loads into an earlier screen can still
  // finish and write to Story, which the tests with a silent server use to have several images at
  // work at once.
  void Open() {
    Screen = &Show(
        R"({ "/Image": { "rect": "center 600x300", "Image": {} }, "/Raw": { "RawImage": { "color": "#00000000" } },
                        "/World": { "SpriteRenderer": {} } })");
    Image = &Find<Engine::Image>("Image");
  }
  /// With a spinner, and callbacks that write the story.
  void Load(const std::string& name, const std::string& defaultPath = "", bool fromResources = false) {
    TextureLoadManager::LoadTexture(name, *Image,
                                    {.Spinner = ShowSpinner::True,
                                     .OnSuccess = [this, name] { Story += "+" + name; },
                                     .OnError = [this, name] { Story += "-" + name; },
                                     .FromResources = fromResources,
                                     .DefaultPath = defaultPath});
  }
  // Empty both for a disabled image and for one without a sprite.
  std::string Shown() const { return Image->IsEnabled() && Image->Sprite ? Image->Sprite->Picture->Name : ""; }
  // Offered pictures are 8 pixels wide and the shipped ones are not, so the width tells them
  // apart. The image must have a sprite.
  bool IsNewer() const { return Image->Sprite->Picture->Width() == 8; }
  const char* Served(const std::string& name) {
    Load(name);
    Settle();
    // The name is compared first, so the width is read only when a sprite is there.
    return Shown() != name ? "none" : IsNewer() ? "newer" : "shipped";
  }
  // The spinner may be missing or merely inactive; both count as not spinning.
  bool Spins() { return TryFind("Image/Spinner(Clone)") && Find("Image/Spinner(Clone)").IsActive(); }

  Engine::SceneObject* Screen = nullptr;
  Engine::Image* Image = nullptr;
  // One entry for each callback in the order they came, "+name" for success and "-name" for an
  // error.
  std::string Story;
};

TEST_F(TextureLoadTest, ShippedPicturesReachAllThreeKindsOfTargetWithoutARequest) {
  Load("prize_gift");
  TextureLoadManager::LoadTexture("prize_medal", Find<Engine::RawImage>("Raw"));
  TextureLoadManager::LoadTexture("prize_chest", Find<Engine::SpriteRenderer>("World"), {.Spinner = ShowSpinner::True});
  Settle();
  EXPECT_EQ(Shown(), "prize_gift");
  EXPECT_EQ(Find<Engine::RawImage>("Raw").Picture->Name, "prize_medal");
  EXPECT_EQ(Find<Engine::SpriteRenderer>("World").Sprite->Picture->Name, "prize_chest");
  EXPECT_TRUE(Server.TakeRequests().empty());
}

TEST_F(TextureLoadTest, ANewerPictureComesBehindASpinnerAndIsStillThereWithoutTheServer) {
  OfferPicture("theme_coast");
  Load("theme_coast");
  ASSERT_TRUE(Spins());
  // The image is 600 by 300, so the spinner takes half of its height.
  EXPECT_EQ(Find<Engine::RectTransform>("Image/Spinner(Clone)").Height(), 150);
  Frames();
  KeepPicture("spinner");
  Settle();
  EXPECT_FALSE(Spins());
  EXPECT_EQ(Image->Sprite->Picture->Width(), 8);

  Network->IsOffline = true;
  // Nothing can be fetched from this address, so the second time the wide picture has to come from
  // what the first client stored.
  Restart("http://127.0.0.1:1");
  Open();
  OfferPicture("theme_coast");
  Load("theme_coast");
  Settle();
  EXPECT_EQ(Story, "+theme_coast+theme_coast");
  EXPECT_EQ(Image->Sprite->Picture->Width(), 8);
}

TEST_F(TextureLoadTest, TheShippedPictureStandsInForANewerOneThatCannotBeHad) {
  Network->IsOffline = true;
  OfferPicture("theme_dunes");
  EXPECT_STREQ(Served("theme_dunes"), "shipped");
  Network->IsOffline = false;
  // Being offline is not remembered as a failure: the same client asks again as soon as there is a
  // connection.
  EXPECT_STREQ(Served("theme_dunes"), "newer");

  for (const int status : {404, 503}) {
    const std::string name = status == 404 ? "theme_coast" : "theme_peaks";
    Offer(name + "_png", {status});
    EXPECT_STREQ(Served(name), "shipped");
    OfferPicture(name);
    // The server has the picture by now, but the failure is too fresh for another attempt. After
    // 10 more seconds the 503 is forgiven and the 404 is not.
    EXPECT_STREQ(Served(name), "shipped");
    Pass(10);
    EXPECT_STREQ(Served(name), status == 404 ? "shipped" : "newer") << "only a server in trouble is asked again";
  }
  EXPECT_EQ(TakeProblems().size(), 3u);
}

TEST_F(TextureLoadTest, TheShippedPictureStandsInForANewerBundleWithoutAReadableOne) {
  for (const char* start : {"first", "later"}) {
    // This bundle can be read but holds a picture of another name, while the next one has the
    // right name and unreadable content.
    Offer("theme_coast_png", {200, Pack("theme_dunes.png", Engine::Picture(8, 8).EncodePng())});
    Offer("theme_peaks_png", {200, Pack("theme_peaks.png", "rubbish")});
    // The first name is asked for again at the end, to show that a known misfit adds no further
    // warning.
    for (const char* name : {"theme_coast", "theme_peaks", "theme_coast"}) {
      EXPECT_STREQ(Served(name), "shipped") << start << " start, " << name;
    }
    EXPECT_EQ(TakeProblems().size(), 3u) << "two warnings, and what is wrong with the rubbish";
    Restart(Server.Url(""));
    Open();
  }
  // One request for each bundle over both starts: the second start finds the stored bundles and
  // judges them anew without the server.
  EXPECT_EQ(Server.TakeRequests().size(), 2u);
}

TEST_F(TextureLoadTest, APictureThatWasLoadedStandsInForOneThatALaterLoginNames) {
  // The hero has no shipped copy, so from version 3 on nothing but the picture of version 2 can
  // stand in for it.
  const std::vector<std::string> names{"theme_coast", "hero"};  // a shipped one, and another
  for (const std::string& name : names) {
    OfferPicture(name);
    // Version 4 does arrive but cannot be read, which must not push out the good version 2.
    Server.Answer("/basegame/ios/4/" + name + "_png", {{200, Pack(name + ".png", "rubbish")}});
  }
  for (const char* version : {"2", "3", "4", "5"}) {  // the server has neither 3 nor 5
    for (const std::string& name : names) {
      Configure(Engine::Format(R"({"name": "{0}_png", "version": {1}})", name, version));
      Open();
      EXPECT_STREQ(Served(name), "newer") << name << " " << version;
      EXPECT_TRUE(Client->IsPngDownloaded(name)) << version;
    }
  }
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(TextureLoadTest, AServerThatIsSilentKeepsShippedPicturesBackForTwoSeconds) {
  Client->Patience = 2;
  const std::vector<std::string> names{"theme_coast", "theme_dunes", "theme_peaks", "theme_meadow"};
  for (const std::string& name : names) Offer(name + "_png", {.Body = PackPicture(name), .Delay = 600});
  const auto loadAll = [&] {
    for (const std::string& name : names) {
      // A screen of its own for each picture, or the later requests would replace the earlier ones
      // on one image.
      Open();
      Load(name);
    }
  };
  // Counts the successes and empties the story, so each count covers just the time since the last
  // one.
  const auto takeCount = [&] { return std::ranges::count(std::exchange(Story, ""), '+'); };
  loadAll();
  Pass(1.8);
  EXPECT_EQ(takeCount(), 0);
  // That makes 2.2 seconds, just over the patience of 2. All four come together, so they have
  // waited side by side and not in turn.
  Pass(0.4);
  EXPECT_EQ(takeCount(), 4);
  loadAll();
  EXPECT_EQ(takeCount(), 4) << "the next requests do not wait again";

  Server.Hurry();
  Settle();
  Open();
  Load(names[0]);
  // The late reply is not wasted: once it is in, the next load shows the newer picture.
  EXPECT_TRUE(IsNewer());
  TakeProblems();
}

TEST_F(TextureLoadTest, ALineOfSlowDownloadsKeepsAShippedPictureBackNoLonger) {
  Client->Patience = 2;
  std::string required;
  for (const std::string name : {"a", "b", "c", "d"}) {
    // The first two answer at once and the other two practically not at all, so the line of
    // downloads moves on once and then stands still.
    Offer(name + "_png", {.Body = PackPicture(name), .Delay = name < "c" ? 0.0 : 600.0});
    required += R"({"name": ")" + name + "_png\"},";
  }
  // Waits in real time for the server, up to 10,000 tries with a millisecond of sleep, and steps
  // the game by zero so that the patience does not run meanwhile.
  const auto await = [&](const std::function<bool()>& condition) {  // the game's time stands still meanwhile
    for (int tries = 0; tries < 10'000 && !condition(); ++tries) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Step(0);
    }
    return condition();
  };
  Configure("", required);
  Load("prize_gift");
  Step(0);
  Step(1.2);
  ASSERT_TRUE(await([&] { return Client->IsAssetBundleLoaded("a_png") && Client->IsAssetBundleLoaded("b_png"); }));
  EXPECT_EQ(Story, "");
  // 1.2 and 1.2 make 2.4, over the patience of 2, although the two open downloads have taken just
  // 1.2. The wait is measured from the request and does not start again with each download.
  Step(1.2);  // the other two are on their way for so long
  EXPECT_TRUE(await([&] { return Story == "+prize_gift"; }));
}

TEST_F(TextureLoadTest, AFailureEndsInTheDefaultPictureOrInTheErrorCallback) {
  Offer("gone_png", {404});
  Load("gone", "prize_gift");
  Settle();
  EXPECT_EQ(Shown(), "prize_gift");
  EXPECT_FALSE(Spins());
  EXPECT_TRUE(Mentions(TakeLog(), "Could not load gone, loading default prize_gift"));

  // The default is the picture that has just failed, so nothing is left to show and the error
  // callback runs.
  Load("unknown", "gone");
  Settle();
  EXPECT_EQ(Shown(), "");
  Load("prize_gift");  // its sprite is still there
  EXPECT_EQ(Shown(), "prize_gift");
  EXPECT_FALSE(Spins());
  // A default counts as success and is reported under the name that was asked for, hence "+gone".
  EXPECT_EQ(Story, "+gone-unknown+prize_gift");
  TakeProblems();
}

TEST_F(TextureLoadTest, TheNewestRequestWinsWhicheverWayItIsServed) {
  Load("prize_medal");
  Load("prize_gift");
  Settle();
  // The medal still arrives, but the image expects the gift by then, so it is logged and not
  // shown.
  EXPECT_EQ(TakeLog(), "Downloaded wrong texture: prize_medal, expected name was: prize_gift\n");

  Offer("gone_png", {404});
  // This would end in the default chest, but by the time the failure is known the medal has been
  // asked for, and a default must not replace it either.
  Load("gone", "prize_chest");
  Load("prize_medal");  // from memory
  Settle();
  EXPECT_EQ(Shown(), "prize_medal");
  TakeProblems();

  Load("prize_coins");
  Load("prize_medal");  // shown already
  Settle();
  EXPECT_EQ(Shown(), "prize_medal");

  Load("prize_trophy");
  Load("spinner", "", true);
  Settle();
  EXPECT_EQ(Shown(), "spinner");
  EXPECT_EQ(Image->Sprite->Pivot, Engine::Vec2());
  EXPECT_FALSE(Spins());
  // The overtaken requests are not here, neither as success nor as error: the first medal, gone,
  // the coins and the trophy.
  EXPECT_EQ(Story, "+prize_gift+prize_medal+prize_medal+spinner");
}

TEST_F(TextureLoadTest, AScreenClosedDuringItsDownloadsHearsOfNothing) {
  OfferPicture("hero");
  Offer("gone_png", {404});
  Load("hero");
  TextureLoadManager::LoadTexture("gone", Find<Engine::RawImage>("Raw"), {.OnError = [&] { Story += "error"; }});
  // Destroys both targets while their downloads are open. The callbacks must stay silent, although
  // one problem is still logged.
  Engine::DestroyNow(Screen);
  Settle();
  EXPECT_EQ(Story, "");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(TextureLoadTest, APreloadedPictureIsFetchedOnceAndAnAtlasSpriteOvertakesADownload) {
  OfferPicture("hero");
  TextureLoadManager::PreloadTexture("hero");
  Settle();
  EXPECT_EQ(Server.TakeRequests().size(), 1u);
  Load("hero");
  Settle();
  EXPECT_EQ(Shown(), "hero");
  EXPECT_TRUE(Server.TakeRequests().empty());

  const auto sprite = Image->Sprite;
  // The sprite gets a new name but keeps its picture, so Shown giving "hero" below means that the
  // sprite came from the atlas and the gift did not replace it.
  sprite->Name = "badge";
  const auto atlas = std::make_shared<Engine::Atlas>();
  atlas->Add(sprite);
  Load("prize_gift");
  TextureLoadManager::LoadTextureIfNoDefault("badge", *Image, {nullptr, atlas});
  Settle();
  EXPECT_EQ(Shown(), "hero");
  EXPECT_FALSE(Spins());
}

TEST_F(TextureLoadTest, AnOptionalImageIsSlicedAndTakesItsDefaultWhileOffline) {
  for (const bool offline : {false, true}) {
    Network->IsOffline = offline;
    // Offline the default is taken although the wanted picture is a shipped one.
    TextureLoadManager::LoadOptionalImage(*Image, "prize_gift", ShowSpinner::True, "prize_medal",
                                          Engine::Border{1, 2, 3, 4});
    // The image is empty until the request is served, so the second round does not go on showing
    // the picture of the first.
    EXPECT_EQ(Shown(), "");
    Settle();
    EXPECT_EQ(Shown(), offline ? "prize_medal" : "prize_gift");
    EXPECT_EQ(Image->Sprite->Border, (Engine::Border{1, 2, 3, 4}));
  }
}

TEST_F(TextureLoadTest, AGameWithoutABackendIsNotOffline) {
  Network->HasBackend = false;
  Offer("hero_png", {200, Pack("hero.png", "rubbish")});
  Load("hero");
  Settle();
  EXPECT_TRUE(Mentions(TakeLog(), "Asset bundle hero_png doesn't have the asset hero -> "));
  // With a backend and no connection this would give the medal; without a backend the wanted
  // picture is used.
  TextureLoadManager::LoadOptionalImage(*Image, "prize_gift", ShowSpinner::True, "prize_medal");
  Settle();
  EXPECT_EQ(Shown(), "prize_gift");
}

}  // namespace
}  // namespace Veltrane
