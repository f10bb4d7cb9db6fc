/*
 * Gives rows about leads a common layout and a typed way to fill them. setData() casts the general
 * item to the row's own record type and hands it to show(), which the derived row implements.
 */
#pragma once

#include "crm/parts/CRMParts.h"
#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// A row of two lines and an arrow. setData() ignores anything but a Record.
template <class Shown>
class CRMLeadRow : public Pressable<Group>, public ItemRenderer {
 public:
  using Record = Shown;

  void setData(const std::shared_ptr<Item>& data) override {
    // The cast gives null for a null pointer as well as for another type; the row then keeps what
    // it showed before.
    if (const auto* const record = dynamic_cast<const Record*>(data.get())) show(*record);
  }

 protected:
  static constexpr double HEIGHT = 130, BEFORE_ARROW = 80;

  // The lines exist before the derived constructor runs, so that it can add its labels to them.
  CRMLeadRow() {
    setHeight(HEIGHT);
    const std::shared_ptr<VGroup> lines = add<VGroup>();
    lines->setLeft(PlainRow::MARGIN);
    lines->setRight(BEFORE_ARROW);
    lines->setVerticalCenter(0);
    firstLine = lines->add<CRMLine>();
    secondLine = lines->add<CRMLine>();
    const auto arrow = add<BitmapImage>("resource3_0/icon/rightArrow.png");
    arrow->setMiddleRight(PlainRow::MARGIN);
  }

  virtual void show(const Record& record) = 0;

  std::shared_ptr<CRMLine> firstLine, secondLine;

 private:
  void drawBackground(double, double) override { drawGround(PLAIN, PlainRow::MARGIN); }
};

}  // namespace velmora
