#pragma once

#include "engine/scene/component.h"

namespace Veltrane {

class PortraitGridAdapter;
class PortraitItemView;
class UserProfilePopupControl;

/// Fills the edit popup's grid. Its one highlight is on the cell of the popup's portrait, while that is in view.
class PortraitGridUi final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PortraitGridUi>& type);

 protected:
  void OnStart() override;

 private:
  void OnItemAdded(PortraitItemView& cell);
  void OnItemRemoved(PortraitItemView& cell);
  void OnCellPressed(PortraitItemView& cell);
  void OnPortraitIdChanged();
  bool IsSelected(const PortraitItemView& cell) const;
  /// Null hides it.
  void MoveHighlight(PortraitItemView* cell);

  Engine::Ref<UserProfilePopupControl> _userProfilePopupControl;
  Engine::Ref<PortraitGridAdapter> _portraitGridAdapter;
  Engine::Ref<Engine::SceneObject> _portraitHighlight;
};

}  // namespace Veltrane
