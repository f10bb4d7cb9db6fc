#pragma once

#include "ui/component/Label.h"

namespace velmora {

// A count on a background with round ends. It is hidden while the count is 0.
class CountBadge : public Component {
 public:
  struct Look {
    double height;
    double padding = 0;  // at both sides of the digits
    Style digits;
    QRgb ground = 0xFF5A00;
    int most = 99;  // a larger count shows as "99+"
  };

  explicit CountBadge(const Look& look);

  int count() const { return count_; }
  void setCount(int count);

 protected:
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<Label> digits;

 private:
  const Look look_;
  int count_ = 0;
};

}  // namespace velmora
