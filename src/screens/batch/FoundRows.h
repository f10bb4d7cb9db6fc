#pragma once

#include "ui/component/List.h"

namespace velmora {

// The search results of a list. They cover the list while there are any. Only records that are loaded already are
// searched. A record is found if its title contains the search text exactly as typed.
template <class Row>
class FoundRows : public Group {
 public:
  using Record = typename Row::Record;
  using Pointer = std::shared_ptr<Record>;

  template <class... Given>
  explicit FoundRows(Given... forRows) {
    setBackgroundColor(0xFFFFFF);
    setVisible(false);
    fillParent();
    rows_->fillParent();
    rows_->template setRenderer<Row>(forRows...);
    rows_->setItems(found_);
    rows_->addEventListener(ListBase::ITEM_CLICK, [this](EventObject& event) {
      onTap(found_->at(static_cast<IndexChangeEvent&>(event).newIndex));
    });
    addEventListener(TouchEvent::CLICK, [this](EventObject& event) {
      if (onTapBeside && !dynamic_cast<Row*>(event.target())) onTapBeside();
    });
  }

  std::function<void(const Pointer&)> onTap;
  std::function<void()> onTapBeside;

  // Shows those records whose title contains the text. Hides this element if there are none, or if the text is empty.
  void search(std::vector<Pointer> records, const QString& text) {
    std::erase_if(records, [&](const Pointer& record) { return text.isEmpty() || !record->title.contains(text); });
    if (records != found_->toVector()) found_->setItems(records);
    if (std::exchange(sought_, text) != text) rows_->scrollTo(0);
    setVisible(!records.empty());
  }
  void redraw(const Record& record) { found_->itemUpdated(&record); }

 private:
  const std::shared_ptr<List> rows_ = add<List>();
  QString sought_;
  const std::shared_ptr<ListOf<Record>> found_ = std::make_shared<ListOf<Record>>();
};

}  // namespace velmora
