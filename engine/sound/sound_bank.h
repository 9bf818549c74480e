#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/sound/audio_mixer.h"

namespace Engine {

/// The clips that play under one name. Each play picks one, avoiding the last one played.
struct SoundGroup {
  static void Describe(TypeBuilder<SoundGroup>& type);

  std::vector<std::string> Clips;  // files of content/sounds/, without extension
  float Volume = 1;
  float Vary = 0;  // random pitch variation, as a fraction up or down
  bool Loop = false;
  int Limit = 4;  // most instances at once; one more stops the oldest
};

enum class SongOrder { Listed, Shuffled };
void Describe(EnumBuilder<SongOrder>& values);

struct Playlist {
  static void Describe(TypeBuilder<Playlist>& type);

  std::vector<std::string> Songs;  // names of sound groups
  SongOrder Order = SongOrder::Listed;
  float CrossFade = 3;  // seconds
};

/// A designer's list of sounds. All banks under content/sounds/ are loaded; for duplicate names the later file wins.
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
