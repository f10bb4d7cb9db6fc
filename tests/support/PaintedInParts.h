#pragma once

#include <gtest/gtest.h>

#include "runtime/Stage.h"

namespace velmora {

// Stands in for the window of a stage, and like it paints only what each frame has changed.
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

  // Pixel for pixel, with the stage as it is now painted from nothing. A failure tells where they differ.
  testing::AssertionResult equalsWhole();

  // What was painted since the last call.
  QRegion takePainted() { return std::exchange(painted_, {}); }

 private:
  void paintChanges();

  Stage& stage_;
  QImage picture_;
  QRegion painted_;
};

}  // namespace velmora
