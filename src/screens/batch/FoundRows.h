#pragma once

#include "screens/Pager.h"
#include "screens/Placeholder.h"
#include "ui/component/List.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {

// Those of a list's records whose title holds what is searched for. It lies over the list meanwhile, and says so when
// there are none.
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

  // The empty text ends it. The list tells whether more can be found.
  void search(std::vector<Pointer> records, const QString& text, const Pager& list) {
    std::erase_if(records, [&](const Pointer& record) {
      return text.isEmpty() || !NewSearchTextInput::isIn(record->title, text);
    });
    if (records != found_->toVector()) found_->setItems(records);
    if (std::exchange(sought_, text) != text) rows_->scrollTo(0);
    setVisible(!text.isEmpty());
    if (!records.empty())
      rest_->hide();
    else if (list.isLoading())
      rest_->showLoading();
    else
      rest_->showReason(list.hasFailed() ? "信息未能全部加载，请稍后再试" : "没有找到相关的信息");
  }
  void redraw(const Record& record) { found_->itemUpdated(&record); }

 private:
  const std::shared_ptr<List> rows_ = add<List>();
  const std::shared_ptr<Placeholder> rest_ = add<Placeholder>([] {});
  QString sought_;
  const std::shared_ptr<ListOf<Record>> found_ = std::make_shared<ListOf<Record>>();
};

}  // namespace velmora
