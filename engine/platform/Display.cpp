#include "engine/platform/Display.h"

#include <epoxy/gl.h>

#include <SDL.h>
#include <dlfcn.h>
#include <malloc.h>

#include <stdexcept>
#include <string_view>

#include "engine/base/Log.h"

namespace {

constexpr int kLeastWidth = 640;
constexpr int kLeastHeight = 360;

void AskForContext() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) {
    SDL_GL_SetAttribute(channel, 8);
  }
  // What is drawn on the screen itself lies in layers. Without depths a software renderer fills it twice as fast.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

Uint32 WindowFlags(const DisplayOptions& options) {
  if (options.offscreen) return SDL_WINDOW_OPENGL;
  const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  return options.fullscreen ? flags | SDL_WINDOW_FULLSCREEN_DESKTOP : flags;
}

// A software renderer frees its lists in every frame. Handing that memory back to the system each time halves the frame
// rate.
void KeepFreedMemory() {
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  mallopt(M_TOP_PAD, 64 << 20);
  mallopt(M_MMAP_THRESHOLD, 32 << 20);  // or whatever is larger than 128 KB would still be handed back
}

// Mesa's driver then works beside the game, on a thread of its own. Without a graphics card that takes two thirds of
// the main thread's work off it.
void AskForDriverThread() {
  if (setenv("mesa_glthread", "true", 0) == 0) setenv("MESA_DEBUG", "silent", 0);  // or it would announce the choice
}

// Without a graphics driver SDL's first attempt at a context raises one, and Xlib would end the process for it.
void SurviveXErrors() {
  using Handler = int (*)(void* connection, void* error);
  void* const xlib = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);
  void* const set = xlib ? dlsym(xlib, "XSetErrorHandler") : nullptr;
  if (set) reinterpret_cast<Handler (*)(Handler)>(set)([](void*, void*) { return 0; });
}

bool IsOffscreen() { return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen"; }

SDL_Point DrawableSize(SDL_Window* window) {
  SDL_Point size{};
  SDL_GL_GetDrawableSize(window, &size.x, &size.y);
  return {std::max(size.x, 1), std::max(size.y, 1)};
}

}  // namespace

std::unique_ptr<Display> Display::Open(const DisplayOptions& options) {
  mallopt(M_ARENA_MAX, 1);  // what one thread frees, the others can use. It holds only for threads that come later
  if (options.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());  // where the system lists what makes sound
  std::unique_ptr<Display> display(new Display);
  // Without a screen SDL picks its off-screen driver by itself.
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || (!options.offscreen && IsOffscreen())) {
    throw std::runtime_error("The game finds no screen here, and the firm does not work unseen.");
  }
  SurviveXErrors();
  AskForDriverThread();
  AskForContext();
  display->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                     options.width, options.height, WindowFlags(options));
  if (display->window) display->context = SDL_GL_CreateContext(display->window);
  if (!display->context) {
    Log::Error("A window with OpenGL ES 3 could not be opened: {0}", SDL_GetError());
    throw std::runtime_error("The game can't draw here: it needs a graphics driver with OpenGL ES 3.");
  }

  if (display->DrawsInSoftware()) KeepFreedMemory();

  if (!options.offscreen) {
    SDL_SetWindowMinimumSize(display->window, kLeastWidth, kLeastHeight);
    display->waitsForRefresh = SDL_GL_SetSwapInterval(1) == 0;
  }
  return display;
}

Display::~Display() {
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

int Display::Width() const { return DrawableSize(window).x; }

int Display::Height() const { return DrawableSize(window).y; }

float Display::PixelsPerPoint() const {
  int points = 0;
  SDL_GetWindowSize(window, &points, nullptr);
  return points > 0 ? static_cast<float>(Width()) / static_cast<float>(points) : 1;
}

bool Display::IsFullscreen() const { return (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0; }

void Display::SetFullscreen(bool fullscreen) {
  if (SDL_SetWindowFullscreen(window, fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) {
    Log::Warning("The window could not change its mode: {0}", SDL_GetError());
  }
}

void Display::Present() { SDL_GL_SwapWindow(window); }

bool Display::DrawsInSoftware() const {
  const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
}
