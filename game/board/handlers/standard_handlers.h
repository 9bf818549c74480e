#pragma once

#include <string>

#include "game/board/handlers/event_mode_handlers.h"

namespace Engine {
class PlayingSound;
}

namespace Zelkin {

// The handlers that most modes share.

class StandardMusicHandler final : public IMusicHandler {
 public:
  void PlayMapMusic() override {}
  /// With an empty name the ambience that plays goes on.
  void PlayLevelMusic(const std::string& ambianceMusic) override;
  void StopAmbianceMusic() override;
  static void ChangePlaylist(const std::string& playlistName);

 private:
  Engine::Ref<Engine::PlayingSound> _ambiance;
};

class StandardBoardModifier : public BoardModifier {
 public:
  Engine::Color BaseColor() const override { return {0, 0, 0, 1}; }
  Engine::Color TextColor() const override { return {0, 0, 0, 1}; }
  Engine::Color WheelLetterColor() const override { return {0, 0, 0, 1}; }
};

}  // namespace Zelkin
