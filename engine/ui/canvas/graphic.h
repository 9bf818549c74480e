#pragma once

#include <memory>
#include <string>

#include "engine/object/asset.h"
#include "engine/object/ordered_map.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {

class Painter;
struct Gradient;
struct Paint;

/// Colour settings shared by graphics. A graphic without a material is drawn unchanged; texts, lines and trails ignore
/// theirs.
///
///   glow.json: { "values": { "_Overbright": 1.4 } }
class Material : public Asset {
 public:
  static void Describe(TypeBuilder<Material>& type);

  bool IsGrey = false;
  bool IsAdditive = false;  // additive blending
  /// Further settings by name. "_Overbright" multiplies the colours beyond white.
  OrderedMap<std::string, float> Values;
  float Value(std::string_view name, float otherwise = 0) const;
};

/// Something drawn on a canvas; it needs one among its ancestors. Several on one object are drawn in component order.
class Graphic : public UiComponent {
 public:
  static void Describe(TypeBuilder<Graphic>& type);

  Engine::Color Color;
  /// Whether pointers can hit it, even when it is fully transparent.
  bool IsRaycastTarget = true;
  std::shared_ptr<Engine::Material> Material;

  // Set by a control to show its state; not settings of the graphic itself
  Engine::Color Tint;     // multiplies the colour
  bool IsGreyed = false;  // ignored by texts, lines and trails

  void SetAlpha(float alpha) { Color.A = alpha; }

  /// Draws in its rectangle's units, relative to the pivot.
  virtual void OnPaint(Painter& painter) = 0;
  /// Hit test for a local point.
  virtual bool Contains(Vec2 local) const;

 protected:
  Engine::Paint PaintWith(const Gradient& colors) const;
  void OnEnable() override;
  void OnDisable() override;
};

/// Clips its descendants to its rectangle, or to the shape of its object's graphic.
class Mask : public UiComponent {
 public:
  static void Describe(TypeBuilder<Mask>& type);

  /// Whether it clips to the graphic's shape, rounded corners and holes included. A plain rectangle is cheaper.
  bool UsesGraphic() const { return _usesGraphic; }
  /// Whether the graphic is also drawn, under the clipped content.
  bool ShowsGraphic() const { return _showsGraphic; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool _usesGraphic = false, _showsGraphic = true;  // from the template; the draw list does not follow later changes
};

}  // namespace Engine
