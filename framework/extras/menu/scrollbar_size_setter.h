#pragma once

#include "engine/ui/widgets/slider.h"

namespace Veltrane {

/// Holds a scrollbar's handle at a size of its own, against that of the scroll view.
class ScrollbarSizeSetter final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ScrollbarSizeSetter>& type) {
    type.Base<Engine::Component>()
        .Field("target", &ScrollbarSizeSetter::_target)
        .Field("scrollbarSize", &ScrollbarSizeSetter::_scrollbarSize)
        .Operation("UpdateSize", &ScrollbarSizeSetter::UpdateSize);
  }

  void UpdateSize() {
    if (_target && _target->Size() != _scrollbarSize) _target->SetSize(_scrollbarSize);
  }
  void SetScrollbarSize(float value) {
    _scrollbarSize = value;
    UpdateSize();
  }

 private:
  void OnLateUpdate() override { UpdateSize(); }  // the scroll view sets it whenever it is resized

  Engine::Ref<Engine::Scrollbar> _target;
  float _scrollbarSize = 0.1f;
};

}  // namespace Veltrane
