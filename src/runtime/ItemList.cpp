/*
 * Changes an ordered list of shared records and tells the listeners after each change, so that
 * they already see the new contents. Removal and insertion clamp their positions to the list, and
 * calls that add or remove nothing are not reported.
 */
#include "runtime/ItemList.h"

#include <algorithm>

namespace velmora {

int ItemList::indexOf(const Item* item) const {
  const auto at = std::find_if(items_.begin(), items_.end(), [item](const auto& one) { return one.get() == item; });
  return at == items_.end() ? -1 : int(at - items_.begin());
}

void ItemList::removeAt(int index, int count) {
  // In a list of 5 records, removeAt(3, 9) becomes index 3 and count 2.
  index = std::clamp(index, 0, this->count());
  count = std::clamp(count, 0, this->count() - index);
  if (!count) return;
  // Keep the removed records until all listeners have been called: rows that still show them may use them.
  const std::vector<std::shared_ptr<Item>> removed(items_.begin() + index, items_.begin() + index + count);
  items_.erase(items_.begin() + index, items_.begin() + index + count);
  listeners_.call({ListChange::REMOVED, index, count});
}

void ItemList::itemUpdated(const Item* item) {
  if (const int index = indexOf(item); index >= 0) listeners_.call({ListChange::UPDATED, index, 1});
}

void ItemList::assign(std::vector<std::shared_ptr<Item>> items) {
  if (items_.empty() && items.empty()) return;
  // Keeps the former records alive until the listeners have returned.
  const auto former = std::exchange(items_, std::move(items));
  listeners_.call({ListChange::RESET, 0, count()});
}

void ItemList::insert(int index, std::vector<std::shared_ptr<Item>> items) {
  if (items.empty()) return;
  index = std::clamp(index, 0, count());
  items_.insert(items_.begin() + index, items.begin(), items.end());
  listeners_.call({ListChange::INSERTED, index, int(items.size())});
}

void ItemList::replace(int index, std::shared_ptr<Item> item) {
  // The index is not clamped here: at() throws for one outside the list, and a negative one turns
  // into a huge size_t.
  const auto former = std::exchange(items_.at(size_t(index)), std::move(item));
  listeners_.call({ListChange::REPLACED, index, 1});
}

}  // namespace velmora
