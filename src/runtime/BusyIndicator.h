#pragma once

#include "runtime/Clock.h"
#include "runtime/Element.h"

namespace velmora {

// The turning wheel that says: please wait. It turns only while it can be seen.
class BusyIndicator : public Element {
 public:
  explicit BusyIndicator(double size = 48, QRgb color = 0x99928D) : size_(size), color_(color) {}

 protected:
  void measure() override { setMeasuredSize(size_, size_); }
  void paint(QPainter& painter) override;

 private:
  static constexpr int SPOKES = 12;

  QImage drawn(int pixels) const;

  double size_;
  QRgb color_;
  int step_ = 0;
  std::array<QImage, SPOKES> steps_;  // the image of each step, drawn when it is first shown
  Timer timer_;
};

}  // namespace velmora
