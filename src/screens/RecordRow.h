#pragma once

#include "ui/component/Group.h"
#include "ui/lists/PullDropListRenderer.h"

namespace velmora {

// A row of one height with a line below it, whose parts stand in `content` by their constraints.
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

// Such a row for one kind of record. It need not know of the list's prompts: show() gets real records only. Rows are
// used again, so show() sets every part.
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
