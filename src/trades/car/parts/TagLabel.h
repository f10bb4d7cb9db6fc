#pragma once

#include "ui/component/Label.h"

namespace velmora {

// A word in a blue frame.
class TagLabel : public Label {
 public:
  explicit TagLabel(const QString& text) : TagLabel(text, 0) {}

 protected:
  // `signWidth` is the space for an icon after the word.
  TagLabel(const QString& text, double signWidth);

  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const double signWidth_;
};

// A tag that opens something: it has a chevron after its word.
class NextTagLabel : public TagLabel {
 public:
  explicit NextTagLabel(const QString& text);

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
