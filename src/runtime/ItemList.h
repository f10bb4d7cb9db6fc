#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "runtime/Subscription.h"

namespace velmora {

// Base of every record that a list on the screen can show.
struct Item {
  virtual ~Item() = default;
};

// A change of an ItemList. It affects `count` items from `index` on.
struct ListChange {
  enum Kind { INSERTED, REMOVED, REPLACED, UPDATED, RESET };
  Kind kind;
  int index = 0;
  int count = 0;
};

// An observable list of records. Lists on the screen follow it; use ListOf<T> to read and write it with its type.
class ItemList {
 public:
  ItemList() = default;
  ItemList(const ItemList&) = delete;
  ItemList& operator=(const ItemList&) = delete;
  virtual ~ItemList() = default;

  int count() const { return int(items_.size()); }
  bool empty() const { return items_.empty(); }
  const std::shared_ptr<Item>& item(int index) const { return items_.at(size_t(index)); }
  // Returns -1 if the list does not contain the record.
  int indexOf(const Item* item) const;

  void removeAt(int index, int count = 1);
  void clear() { assign({}); }
  // Call it when fields of a record have changed, so that its row is drawn anew.
  void itemUpdated(const Item* item);

  // Calls `changed` after each change of the list, until the subscription ends.
  [[nodiscard]] Subscription onChange(std::function<void(const ListChange&)> changed) const {
    return listeners_.add(std::move(changed));
  }

 protected:
  void assign(std::vector<std::shared_ptr<Item>> items);
  void insert(int index, std::vector<std::shared_ptr<Item>> items);
  void replace(int index, std::shared_ptr<Item> item);
  const std::vector<std::shared_ptr<Item>>& items() const { return items_; }

 private:
  std::vector<std::shared_ptr<Item>> items_;
  Callbacks<const ListChange&> listeners_;
};

template <class T>
class ListOf : public ItemList {
 public:
  using Pointer = std::shared_ptr<T>;

  Pointer at(int index) const { return std::static_pointer_cast<T>(item(index)); }
  Pointer operator[](int index) const { return at(index); }
  Pointer value(int index) const { return index >= 0 && index < count() ? at(index) : nullptr; }

  void append(Pointer item) { insert(count(), {std::move(item)}); }
  void prepend(Pointer item) { insert(0, {std::move(item)}); }
  void insertAt(int index, Pointer item) { insert(index, {std::move(item)}); }
  void append(const std::vector<Pointer>& more) { insert(count(), {more.begin(), more.end()}); }
  void insertAt(int index, const std::vector<Pointer>& more) { insert(index, {more.begin(), more.end()}); }
  void setAt(int index, Pointer item) { replace(index, std::move(item)); }
  void setItems(const std::vector<Pointer>& all) { assign({all.begin(), all.end()}); }
  std::vector<Pointer> toVector() const {
    std::vector<Pointer> all;
    for (int i = 0; i < count(); ++i) all.push_back(at(i));
    return all;
  }
  template <class Before>
  void sort(Before before) {
    auto all = toVector();
    std::stable_sort(all.begin(), all.end(), [&](const Pointer& a, const Pointer& b) { return before(*a, *b); });
    setItems(all);
  }
  template <class Test>
  Pointer find(Test test) const {
    for (int i = 0; i < count(); ++i)
      if (auto one = at(i); test(*one)) return one;
    return nullptr;
  }
};

}  // namespace velmora
