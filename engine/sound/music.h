#pragma once

#include <string>
#include <string_view>

#include "engine/sound/playing_sound.h"

namespace Engine {

class Sounds;

/// Plays a playlist, cross-fading between songs; a single song loops seamlessly.
class Music {
 public:
  explicit Music(Sounds& sounds) : _sounds(sounds) {}

  /// Switches to a playlist; no effect if it is already playing.
  void Play(std::string_view playlist);
  /// Empty when none plays.
  const std::string& CurrentPlaylist() const { return _name; }
  void PlayRandomSong();
  void PlayNextSong();
  void Stop();

  Ref<PlayingSound> Song() const { return _song; }

 private:
  friend class Sounds;
  void Advance();
  void PlaySong(std::size_t index);

  Sounds& _sounds;
  std::string _name;
  const Playlist* _playlist = nullptr;
  std::size_t _index = 0;
  Ref<PlayingSound> _song;
};

}  // namespace Engine
