/*
 * Packs assets into a bundle in memory, reads them back, and then fetches bundles from a local
 * test server through the download cache. The bundle tests damage the packed bytes in many places
 * and expect a null result. Downloads and asynchronous opening move on while frames run, so a test
 * has to run frames before it looks at the outcome. The cache keeps its files by name and version,
 * and the counts of server requests show whether a bundle came from there.
 */
#include "engine/files/asset_bundle.h"

#include <zlib.h>

#include <chrono>

#include "engine/files/download_cache.h"
#include "engine/files/resources.h"
#include "tests/support/engine_test.h"
#include "tests/support/http_server.h"

namespace Engine {
namespace {

struct Price : Asset {
  static void Describe(TypeBuilder<Price>& type) { type.Base<Asset>().Field("coins", &Price::Coins); }
  int Coins = 0;
};

struct AssetBundleTest : Testing::EngineTest {
  // The long run of one letter shows whether the content is compressed, and the dot in v1.0 that
  // only the last extension is cut from a name. The refused name must leave the writer usable,
  // since Finish still follows.
  static std::string Packed() {
    AssetBundleWriter writer;
    writer.Add("texts/v1.0.txt", std::string(100000, 'a'));
    writer.Add("Hero.json", R"({ "coins": 3 })");
    writer.Add("empty.txt", "");
    EXPECT_THROW(writer.Add("../out.txt", ""), std::invalid_argument);
    return writer.Finish();
  }
};

TEST_F(AssetBundleTest, AssetsAreReadLikeThoseOfContent) {
  const std::string bytes = Packed();
  EXPECT_LT(bytes.size(), 1000u);
  WriteFile(Folder / "bundle", bytes);
  const auto opening = AssetBundle::OpenAsync(Folder / "bundle");
  EXPECT_FALSE(opening->IsDone());
  Frames();
  auto bundle = opening->Get<AssetBundle>();
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Load<TextAsset>("texts/v1.0")->Text.size(), 100000u);
  EXPECT_EQ(bundle->Load<TextAsset>("empty")->Text, "");
  EXPECT_FALSE(bundle->Load<Price>("texts/v1.0"));
  EXPECT_FALSE(bundle->Load<TextAsset>("other"));
  const auto price = bundle->Load<Price>("hero");
  EXPECT_EQ(price->Name, "Hero");
  EXPECT_EQ(bundle->Load<TextAsset>("hero")->Text, R"({ "coins": 3 })") << "another type, another asset";
  EXPECT_EQ(bundle->Load<Price>("hero"), price) << "shared while someone has it";
  // The asset has to outlive the bundle it was read from.
  bundle = nullptr;
  EXPECT_EQ(price->Coins, 3);
}

TEST_F(AssetBundleTest, ABrokenOneIsRefused) {
  const std::string bytes = Packed();
  EXPECT_TRUE(AssetBundle::Read(bytes));
  EXPECT_FALSE(AssetBundle::Open(Folder / "missing"));
  EXPECT_FALSE(AssetBundle::Read(bytes + "x"));
  // Every shorter piece and one flipped bit in every byte must be noticed by Read itself, before
  // any asset is asked for.
  for (std::size_t at = 0; at < bytes.size(); ++at) {
    EXPECT_FALSE(AssetBundle::Read(bytes.substr(0, at))) << at;
    std::string changed = bytes;
    changed[at] ^= 4;
    EXPECT_FALSE(AssetBundle::Read(changed)) << at;
  }
  AssetBundleWriter bomb;
  // One byte more than 64 MiB when unpacked. Reading the bundle still succeeds; the limit takes
  // effect when the asset is loaded, and that is the one problem reported.
  bomb.Add("a.txt", std::string((64 << 20) + 1, 'a'));
  EXPECT_FALSE(AssetBundle::Read(bomb.Finish())->Load<TextAsset>("a"));
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(AssetBundleTest, ANameThatWouldLeaveItsFolderIsRefused) {
  std::string bytes = Packed();
  const std::size_t begin = 16, end = bytes.find(']') + 1;  // the index, behind its size and checksum
  // Puts a new name into the index and renews the checksum, lowest byte first, so that a refusal
  // is due to the name and not to a wrong sum. Both names must have the same length, or end would
  // no longer fit. The second call builds on the bytes left by the first.
  const auto change = [&](const std::string& from, const std::string& to) {
    bytes.replace(bytes.find(from), from.size(), to);
    const auto checksum = ::crc32_z(0, reinterpret_cast<const Bytef*>(&bytes[begin]), end - begin);
    for (int i = 0; i < 4; ++i) bytes[12 + i] = static_cast<char>(checksum >> (8 * i));
    return AssetBundle::Read(bytes);
  };
  EXPECT_TRUE(change("empty", "other"));
  EXPECT_FALSE(change("other", "../up"));
}

struct DownloadCacheTest : Testing::EngineTest {
  // Gives up after 20 seconds instead of hanging. A failed ASSERT leaves just this function; the
  // test that called it goes on.
  void Finish(const BundleDownload& download) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!download.IsDone() && std::chrono::steady_clock::now() < end) Frames();
    ASSERT_TRUE(download.IsDone());
  }
  std::string Bundle(const std::string& text) {
    AssetBundleWriter writer;
    writer.Add("text.txt", text);
    return writer.Finish();
  }
  Testing::HttpServer Server;
  DownloadCache& Cache = DownloadCache::Get();
};

TEST_F(DownloadCacheTest, ABundleIsFetchedOnceAVersion) {
  Server.Answer("/1/hero", {{200, Bundle("one")}});
  Server.Answer("/2/hero", {{200, Bundle("two")}});
  const auto first = Cache.Fetch(Server.Url("/1/hero"), 1);
  Finish(*first);
  EXPECT_EQ(first->ResponseCode(), 200);
  EXPECT_TRUE(Cache.IsCached("hero", 1));
  EXPECT_FALSE(Cache.IsCached("hero", 2));
  const auto second = Cache.Fetch(Server.Url("/2/hero?again"), 2);
  Finish(*second);
  EXPECT_EQ(second->Bundle()->Load<TextAsset>("text")->Text, "two");

  const auto again = Cache.Fetch(Server.Url("/1/hero"), 1);
  EXPECT_TRUE(again->IsDone());
  // A code of 0 with no error means that the server was not asked.
  EXPECT_EQ(again->ResponseCode(), 0);
  EXPECT_EQ(again->Error(), "");
  EXPECT_EQ(again->Bundle()->Load<TextAsset>("text")->Text, "one");
  EXPECT_EQ(Server.TakeRequests().size(), 2u);

  // A damaged file in the cache must not be served; it is fetched again, which costs one request.
  WriteFile(Paths::Cache() / "bundles/hero/1", "cut off");
  const auto mended = Cache.Fetch(Server.Url("/1/hero"), 1);
  Finish(*mended);
  EXPECT_TRUE(mended->Bundle());
  EXPECT_EQ(Server.TakeRequests().size(), 1u);
}

TEST_F(DownloadCacheTest, WhatFailsIsNotKept) {
  Server.Answer("/page", {{200, "<html>"}});
  const auto page = Cache.Fetch(Server.Url("/page"), 1), missing = Cache.Fetch(Server.Url("/missing"), 1);
  Finish(*page);
  Finish(*missing);
  // The transfer itself went well, so there is no error although no bundle came of it. Callers
  // have to look at both.
  EXPECT_EQ(page->Error(), "");
  EXPECT_FALSE(page->Bundle());
  EXPECT_EQ(missing->ResponseCode(), 404);
  EXPECT_NE(missing->Error(), "");
  EXPECT_NE(Cache.Fetch(Server.Url("/.."), 1)->Error(), "");
  EXPECT_FALSE(Cache.IsCached("..", 1));
  EXPECT_EQ(Cache.Size(), 0u);
}

TEST_F(DownloadCacheTest, TheOnesNotUsedForLongestGo) {
  const std::string bundle = Bundle("text");
  Cache.SetLimit(bundle.size() * 2);
  // There is room for two. Fetching a again makes b the one unused for longest, so b goes when c
  // arrives.
  for (const char* name : {"a", "b", "a", "c"}) {
    Server.Answer(std::string("/") + name, {{200, bundle}});
    Finish(*Cache.Fetch(Server.Url(std::string("/") + name), 1));
  }
  EXPECT_TRUE(Cache.IsCached("a", 1));
  EXPECT_FALSE(Cache.IsCached("b", 1));
  EXPECT_TRUE(Cache.IsCached("c", 1));
}

}  // namespace
}  // namespace Engine
