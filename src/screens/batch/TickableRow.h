#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "screens/batch/BatchSelection.h"

namespace velmora {

// A few white words on a rounded ground. Without any it takes no room.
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

// A post in three lines, which make room for its tick in batch mode. The first begins with its title; what stands in
// the others, and at their right ends, is up to the trade.
class TickableRow : public Pressable<PlainRow> {
 protected:
  static constexpr double HEIGHT = 164, TITLE_TOP = 14, SECOND_LINE_TOP = 64;

  explicit TickableRow(std::shared_ptr<const BatchSelection> selection);

  // At the right end of the first line; the title has the rest of it.
  std::shared_ptr<Label> addBesideTitle(const Style& style);
  // At the right end of a line; a left edge makes it the whole line.
  std::shared_ptr<Label> addText(const Style& style, double top);
  // At the left end of the last line, unless it is given a right edge.
  std::shared_ptr<HGroup> addLastLine();
  // The tick of one that cannot be ticked is pale, and never set.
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
