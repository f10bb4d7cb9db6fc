#pragma once

#include "screens/Pressable.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A row to tap on, with a small picture and a line of text.
class SignRow : public Pressable<Group> {
 public:
  static constexpr double HEIGHT = 88, MARGIN = 30;

  explicit SignRow(const QString& picture = {}, const QString& text = {});

  const std::shared_ptr<BitmapImage> sign = add<BitmapImage>();
  const std::shared_ptr<Label> label = add<Label>();

  // Adds an element at the right end.
  void setTail(const std::shared_ptr<Element>& tail);

 protected:
  void drawBackground(double width, double height) override;
};

// The caption above a group of rows.
class SectionTitle : public Group {
 public:
  explicit SectionTitle(const QString& text);
};

}  // namespace velmora
