#pragma once

#include "engine/ui/layout/layouts.h"

namespace Engine {

/// Sets its object's size in a layout, overriding the content's preferred size.
///
///   "LayoutElement": { "preferredHeight": 120, "flexibleWidth": 1 }
class LayoutElement : public UiComponent, public ILayoutElement {
 public:
  static void Describe(TypeBuilder<LayoutElement>& type);

  // Negative means unset
  float PreferredWidth() const { return _preferredWidth; }
  void SetPreferredWidth(float width) { Set(_preferredWidth, width); }
  float PreferredHeight() const { return _preferredHeight; }
  void SetPreferredHeight(float height) { Set(_preferredHeight, height); }
  /// Its weight when spare space is distributed.
  float FlexibleWidth() const { return _flexibleWidth; }
  void SetFlexibleWidth(float share) { Set(_flexibleWidth, share); }
  float FlexibleHeight() const { return _flexibleHeight; }
  void SetFlexibleHeight(float share) { Set(_flexibleHeight, share); }

  /// Whether the parent's layout ignores this object.
  bool StaysOut() const { return _staysOut && IsEnabled(); }
  void SetStaysOut(bool staysOut) { Set(_staysOut, staysOut); }

  LayoutWish Wish(Axis axis) const override;
  bool Overrules() const override { return true; }

 protected:
  void OnEnable() override { Changed(); }
  void OnDisable() override { Changed(); }

 private:
  void Changed();
  template <class T>
  void Set(T& value, T next) {
    if (std::exchange(value, next) != next) Changed();
  }

  float _minWidth = -1, _minHeight = -1, _preferredWidth = -1, _preferredHeight = -1, _flexibleWidth = -1,
        _flexibleHeight = -1;
  bool _staysOut = false;
};

/// Sizes its rectangle to fit its content: a text, or a layout of children.
///
///   "ContentSizeFitter": { "height": true }
class ContentSizeFitter : public LayoutController {
 public:
  static void Describe(TypeBuilder<ContentSizeFitter>& type);
  void Arrange(Axis axis) override;

 private:
  bool _width = false, _height = false;
};

enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
void Describe(EnumBuilder<AspectMode>& values);

/// Keeps the proportions of its rectangle: "AspectRatioFitter": { "mode": "EnvelopeParent", "ratio": 0.5625 }
class AspectRatioFitter : public LayoutController {
 public:
  static void Describe(TypeBuilder<AspectRatioFitter>& type);

  /// Width divided by height.
  float Ratio() const { return _ratio; }
  void SetRatio(float ratio);
  AspectMode Mode() const { return _mode; }
  void Arrange(Axis axis) override;
  bool FollowsParent() const override { return _mode >= AspectMode::FitInParent; }

 private:
  AspectMode _mode = AspectMode::None;
  float _ratio = 1;
};

}  // namespace Engine
