#pragma once

#include "engine/ui/graphics/image.h"
#include "game/wordsearch/board/connect_line.h"

namespace Zelkin::WordSearch {

/// A bar with round ends; the template "search/line".
class ConnectLineSpriteViewModel final : public ConnectLine {
 public:
  static void Describe(Engine::TypeBuilder<ConnectLineSpriteViewModel>& type);

  static constexpr float DEFAULT_LINE_HEIGHT = 95, DEFAULT_LINE_PPU_MULTIPLIER = 0.75f;

  Engine::Color LineColor() const override { return _lineImage->Color; }

 protected:
  void SetLineColor(Engine::Color color) override { _lineImage->Color = color; }
  void SetLineSize(float length) override;

 private:
  Engine::Ref<Engine::Image> _lineImage;    // its pivot is its left end
  float _lineHeight = DEFAULT_LINE_HEIGHT;  // on tiles of the default size
};

}  // namespace Zelkin::WordSearch
