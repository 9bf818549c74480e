/*
 * Builds the wheel's letters from a template and computes their size and place on the circle.
 * InstantiateLetters replaces the whole set, while LetterSelector calls the two Compute methods
 * again with a new count or order to move existing boxes. Both depend on SizeProportion, so size
 * and radius change together.
 */
#include "game/board/wheel/letter_creator.h"

#include "game/board/travel/transform_extension.h"
#include "game/board/wheel/letter_box.h"
#include "game/model/words/word_search_utils.h"

namespace Zelkin {

using WordSearch::Utils;

void LetterCreator::Describe(Engine::TypeBuilder<LetterCreator>& type) {
  type.Base<UiComponent>().Field("letterTemplate", &LetterCreator::_letterTemplate);
}

std::vector<Engine::Ref<LetterBox>> LetterCreator::InstantiateLetters(std::u16string_view letters) {
  DestroyLetters();
  const int count = static_cast<int>(letters.size());
  std::vector<Engine::Ref<LetterBox>> boxes;
  for (int index = 0; index < count; ++index) {
    LetterBox* box = TransformExtension::InstantiateElement(&Transform(), _letterTemplate.Get());
    box->SetText(Engine::ToUtf8(letters[index]));
    box->ScaleToSize(ComputeLetterSize(count));
    box->Transform().SetLocalPosition(ComputeLetterPosition(index, count));
    boxes.emplace_back(box);
  }
  return boxes;
}

void LetterCreator::DestroyLetters() {
  for (LetterBox* box : Host().GetComponentsInChildren<LetterBox>(true)) {
    // The template is spared, since the next letters are made from it.
    if (box != _letterTemplate.Get()) Engine::DestroyNow(&box->Host());
  }
}

float LetterCreator::SizeProportion(int letterCount) const {
  constexpr float kMarginBetweenLetters = 15;
  // Circles that touch each other and the rim; fewer than three are as large as three.
  const float sine = Utils::Sin(180.0f / static_cast<float>(std::max(3, letterCount)));
  // Gives a letter's diameter as a share of the side. Six letters have a sine of 0.5, hence 0.5 /
  // 1.5 = 0.333; on a side of 600 the margin takes 0.025 and leaves 0.308.
  return sine / (1 + sine) - kMarginBetweenLetters / Side();
}

Engine::Vec3 LetterCreator::ComputeLetterPosition(int letterIndex, int letterCount) const {
  constexpr float kLetterMarginProportion = 0.03f;
  const float radius = 0.6f * Side() * (1 - SizeProportion(letterCount) - kLetterMarginProportion);
  // In degrees, starting at the top: four letters stand at 90, 180, 270 and 360.
  const float angle = 90 + 360.0f * static_cast<float>(letterIndex) / static_cast<float>(letterCount);
  return RectTransform().Rect().Center() + Engine::Vec2{Utils::Cos(angle), Utils::Sin(angle)} * radius;
}

}  // namespace Zelkin
