#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/math/random.h"
#include "engine/sound/music.h"
#include "engine/sound/playing_sound.h"
#include "engine/sound/speaker.h"

namespace Engine {

/// Kinds of haptic feedback.
enum class Haptic { Selection, Success, Warning, Failure, Light, Medium, Heavy };

/// Audio and haptics. Names are those of the groups in content/sounds/ (see SoundBank).
///
///   Sounds::Get().Play("btn_close");
///   _rain = Sounds::Get().Play("amb_light_rain");          // Ref<PlayingSound> _rain
///   if (_rain) _rain->Stop(1.5f);                          // that very one, fading
///   Sounds::Get().Music().Play("Music_Menu");
///   Sounds::Get().Feel(Haptic::Success);
///
/// Sounds follow the frame clock, with or without a speaker. An unknown name is logged once and plays nothing.
class Sounds : public Object {
 public:
  Sounds();
  static Sounds& Get();

  /// Opens the audio device, which may take a moment. Until then, or without a device, the game is silent.
  void OpenSpeaker() { _speaker.Open(); }
  void SetMuted(bool muted) { _muted = muted; }

  /// Volume from 0 to 1, pitch as a factor, delay in seconds. Null if there is no such sound.
  Ref<PlayingSound> Play(std::string_view name, float volume = 1, float pitch = 1, float delay = 0);
  /// True from the Play call on, including any delay.
  bool IsPlaying(std::string_view name) const;

  class Music& Music() {
    return _music;
  }

  /// Only recorded: a desktop has no vibration motor.
  void Feel(Haptic haptic);

  /// The sounds and haptics played since the last call; at most the latest hundred.
  std::vector<std::string> TakePlayed() { return std::exchange(_played, {}); }
  std::vector<Haptic> TakeFelt() { return std::exchange(_felt, {}); }

 private:
  friend class Music;
  struct Group {
    const SoundBank* Bank = nullptr;
    const SoundGroup* Made = nullptr;
    std::size_t LastClip = 0;
  };
  const Playlist* FindPlaylist(std::string_view name) const;
  /// Preloads a group's clips.
  void Read(std::string_view name) const;
  /// A random index other than `last`, if there is one.
  std::size_t PickAnother(std::size_t last, std::size_t size);
  void Miss(std::string_view name) const;
  void OnFrame();
  void OnPaused(bool paused) { _speaker.SetPaused(paused); }

  std::vector<std::shared_ptr<SoundBank>> _banks;
  OrderedMap<std::string, Group> _groups;
  std::vector<std::shared_ptr<PlayingSound>> _playing;  // oldest first
  class Music _music;
  Speaker _speaker;
  Random _random;  // separate, so that sounds do not affect the boards
  bool _muted = false;
  std::vector<std::string> _played;
  std::vector<Haptic> _felt;
};

}  // namespace Engine
