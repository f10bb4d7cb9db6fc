#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "screens/batch/BatchSelection.h"

namespace velmora {

// A tag with a short white text on a rounded ground. Without a text it takes up no space.
class RowTag : public HGroup {
 public:
  static constexpr QRgb QUIET = 0xB2ACA8, RUNNING = 0xFEAE22;

  RowTag();
  void show(const QString& text, QRgb ground = QUIET);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> infoTextView_;
};

// A list row with a post in three lines, and with a tick box in batch mode. The first line begins with the title.
// Derived classes add the rest.
class TickableRow : public Pressable<PlainRow> {
 protected:
  static constexpr double HEIGHT = 164, TITLE_TOP = 14, SECOND_LINE_TOP = 64;

  explicit TickableRow(std::shared_ptr<const BatchSelection> selection);

  // Adds a label at the right end of the first line. The title takes the rest of that line.
  std::shared_ptr<Label> addBesideTitle(const Style& style);
  // Adds a label at the right end of the line at `top`. If the caller also sets its left side, the label fills the
  // line.
  std::shared_ptr<Label> addText(const Style& style, double top);
  // Adds the last line, at the left. With setRight() it moves to the right.
  std::shared_ptr<HGroup> addLastLine();
  // If the post cannot be ticked, its tick box is pale and stays empty.
  void showPost(const QString& id, const QString& title, bool canBeTicked);
  void drawBackground(double width, double height) override;

 private:
  double textLeft() const;

  const std::shared_ptr<const BatchSelection> selection_;
  const Subscription following_;
  const std::shared_ptr<BitmapImage> tick_;
  const std::shared_ptr<Group> text_;
  const std::shared_ptr<HGroup> firstLine_;
  const std::shared_ptr<Label> titleTextView_;
};

}  // namespace velmora
