#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class Image;
class Label;
class TimelineDirector;
}  // namespace Engine

namespace Zelkin {

class Tile;
class TileConfig;

/// Offers the skin that was just unlocked beside the equipped one. A part of the level end.
class TileRewardPopupController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TileRewardPopupController>& type);

  void Show();

  // Only the first click of either counts.
  void OnClickGetIt();
  void OnClickSkip();

  // Signals of the timeline
  void ShowArrow();
  void ChangeTileImage() { Host().SetActive(false); }

 protected:
  void OnDisable() override;

 private:
  void LoadTileRewardImage();
  /// False when the player has decided already.
  bool Decide(const char* group);

  Engine::Ref<Engine::Image> arrow;
  Engine::Ref<Engine::TimelineDirector> _timeline;
  std::vector<Engine::Ref<Tile>> tileImages;  // seven of the old skin, the others of the new
  Engine::Ref<Engine::Label> tryThisText;
  std::string keyNewTile = "tile_reward_popup_newtile_unlock", keyTileTryThis = "tile_reward_popup_try_this";

  Engine::DesignerEvent<> _closed;
  std::shared_ptr<const TileConfig> _tileConfigNew;
  bool _clickedOnButton = false;
};

}  // namespace Zelkin
