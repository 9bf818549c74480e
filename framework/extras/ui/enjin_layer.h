#pragma once

namespace Veltrane {

/// The index of a layer, from 1 to 31; any other value leaves it as it was, at first 0.
class EnjinLayer {
 public:
  EnjinLayer(int index = 0) { Set(index); }
  void Set(int index) {
    if (index > 0 && index < 32) _layerIndex = index;
  }
  int LayerIndex() const { return _layerIndex; }
  unsigned Mask() const { return 1u << _layerIndex; }
  operator int() const { return _layerIndex; }

 private:
  int _layerIndex = 0;
};

}  // namespace Veltrane
