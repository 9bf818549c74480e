#include "engine/draw/render/view.h"

#include <SDL.h>
#include <SDL_image.h>

#include <stdexcept>

#include "engine/draw/render/brush.h"
#include "engine/draw/render/compositor.h"
#include "engine/frame/loop.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

constexpr int kLargestViewSide = 16384;
constexpr unsigned kFramesUntilResend = 10;

/// Any window event, such as being uncovered, requires a full repaint.
int SDLCALL OnWindowEvent(void* mustShowAll, SDL_Event* event) {
  if (event->type == SDL_WINDOWEVENT) *static_cast<std::atomic<bool>*>(mustShowAll) = true;
  return 0;
}

}  // namespace

struct View::Parts {
  Engine::Brush Brush;
  Engine::Painter Painter{Brush};
  Engine::Compositor Compositor;
  SDL_Surface* Surface = nullptr;
  std::vector<SDL_Rect> Areas;
  std::atomic<bool> MustShowAll = true;
  unsigned StillFrames = 0;
};

View::View() : _parts(std::make_unique<Parts>()) {
  _parts->Brush.Begin(_width, _height);
  Loop::Current().During(Phase::Draw) += Method<&View::OnDraw>(this);
}

View::~View() {
  if (!_window) return;
  SDL_DelEventWatch(&OnWindowEvent, &_parts->MustShowAll);
  SDL_DestroyWindow(_window);
}

View& View::Get() {
  return Loop::Current().Part<View>();
}

void View::Open(const std::string& title, int width, int height) {
  if (_window) throw std::logic_error("The window is open already");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");   // else SDL keeps the screen lit and unlocked
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that activates the window counts, too
  // On Wayland, SDL 2 on top of SDL 3 would size the window in pixels, and limit it by a desktop in points.
  SDL_SetHintWithPriority("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", SDL_HINT_OVERRIDE);
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    // Without a display SDL falls back to a driver that shows nothing.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if ((driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER")) {
      throw std::runtime_error("There is no display");
    }
    // We render in software, so a direct framebuffer is faster than going through a graphics driver. SDL has none for a
    // format that it does not know, as with 30 bits a pixel.
    SDL_DisplayMode desktop{};
    SDL_GetDesktopDisplayMode(0, &desktop);
    if (driver == "x11" && desktop.format != SDL_PIXELFORMAT_UNKNOWN) {
      SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    }
    SDL_Rect desk{0, 0, width, height};
    const int bars = driver == "wayland" ? 80 : 40;  // the title bar; Wayland does not tell of panels either
    if (SDL_GetDisplayUsableBounds(0, &desk) == 0) desk.h -= bars;
    const double share = std::min({1.0, desk.w / static_cast<double>(width), desk.h / static_cast<double>(height)});
    width = std::max(1, static_cast<int>(width * share)), height = std::max(1, static_cast<int>(height * share));
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  }
  const SDL_Surface* surface = _window ? SDL_GetWindowSurface(_window) : nullptr;
  if (!surface) throw std::runtime_error(Format("No window can be opened: {0}", SDL_GetError()));
  SDL_AddEventWatch(&OnWindowEvent, &_parts->MustShowAll);
  _parts->Compositor.Reserve(surface->w, surface->h);
  Resize(surface->w, surface->h);
}

void View::SetIcon(const Picture& icon) {
  const std::string png = icon.EncodePng();
  SDL_Surface* surface = IMG_Load_RW(SDL_RWFromConstMem(png.data(), static_cast<int>(png.size())), 1);
  SDL_SetWindowIcon(_window, surface);
  SDL_FreeSurface(surface);
}

void View::Resize(int width, int height) {
  width = std::clamp(width, 1, kLargestViewSide), height = std::clamp(height, 1, kLargestViewSide);
  if (width == _width && height == _height) return;
  _width = width;
  _height = height;
  _parts->Brush.Begin(_width, _height);
  Resized.Raise();
}

void View::PrefetchBackdrop(const Picture& picture) {
  _parts->Brush.PrefetchBackdrop(picture);
}

void View::OnDraw() {
  SDL_Surface* surface = _window ? SDL_GetWindowSurface(_window) : nullptr;
  if (surface) Resize(surface->w, surface->h);
  _parts->Brush.Begin(_width, _height);
  Painting.Raise(_parts->Painter);
  if (surface) Show(*surface);  // without a window, pixels are rendered on demand
}

void View::Show(SDL_Surface& surface) {
  // Our pixels are all opaque, so the alpha can go in the unused byte of the window's format
  const bool isAlike =
      surface.format->format == SDL_PIXELFORMAT_RGB888 || surface.format->format == SDL_PIXELFORMAT_ARGB8888;
  auto* pixels = static_cast<std::uint8_t*>(surface.pixels);
  Engine::Compositor& compositor = _parts->Compositor;
  compositor.Render(_parts->Brush.Frame(), _width, _height,
                    isAlike ? reinterpret_cast<std::uint32_t*>(pixels) : nullptr, surface.pitch / 4);
  // Some desktops lose what they are sent while they draw, so a picture that has come to rest is sent once more.
  _parts->StillFrames = compositor.Changes().empty() ? _parts->StillFrames + 1 : 0;
  if (_parts->StillFrames == kFramesUntilResend) _parts->MustShowAll = true;
  const PixelBox all{0, 0, _width, _height};
  const bool showsAll = _parts->MustShowAll.exchange(false) || std::exchange(_parts->Surface, &surface) != &surface;
  std::vector<SDL_Rect>& areas = _parts->Areas;
  areas.clear();
  for (const PixelBox& box : showsAll ? std::span(&all, 1) : compositor.Changes()) {
    areas.push_back({box.Left, box.Top, box.Width(), box.Height()});
    if (isAlike && !showsAll) continue;
    const std::uint32_t* from = &compositor.Pixels()[static_cast<std::size_t>(box.Top * _width + box.Left)];
    SDL_ConvertPixels(box.Width(), box.Height(), isAlike ? surface.format->format : Uint32{SDL_PIXELFORMAT_ARGB8888},
                      from, _width * 4, surface.format->format,
                      pixels + box.Top * surface.pitch + box.Left * surface.format->BytesPerPixel, surface.pitch);
  }
  if (!areas.empty()) SDL_UpdateWindowSurfaceRects(_window, areas.data(), static_cast<int>(areas.size()));
}

std::shared_ptr<Picture> View::Capture() const {
  _parts->Compositor.Render(_parts->Brush.Frame(), _width, _height);
  Bitmap pixels = Bitmap::Unfilled(_width, _height);
  std::ranges::copy(_parts->Compositor.Pixels(), pixels.Colors.begin());
  pixels.Seal();
  return std::make_shared<Picture>(std::move(pixels));
}

void View::SavePng(const Path& file) const {
  WriteFile(file, Capture()->EncodePng());
}

}  // namespace Engine
