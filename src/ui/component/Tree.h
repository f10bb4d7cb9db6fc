#pragma once

#include <QtCore/QProperty>

#include "runtime/Guard.h"
#include "ui/component/List.h"

namespace velmora {

// A list with groups that open and close when they are tapped. A tap on any other row sends TREE_CLICK_ITEM. Set first
// which rows are groups, and which field stores whether a group is open:
//
//   tree->itemArray = [](const Friend& row) { return row.uid.isEmpty() ? &row.children : nullptr; };
//   tree->switchFlag = &Friend::isOpen;
template <class Node>
class Tree : public List {
 public:
  static constexpr char TREE_CLICK_ITEM[] = "TREE_CLICK_ITEM";

  Tree() { addEventListener(ITEM_CLICK, listener(this, &Tree::onRow)); }

  std::function<const ListOf<Node>*(const Node&)> itemArray;  // rows within a group; null if the row is no group
  QProperty<bool> Node::*switchFlag = nullptr;                // the record's field that tells whether the group is open

  void setItems(const std::shared_ptr<ListOf<Node>>& items) {
    rows_ = items;
    List::setItems(items);
  }

 private:
  void onRow(EventObject&) {
    const int index = selectedIndex();
    const auto row = rows_ ? rows_->value(index) : nullptr;
    if (!row) return;
    if (!itemArray || !switchFlag) throw Error("由于参数不全，Tree不能识别分组和条目！");
    const ListOf<Node>* const children = itemArray(*row);
    if (!children) {
      dispatchEvent(EventObject(TREE_CLICK_ITEM));
      return;
    }
    QProperty<bool>& open = (*row).*switchFlag;
    if (open) {
      // Counts the rows of this group in the list. The group's own number of members may have changed since it was
      // opened.
      int count = 0;
      while (index + 1 + count < rows_->count() && children->indexOf(rows_->at(index + 1 + count).get()) >= 0) ++count;
      if (count) rows_->removeAt(index + 1, count);
    } else if (!children->empty()) {
      rows_->insertAt(index + 1, children->toVector());
    }
    open = !open;
    rows_->itemUpdated(row.get());
  }

  std::shared_ptr<ListOf<Node>> rows_;
};

}  // namespace velmora
