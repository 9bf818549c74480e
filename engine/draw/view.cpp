/*
 * Shows what the program paints in an SDL window and hands out the same pixels as pictures. In the
 * loop's draw phase OnDraw adopts the window's size, begins a new recording and raises Painting so
 * that listeners fill it. The recording turns into pixels only in Renderer::Render: at once with a
 * window, otherwise when a capture asks for them.
 */
#include "engine/draw/view.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/draw/raster.h"
#include "engine/draw/recorder.h"
#include "engine/frame/loop.h"
#include "engine/object/text.h"

namespace Engine {

struct View::Renderer {
  Engine::Painter Painter;
  std::vector<std::uint32_t> Pixels;
  bool IsCurrent = false;  // the pixels show what was painted last

  void Render(int width, int height) {
    // The exchange reads the flag and sets it in one step, so a recording is rastered once however
    // many captures follow. OnDraw clears the flag.
    if (std::exchange(IsCurrent, true)) return;
    Pixels.assign(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), 0xFF000000);
    static Raster raster;
    const Picturing& frame = Painter._recorder->Frame;
    for (int top = 0; top < height; top += Raster::CellHeight) {
      for (int left = 0; left < width; left += Raster::CellWidth) {
        // Cells at the right and bottom edges are cut to the image. If cells were 64 wide and the
        // image 100, the second would span 64 to 100.
        const PixelBox cell =
            PixelBox{left, top, left + Raster::CellWidth, top + Raster::CellHeight}.Intersect({0, 0, width, height});
        raster.Begin();
        for (const Patch& patch : frame.Patches) raster.Draw(frame, patch, cell, Pixels.data(), width);
      }
    }
  }
};

View::View() : _renderer(std::make_unique<Renderer>()) {
  Loop::Current().During(Phase::Draw) += Method<&View::OnDraw>(this);
}

View::~View() {
  if (_window) SDL_DestroyWindow(_window);
}

View& View::Get() {
  return Loop::Current().Part<View>();
}

void View::Open(const std::string& title, int width, int height) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  }
  if (!_window) throw std::runtime_error(Format("There is no window to be had: {0}", SDL_GetError()));
}

void View::Resize(int width, int height) {
  width = std::clamp(width, 1, 16384), height = std::clamp(height, 1, 16384);
  if (width == _width && height == _height) return;
  _width = width;
  _height = height;
  Resized.Raise();
}

void View::OnDraw() {
  SDL_Surface* surface = _window ? SDL_GetWindowSurface(_window) : nullptr;
  // SDL replaces the surface when the window changes size, so it is fetched anew for each frame.
  // Resizing comes before Begin, so the recording starts with the new size.
  if (surface) Resize(surface->w, surface->h);
  _renderer->Painter._recorder->Begin(_width, _height);
  _renderer->IsCurrent = false;
  Painting.Raise(_renderer->Painter);
  if (!surface) return;  // without a window pixels are made when someone looks
  _renderer->Render(_width, _height);
  const std::size_t row = static_cast<std::size_t>(_width) * 4;
  SDL_ConvertPixels(_width, _height, SDL_PIXELFORMAT_ARGB8888, _renderer->Pixels.data(), static_cast<int>(row),
                    surface->format->format, surface->pixels, surface->pitch);
  SDL_UpdateWindowSurface(_window);
}

std::shared_ptr<Picture> View::Capture() const {
  _renderer->Render(_width, _height);
  Bitmap pixels(_width, _height, true);
  pixels.Colors = _renderer->Pixels;
  pixels.Seal();
  return std::make_shared<Picture>(std::move(pixels));
}

void View::SavePng(const Path& file) const {
  WriteFile(file, Capture()->EncodePng());
}

}  // namespace Engine
