// The phone's cameras. The simulated phone has a front and a back one, which show a moving test picture.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/view/Texture.h"

namespace engine {

class DeviceCamera {
 public:
  DeviceCamera(std::string name, bool isFront) : name_(std::move(name)), isFront_(isFront) {}

  static const std::vector<DeviceCamera>& All();

  const std::string& Name() const { return name_; }
  bool Front() const { return isFront_; }

  // Whoever keeps the phone's permissions answers here; without an answer the camera may be used.
  static void SetPermission(std::function<bool()> isAllowed);
  static bool IsAllowed();

 private:
  std::string name_;
  bool isFront_;
};

// What a camera sees. The true size is known only after the first picture.
class CameraTexture : public Texture {
 public:
  // An empty name is the first camera. It shows the nearest size that it has.
  explicit CameraTexture(std::string_view name = "", int width = 0, int height = 0);
  ~CameraTexture() override;

  // Without the permission it is not playing afterwards.
  void Start();
  void Stop() { isPlaying_ = false; }
  bool Playing() const { return isPlaying_; }

  // Once a frame: a new picture for each camera that plays.
  static void UpdateAll();

 private:
  void Update();
  void PaintBackground();
  // The centre as fractions of the picture.
  void PaintBall(glm::dvec2 centre, Colour32 colour);

  const DeviceCamera* camera_;
  int wantedWidth_, wantedHeight_;
  bool isPlaying_ = false;
  double lastPicture_ = -1;
  std::vector<Colour32> background_;
};

}  // namespace engine
