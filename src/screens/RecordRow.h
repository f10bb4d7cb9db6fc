#pragma once

#include "ui/component/Group.h"
#include "ui/lists/PullDropListRenderer.h"

namespace velmora {

// A list row of a fixed height with a line below it. Add its parts to `content`, and place them by constraints.
class PlainRow : public PullDropListRenderer {
 public:
  static constexpr double MARGIN = 30;  // at the sides

 protected:
  explicit PlainRow(double height) : content(add<Group>()), height_(height) {}

  virtual void fill() = 0;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<Group> content;

 private:
  const double height_;
};

// A list row that shows a record of one type. show() must set every part of the row, even an empty one: the list reuses
// its rows, so the row may have shown another record before. show() is not called for the list's prompts, such as
// "loading".
template <class Shown>
class RecordRow : public PlainRow {
 public:
  using Record = Shown;

 protected:
  using PlainRow::PlainRow;
  virtual void show(const Record& record) = 0;

 private:
  void fill() final { show(record<Record>()); }
};

}  // namespace velmora
