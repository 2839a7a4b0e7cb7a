// What a frame takes at least: a program draws as many triangles, and fills as many pixels, with the bare
// graphics calls. It has a context of its own in the game's window, so that neither finds the other's state.
#pragma once

using SDL_GLContext = void*;
struct SDL_Window;

class PlainFrame {
 public:
  struct Load {
    int triangles;
    double screens;  // full of blended pixels
  };

  // In the window that is open.
  explicit PlainFrame(const Load& load);
  ~PlainFrame();
  PlainFrame(const PlainFrame&) = delete;
  PlainFrame& operator=(const PlainFrame&) = delete;

  // So many of them, drawn to the end and shown.
  void Draw(int frames);

 private:
  void Make(int triangles);

  SDL_Window* window_;
  SDL_GLContext game_, own_;
  double screens_;
  int indices_ = 0;
};
