#pragma once

#include "screens/Placeholder.h"
#include "ui/component/List.h"

namespace velmora {

// A list that gets all its records at once, not page by page. It fills its parent. To leave room above it, for example,
// call setTop().
template <class Row>
class CRMList : public Group {
 public:
  using Pointer = std::shared_ptr<typename Row::Record>;

  // `made` are the constructor arguments of each row.
  template <class... Made>
  explicit CRMList(const Made&... made) {
    fillBetween(0, 0);
    list_->fillParent();
    list_->setRenderer<Row>(made...);
    list_->setItems(records_);
    list_->addEventListener(ListBase::ITEM_CLICK, listener(this, &CRMList::onRow));
  }

  std::function<void(const Pointer&)> onTap;

  std::vector<Pointer> records() const { return records_->toVector(); }
  void show(const std::vector<Pointer>& records, const QString& noticeOfNone) {
    records_->setItems(records);
    records.empty() ? notice_->showReason(noticeOfNone) : notice_->hide();
  }
  void scrollToTop() { list_->scrollTo(0); }

 private:
  void onRow(IndexChangeEvent& event) {
    if (onTap) onTap(records_->at(event.newIndex));
  }

  const std::shared_ptr<ListOf<typename Row::Record>> records_ = std::make_shared<ListOf<typename Row::Record>>();
  const std::shared_ptr<List> list_ = add<List>();
  const std::shared_ptr<Placeholder> notice_ = add<Placeholder>([] {});
};

}  // namespace velmora
