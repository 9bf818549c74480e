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

/// A way of colouring that graphics share. What has none is drawn as it is.
///
///   glow.json: { "values": { "_Overbright": 1.4 } }
class Material : public Asset {
 public:
  static void Describe(TypeBuilder<Material>& type);

  bool IsGrey = false;
  bool IsAdditive = false;  // adds light instead of covering
  /// Further settings by name. "_Overbright" multiplies the colours beyond white.
  OrderedMap<std::string, float> Values;
  float Value(std::string_view name, float otherwise = 0) const;
};

/// Something that is drawn on a canvas: it needs one above it. Several on one object are drawn in their order.
class Graphic : public UiComponent {
 public:
  static void Describe(TypeBuilder<Graphic>& type);

  Engine::Color Color;
  /// Whether pointers meet it. One that is not drawn, because it is clear, still takes them.
  bool IsRaycastTarget = true;
  std::shared_ptr<Engine::Material> Material;

  // How a control shows its state; no settings of the graphic itself
  Engine::Color Tint;  // multiplies the colour
  bool IsGreyed = false;

  void SetAlpha(float alpha) { Color.A = alpha; }

  /// Draws in the units of its rectangle, seen from the pivot.
  virtual void OnPaint(Painter& painter) = 0;
  /// Whether a point of its plane counts as on it.
  virtual bool Contains(Vec2 local) const;

 protected:
  Engine::Paint PaintWith(const Gradient& colors) const;
  void OnEnable() override;
  void OnDisable() override;
};

/// Lets what lies below its object show only inside: inside its rectangle, or inside the shape of its object's graphic.
class Mask : public UiComponent {
 public:
  static void Describe(TypeBuilder<Mask>& type);

  /// By the graphic's shape, rounded corners and holes included. A plain rectangle costs less.
  bool UsesGraphic = false;
  /// The graphic is drawn too, under what it lets through.
  bool ShowsGraphic = true;

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace Engine
