/*
 * Keeps one playlist going: Play loads its songs and starts one, and Advance, called each frame,
 * starts another when the current one nears its end.
 */
#include "engine/sound/music.h"

#include "engine/sound/sounds.h"

namespace Engine {

void Music::Play(std::string_view playlist) {
  if (_name == playlist) return;
  const Playlist* found = _sounds.FindPlaylist(playlist);
  if (!found) return;
  for (const std::string& song : found->Songs) _sounds.Read(song);  // slow: better now than during a level
  // Set before PlaySong, so that the old song fades out over the new playlist's CrossFade.
  _playlist = found;
  _name = playlist;
  found->Order == SongOrder::Shuffled ? PlayRandomSong() : PlaySong(0);
}

void Music::PlayRandomSong() {
  if (_playlist) PlaySong(_sounds.PickAnother(_index, _playlist->Songs.size()));
}

void Music::PlayNextSong() {
  if (_playlist) PlaySong((_index + 1) % _playlist->Songs.size());
}

void Music::Stop() {
  if (_song) _song->Stop(_playlist->CrossFade);
  _song = nullptr;
  _playlist = nullptr;
  _name.clear();
}

void Music::PlaySong(std::size_t index) {
  if (_song) _song->Stop(_playlist->CrossFade);
  _index = index;
  _song = _sounds.Play(_playlist->Songs[index]);
  if (!_song) return Stop();  // missing; already logged
  _song->Loop = _playlist->Songs.size() == 1;
  _song->FadeIn(_playlist->CrossFade);
}

void Music::Advance() {
  if (!_playlist || (_song && _song->Loop)) return;
  // A song of 4 seconds with a CrossFade of 3 hands over at min(3, 2) = 2 seconds left, so a short
  // song still plays its first half.
  if (_song && _song->Remaining() > std::min<double>(_playlist->CrossFade, _song->Seconds() / 2)) return;
  _playlist->Order == SongOrder::Shuffled ? PlayRandomSong() : PlayNextSong();
}

}  // namespace Engine
