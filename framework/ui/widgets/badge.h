/*
 * Shows a short text on a coloured image and lets templates change both through named operations.
 * Two switches work apart from each other: SetCanShow enables the two graphics, while SetActive
 * turns the whole object on or off, so the badge is seen only when both are on. The text and
 * colours live in the graphics themselves, with no second copy here.
 */
#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"

namespace Veltrane {

/// A number or a word on a small ground, at the corner of something.
class Badge final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<Badge>& type) {
    type.Base<Engine::Component>()
        .Field("image", &Badge::_badgeImage)
        .Field("label", &Badge::_badgeLabel)
        .Operation("SetCanShow", &Badge::SetCanShow)
        .Operation("SetText", &Badge::SetText)
        .Operation("SetNumber", &Badge::SetNumber)
        .Operation("SetTextColor", &Badge::SetTextColor)
        .Operation("SetBadgeColor", &Badge::SetBadgeColor);
  }

  /// Hides the image and the label, whether or not the object is active.
  bool CanShow() const { return _badgeImage->IsEnabled(); }
  // Both are set together because CanShow asks the image alone and answers for the label too.
  void SetCanShow(bool canShow) {
    _badgeImage->SetEnabled(canShow);
    _badgeLabel->SetEnabled(canShow);
  }
  bool IsActive() const { return Host().IsActiveSelf(); }
  void SetActive(bool active) { Host().SetActive(active); }

  const std::string& Text() const { return _badgeLabel->Text(); }
  void SetText(std::string text) { _badgeLabel->SetText(std::move(text)); }
  void SetNumber(int value) { SetText(Engine::ToText(value)); }
  Engine::Color TextColor() const { return _badgeLabel->Color; }
  void SetTextColor(Engine::Color color) { _badgeLabel->Color = color; }
  Engine::Color BadgeColor() const { return _badgeImage->Color; }
  void SetBadgeColor(Engine::Color color) { _badgeImage->Color = color; }

 private:
  // Both must be bound in the template, as the methods use them unchecked.
  Engine::Ref<Engine::Image> _badgeImage;
  Engine::Ref<Engine::Label> _badgeLabel;
};

}  // namespace Veltrane
