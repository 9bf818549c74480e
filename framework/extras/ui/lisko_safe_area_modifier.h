#pragma once

#include "engine/ui/widgets/recycling_list.h"
#include "framework/ui/layout/edge.h"
#include "framework/ui/layout/ui_safe_area_view.h"

namespace Veltrane {

/// Lets a list inside the safe area scroll on under the inset of one edge, while its items come to rest clear of it.
class LiskoSafeAreaModifier final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LiskoSafeAreaModifier>& type);

  void OnSafeAreaUpdated();
  void ApplySafeAreaAsPadding();

 protected:
  void OnAwake() override;

 private:
  /// In the list's units.
  float Inset() const;

  Engine::Ref<UISafeAreaView> _safeArea;
  Engine::Ref<Engine::SceneObject> _liskoOwner;
  bool _applySafeAreaAsPadding = false;
  Edge _applyToEdge = Edge::Left;
  Engine::Ref<Engine::RecyclingList> _lisko;
  float _appliedInset = 0;
};

}  // namespace Veltrane
