#pragma once

#include <array>

#include "ui/component/BitmapImage.h"

namespace velmora {

// A rating as five stars, of which one may be lit in part.
class CommentLevel : public HGroup {
 public:
  CommentLevel();

  double rating() const { return rating_; }
  void initLevel(double rating);

 private:
  void light();

  double rating_ = 0;
  std::array<std::shared_ptr<BitmapImage>, 5> stars_;
};

}  // namespace velmora
