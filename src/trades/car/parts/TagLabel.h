#pragma once

#include "ui/component/Label.h"

namespace velmora {

// A word in a blue frame.
class TagLabel : public Label {
 public:
  explicit TagLabel(const QString& text) : TagLabel(text, 0) {}

 protected:
  // With so much room for a sign after the word.
  TagLabel(const QString& text, double signWidth);

  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const double signWidth_;
};

// One that leads further, with a chevron after its word.
class NextTagLabel : public TagLabel {
 public:
  explicit NextTagLabel(const QString& text);

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
