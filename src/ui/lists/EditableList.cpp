/*
 * Keeps the edit mode of a list and the flags of its records in step. A change of the records or a
 * call of setEditing() ends in spreadMode(), which writes the mode into each record, and the
 * SlidingRows follow these flags by themselves. A tap on a row changes toDel or goes out through
 * onOpen.
 */
#include "ui/lists/EditableList.h"

#include "ui/lists/SlidingRow.h"

namespace velmora {

EditableList::EditableList() {
  addEventListener(ITEM_CLICK, listener(this, &EditableList::onRowTap));
  addEventListener(SlidingRow::DELETE_TAP, listener(this, &EditableList::onDeleteTap));
}

std::shared_ptr<EditableItem> EditableList::recordAt(int index) const {
  return std::static_pointer_cast<EditableItem>(items()->item(index));
}

void EditableList::follow() {
  changes_ = items() ? items()->onChange([this](const ListChange&) { setEditing(editing_); }) : Subscription();
  setEditing(editing_);
}

void EditableList::setEditing(bool editing) {
  const bool before = std::exchange(editing_, editing && count() > 0);
  spreadMode();
  if (editing_ != before && onEditing) onEditing(editing_);
}

void EditableList::spreadMode() {
  for (int i = 0; i < count(); ++i) {
    const auto record = recordAt(i);
    if (!editing_) record->toDel = false;
    record->isEditting = editing_;
  }
}

void EditableList::onRowTap(IndexChangeEvent& event) {
  const auto tapped = recordAt(event.newIndex);
  const bool marks = editing_ && tapped->deletable();
  // Leaves at most one row marked: if row 2 is marked, a tap on a deletable row 4 clears 2 and
  // marks 4, and a second tap on 4 clears it.
  for (int i = 0; i < count(); ++i) recordAt(i)->toDel = marks && i == event.newIndex && !tapped->toDel;
  if (!marks && onOpen) onOpen(tapped);
}

void EditableList::onDeleteTap(EventObject& event) {
  const auto record = static_cast<SlidingRow*>(event.target())->data();
  if (onDelete) onDelete(record);
}

}  // namespace velmora
