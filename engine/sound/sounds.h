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

/// What the player feels in the hand.
enum class Haptic { Selection, Success, Warning, Failure, Light, Medium, Heavy };

/// Everything that is heard and felt. Names are those of the groups in content/sounds/ (see SoundBank).
///
///   Sounds::Get().Play("btn_close");
///   _rain = Sounds::Get().Play("amb_light_rain");          // Ref<PlayingSound> _rain
///   if (_rain) _rain->Stop(1.5f);                          // that very one, fading
///   Sounds::Get().Music().Play("Music_Menu");
///   Sounds::Get().Feel(Haptic::Success);
///
/// Sounds keep the time of the frames, with a speaker or without. A name that is not there is logged once and plays
/// nothing.
class Sounds : public Object {
 public:
  Sounds();
  static Sounds& Get();

  /// Until this is called, and where there is no device, the game plays on in silence. Opening may take a moment.
  void OpenSpeaker();
  void SetMuted(bool muted) { _muted = muted; }

  /// Volume from 0 to 1, pitch as a factor, delay in seconds. None when there is no such sound.
  Ref<PlayingSound> Play(std::string_view name, float volume = 1, float pitch = 1, float delay = 0);
  /// True from the call that plays it, a delay included.
  bool IsPlaying(std::string_view name) const;
  /// Ends all that play under a name.
  void Stop(std::string_view name, float fadeSeconds = 0);

  class Music& Music() {
    return _music;
  }

  /// Only noted down: there is no motor in a desk.
  void Feel(Haptic haptic);

  /// What was played and felt since the last call; the latest hundred.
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
  /// Brings its clips into memory.
  void Read(std::string_view name) const;
  /// A place in a list other than the last one, where there is another.
  std::size_t PickAnother(std::size_t last, std::size_t size);
  void Miss(std::string_view name) const;
  void OnFrame();
  void OnPaused(bool paused) { _speaker.SetPaused(paused); }

  std::vector<std::shared_ptr<SoundBank>> _banks;
  OrderedMap<std::string, Group> _groups;
  std::vector<std::shared_ptr<PlayingSound>> _playing;  // oldest first
  class Music _music;
  Speaker _speaker;
  Random _random;  // its own: what is heard changes no board
  bool _muted = false;
  std::vector<std::string> _played;
  std::vector<Haptic> _felt;
};

}  // namespace Engine
