#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"

namespace velmora {

// A row of the customer book's lists, for one kind of record.
template <class Record>
class CRMRow : public Pressable<RecordRow<Record>> {
 protected:
  static constexpr double ONE_LINE_HEIGHT = 87;

  explicit CRMRow(double height = ONE_LINE_HEIGHT) : Pressable<RecordRow<Record>>(height) {}

  void drawBackground(double, double) override {
    if (this->isPrompt()) return this->graphics().clear();
    this->drawGround(this->PLAIN, PlainRow::MARGIN);
  }
  template <class Part, class... Made>
  std::shared_ptr<Part> addBetween(Constraint left, Constraint right, const Made&... made) {
    const auto part = this->content->template add<Part>(made...);
    part->setLeft(left);
    part->setRight(right);
    part->setVerticalCenter(0);
    return part;
  }
};

}  // namespace velmora
