#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"

namespace Zelkin::WordSearch {

/// The bubble over the board: the selected letters, on the colour of their line.
class ConnectingWordViewModel final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ConnectingWordViewModel>& type);

  static constexpr float BACKGROUND_HEIGHT = 75;

  Engine::Label* WordText() const { return _wordText.Get(); }
  /// No letters collapse it.
  void OnUpdateSelectedLetters(const std::string& letters, int wordIndex);

 protected:
  void OnStart() override { OnUpdateSelectedLetters("", 0); }

 private:
  Engine::Ref<Engine::Label> _wordText;
  Engine::Ref<Engine::Image> _backgroundImage;
};

}  // namespace Zelkin::WordSearch
