#pragma once

#include <memory>
#include <string>

#include "engine/draw/render/painter.h"
#include "engine/files/file.h"
#include "engine/object/event.h"

struct SDL_Surface;
struct SDL_Window;

namespace Engine {

/// The render target: a window or an offscreen image. Rendered in software; no graphics card is needed.
///
///   View::Get().Resize(1080, 1920);                     // without a window
///   View::Get().Painting += Method<&Hud::OnPaint>(this);
///   loop.Step(1.0 / 60);
///   View::Get().SavePng("home.png");
class View : public Object {
 public:
  View();
  ~View() override;
  static View& Get();

  /// Opens the window, scaled down proportionally if the desktop is too small. Throws std::runtime_error on failure.
  void Open(const std::string& title, int width, int height);
  /// What the desktop shows for the open window.
  void SetIcon(const Picture& icon);
  SDL_Window* Window() const { return _window; }

  /// In pixels; follows the window when the player resizes it.
  int Width() const { return _width; }
  int Height() const { return _height; }
  Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
  void Resize(int width, int height);
  Event<> Resized;

  /// Starts to rasterise a drawing in the background, for a screen that will show it centred and just covering the view.
  void PrefetchBackdrop(const Picture& picture);

  /// Raised each frame; handlers draw in subscription order.
  Event<Painter&> Painting;

  /// What the last frame showed.
  std::shared_ptr<Picture> Capture() const;
  void SavePng(const Path& file) const;

 private:
  struct Parts;
  void OnDraw();
  void Show(SDL_Surface& surface);

  SDL_Window* _window = nullptr;
  int _width = 1080, _height = 1920;
  std::unique_ptr<Parts> _parts;
};

}  // namespace Engine
