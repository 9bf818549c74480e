#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/sound/audio_mixer.h"

namespace Engine {

/// What plays under one name. Each time it is one of the clips, another than the last time.
struct SoundGroup {
  static void Describe(TypeBuilder<SoundGroup>& type);

  std::vector<std::string> Clips;  // files of content/sounds/, without extension
  float Volume = 1;
  float Vary = 0;  // each time the pitch is up to this share higher or lower
  bool Loop = false;
  int Limit = 4;  // so many at once; one more ends the oldest
};

enum class SongOrder { Listed, Shuffled };
void Describe(EnumBuilder<SongOrder>& values);

struct Playlist {
  static void Describe(TypeBuilder<Playlist>& type);

  std::vector<std::string> Songs;  // names of sound groups
  SongOrder Order = SongOrder::Listed;
  float CrossFade = 3;  // seconds
};

/// A designer's list of sounds. All banks below content/sounds/ are read; of two equal names the later file's counts.
///
///   { "class": "SoundBank", "mixer": "sounds/mixer", "output": "Sfx",
///     "groups": {
///       "btn_close": "tap_soft",                       // one clip, or a list of them
///       "sfx_coin": { "clips": ["coin_1", "coin_2"], "volume": 0.7, "vary": 0.02 } },
///     "playlists": { "Music_Menu": { "songs": ["m_menu_01", "m_menu_02"], "order": "Shuffled" } } }
class SoundBank : public Asset {
 public:
  static void Describe(TypeBuilder<SoundBank>& type);
  void OnLoaded() override;

  std::shared_ptr<AudioMixer> Mixer;
  std::string Output;  // the mixer's volume that all groups of this bank play through
  OrderedMap<std::string, SoundGroup> Groups;
  OrderedMap<std::string, Playlist> Playlists;
};

}  // namespace Engine
