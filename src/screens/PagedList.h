#pragma once

#include "screens/Page.h"
#include "screens/Pager.h"

namespace velmora {

// A list that loads its records page by page, through the controller of its screen. It fills its parent.
//
//   orders_ = body->add<PagedList<OrderRow>>(GET_ORDERS, Paging{.pageSize = 20, .empty = "暂无预约"});
//   orders_->onTap = [this](const std::shared_ptr<Order>& order) { ... };
//
// Row is a class derived from RecordRow or from PullDropListRenderer. It needs these members:
//
// - Record: the type of the records. RecordRow defines it.
// - idOf(record): returns the id by which the list recognises a record. A record with an empty id equals no other.
// - isBefore(one, other): only needed if the list sorts the records, and does not keep the server's order.
//
// If the answer contains other data beside the rows, derive its type, Answered, from Page.
template <class Row, class Filter = Nothing, class Answered = Page<typename Row::Record>>
class PagedList : public Pager {
 public:
  using Record = typename Row::Record;
  using Pointer = std::shared_ptr<Record>;
  using Source = ReadRequest<PageQuery<Filter>, Answered>;

  PagedList(const Source& pages, const Paging& paging) : PagedList(pages, pages, paging) {}
  PagedList(const Source& firstPage, const Source& nextPages, const Paging& paging)
      : Pager(paging), firstPage_(firstPage), nextPages_(nextPages) {
    list->setItemRenderer<Row>();
    list->list->idOf = [](const Item& row) {
      const auto& record = static_cast<const Record&>(row);
      return record.promptState == PullDropListDataItem::DATA ? Row::idOf(record) : QString();
    };
    list->setData(records_);
  }

  std::function<void(const Pointer&)> onTap;
  std::function<void(const Answered&)> onPage;  // called when the rows of a page are in the list

  const Filter& filter() const { return filter_; }
  // Removes all rows and loads those that match the new filter.
  void setFilter(const Filter& filter) {
    filter_ = filter;
    reload();
  }

  std::vector<Pointer> records() const { return typed(rows()); }
  // Returns the listed record with this id; null if there is none.
  Pointer find(const QString& id) const { return std::static_pointer_cast<Record>(rowWith(id)); }
  // Adds the record at the top. Removes a listed record with the same id.
  void prepend(const Pointer& record) { putFirst(record); }
  // Call it when fields of a listed record have changed, for example because the app has read something new. If the
  // merchant has changed the record, call change() instead.
  void redraw(const Record& record) { records_->itemUpdated(&record); }
  // Call it when the merchant has changed a record, listed or not. If the record is listed, passes it to `edit`. If a
  // page is being loaded, loads that page again, since it may lack the change.
  void change(const QString& id, const std::function<void(Record&)>& edit) {
    outdate();
    apply(id, edit);
  }
  // Call it when the merchant has selected something inside a row. `choice` stores the selection in the record: now,
  // and again each time the record is loaded, since the server does not know the selection. Only the last `choice` for
  // a record counts.
  void choose(const QString& id, const std::function<void(Record&)>& choice) {
    choices_[id] = choice;
    apply(id, choice);
  }

 private:
  static std::vector<Pointer> typed(const Rows& rows) {
    std::vector<Pointer> all;
    for (const auto& row : rows) all.push_back(std::static_pointer_cast<Record>(row));
    return all;
  }

  void apply(const QString& id, const std::function<void(Record&)>& edit) {
    const Pointer record = find(id);
    if (!record) return;
    edit(*record);
    redraw(*record);
  }

  ItemList& data() const override { return *records_; }
  HandleTokenPtr tokenFor(int number, int size, bool isFirst) const override {
    return HandleToken::make(isFirst ? firstPage_ : nextPages_, {number, size, filter_}, {}, TIMEOUT_MS);
  }
  Arrived read(const HandleToken& token) const override {
    const Outcome<Answered> page = token.outcome(firstPage_);
    return {{page->rows.begin(), page->rows.end()}, page->more};
  }
  void insert(int index, const Rows& rows) override {
    const std::vector<Pointer> records = typed(rows);
    for (const Pointer& record : records)
      if (const auto choice = choices_.value(Row::idOf(*record))) choice(*record);
    records_->insertAt(index, records);
  }
  bool sort(Rows& rows) const override {
    if constexpr (requires(const Record& record) { Row::isBefore(record, record); }) {
      const auto isBefore = [](const auto& one, const auto& other) {
        return Row::isBefore(static_cast<const Record&>(*one), static_cast<const Record&>(*other));
      };
      if (std::ranges::is_sorted(rows, isBefore)) return false;
      std::ranges::stable_sort(rows, isBefore);
      return true;
    }
    return false;
  }
  void shown(const HandleToken& token) override {
    if (onPage) onPage(*token.outcome(firstPage_));
  }
  void tapped(const std::shared_ptr<Item>& record) override {
    if (onTap) onTap(std::static_pointer_cast<Record>(record));
  }

  const Source firstPage_, nextPages_;
  Filter filter_ = {};
  QHash<QString, std::function<void(Record&)>> choices_;  // by record id, see choose()
  const std::shared_ptr<ListOf<Record>> records_ = std::make_shared<ListOf<Record>>();
};

}  // namespace velmora
