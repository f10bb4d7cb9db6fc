#pragma once

#include <gtest/gtest.h>

#include "runtime/Stage.h"

namespace velmora {

// Finds areas that the app forgets to repaint. Replaces the window of a stage, and paints only the parts that each
// frame has changed. equalsWhole() compares the result with a complete picture.
//
//   PaintedInParts window(stage);
//   ...
//   EXPECT_TRUE(window.equalsWhole());
class PaintedInParts {
 public:
  explicit PaintedInParts(Stage& stage) : stage_(stage) {
    stage.setOnPaint([this] { paintChanges(); });
  }
  ~PaintedInParts() { stage_.setOnPaint({}); }
  PaintedInParts(const PaintedInParts&) = delete;
  PaintedInParts& operator=(const PaintedInParts&) = delete;

  // Whether the parts, as they were painted, equal the whole stage painted anew, pixel for pixel. A failure says where
  // they differ.
  testing::AssertionResult equalsWhole();

  // Returns the area that was painted since the last call.
  QRegion takePainted() { return std::exchange(painted_, {}); }

 private:
  void paintChanges();

  Stage& stage_;
  QImage picture_;
  QRegion painted_;
};

}  // namespace velmora
