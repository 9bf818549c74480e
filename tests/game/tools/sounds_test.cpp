/*
 * Checks the shipped sounds by their samples and by the banks that refer to them. One test gathers
 * the clips that the groups of all banks name, compares them with the files that exist, and
 * measures loudness and the joins at both ends; the other starts each song of each playlist.
 */
#include "engine/sound/sounds.h"

#include <set>

#include "engine/files/resources.h"
#include "tests/support/engine_test.h"

namespace Zelkin {
namespace {

using Engine::Resources, Engine::SoundBank, Engine::SoundClip;

struct SoundsContentTest : Testing::EngineTest {
  // The folder lists clips beside banks, so the cast picks out the banks.
  std::vector<std::shared_ptr<SoundBank>> Banks() {
    std::vector<std::shared_ptr<SoundBank>> banks;
    for (const std::string& path : Resources::Get().List("sounds")) {
      if (auto bank = std::dynamic_pointer_cast<SoundBank>(Resources::Get().Load<Engine::Asset>(path)))
        banks.push_back(bank);
    }
    return banks;
  }
};

TEST_F(SoundsContentTest, EverySoundIsThereAndPleasant) {
  std::set<std::string> loops, used;
  for (const auto& bank : Banks()) {
    for (const auto& [name, group] : bank->Groups) {
      EXPECT_FALSE(group.Clips.empty()) << name;
      for (const std::string& clip : group.Clips) {
        used.insert("sounds/" + clip);
        // A clip is held to the rule for loops if its group loops or its bank plays as music.
        if (group.Loop || bank->Output == "Music") loops.insert("sounds/" + clip);
      }
    }
  }
  for (const std::string& path : Resources::Get().List("sounds")) {
    // Both sides must agree: a clip has to be used, and a path that is no clip, such as a bank,
    // must not be.
    const bool isClip = !Resources::Get().FileOf(path, Engine::Type::Of<SoundClip>()).empty();
    EXPECT_EQ(isClip, used.contains(path)) << path << " is never played";
  }
  for (const std::string& path : used) {
    const auto clip = Resources::Get().Load<SoundClip>(path);
    ASSERT_TRUE(clip) << path;
    const auto samples = clip->Samples();
    int peak = 0, step = 0;
    // Samples of two channels alternate, so the one before on the same channel is two places back,
    // and the loop starts at 2.
    for (std::size_t at = 2; at < samples.size(); ++at) {
      peak = std::max(peak, std::abs(samples[at]));
      step = std::max(step, std::abs(samples[at] - samples[at - 2]));
    }
    EXPECT_GT(peak, 1500) << path << " is hardly heard";
    EXPECT_LT(peak, 22000) << path << " is too loud beside others";
    for (const std::size_t side : {0, 1}) {
      const int first = samples[side], last = samples[samples.size() - 2 + side];
      if (loops.contains(path)) {
        // The jump from the last sample to the first may not exceed the largest step inside the
        // clip.
        EXPECT_LE(std::abs(first - last), step) << path << " clicks where it begins anew";
      } else {
        EXPECT_LT(std::max(std::abs(first), std::abs(last)), 30) << path << " clicks at an end";
      }
    }
  }
}

TEST_F(SoundsContentTest, EveryPlaylistPlays) {
  for (const auto& bank : Banks()) {
    for (const auto& [name, playlist] : bank->Playlists) {
      for (const std::string& song : playlist.Songs)
        EXPECT_TRUE(Engine::Sounds::Get().Play(song)) << name << ": " << song;
    }
  }
}

}  // namespace
}  // namespace Zelkin
