#pragma once

#include <memory>
#include <string>

struct SDL_Window;

struct DisplayOptions {
  std::string title;
  int width = 1280;
  int height = 720;
  bool offscreen = false;  // draws into memory: needs neither a screen nor a graphics card
  bool fullscreen = false;
};

// A window, or its stand-in without a screen, with a current OpenGL ES 3 context. It must outlive the engine that
// draws on it. Whoever opens it polls SDL's events.
class Display {
 public:
  // Throws a sentence for the player when there is no way to draw.
  static std::unique_ptr<Display> Open(const DisplayOptions& options);

  Display(const Display&) = delete;
  Display& operator=(const Display&) = delete;
  ~Display();

  // In pixels; they follow the window when the player resizes it.
  int Width() const;
  int Height() const;
  // Pixels to one unit of SDL's mouse positions: above 1 on dense screens.
  float PixelsPerPoint() const;

  bool IsFullscreen() const;
  void SetFullscreen(bool fullscreen);

  // Shows what has been drawn. On a screen it waits for the next refresh, if `WaitsForRefresh`.
  void Present();
  bool WaitsForRefresh() const { return waitsForRefresh; }

  // No graphics card: the processor draws, and a low picture quality is the better first choice.
  bool DrawsInSoftware() const;

 private:
  Display() = default;

  SDL_Window* window = nullptr;
  void* context = nullptr;
  bool waitsForRefresh = false;
};
