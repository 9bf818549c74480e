/*
 * Plays a level's ambience, one at a time, and switches the music playlist; an empty name changes
 * nothing in either case.
 */
#include "game/board/handlers/standard_handlers.h"

#include "engine/sound/sounds.h"

namespace Zelkin {

void StandardMusicHandler::PlayLevelMusic(const std::string& ambianceMusic) {
  if (ambianceMusic.empty()) return;
  StopAmbianceMusic();
  _ambiance = Engine::Sounds::Get().Play(ambianceMusic);
}

void StandardMusicHandler::StopAmbianceMusic() {
  // The handle is cleared as it is read, so a repeated call finds null and does nothing.
  if (const auto playing = std::exchange(_ambiance, nullptr)) playing->Stop();
}

void StandardMusicHandler::ChangePlaylist(const std::string& playlistName) {
  if (playlistName.empty()) return;
  Engine::Sounds::Get().Music().Play(playlistName);
  Engine::Sounds::Get().Music().PlayRandomSong();
}

}  // namespace Zelkin
