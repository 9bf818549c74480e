#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Zelkin {

class LetterBox;

/// Makes the wheel's letters on a circle in its own rectangle: the first at the top, the others counter-clockwise.
class LetterCreator final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<LetterCreator>& type);

  std::vector<Engine::Ref<LetterBox>> InstantiateLetters(std::u16string_view letters);
  void DestroyLetters();

  Engine::Vec2 ComputeLetterSize(int letterCount) const { return RectTransform().Size() * SizeProportion(letterCount); }
  Engine::Vec3 ComputeLetterPosition(int letterIndex, int letterCount) const;

 private:
  float Side() const { return std::min(RectTransform().Width(), RectTransform().Height()); }
  float SizeProportion(int letterCount) const;

  Engine::Ref<LetterBox> _letterTemplate;
};

}  // namespace Zelkin
