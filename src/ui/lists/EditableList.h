#pragma once

#include "model/EditableItem.h"
#include "ui/component/List.h"

namespace velmora {

// A list whose rows the user can delete. In edit mode, a tap on a row shows its delete button. The rows must be
// SlidingRows, which draw this button. The list itself deletes nothing: onDelete has to remove the record.
class EditableList : public List {
 public:
  using Heard = std::function<void(const std::shared_ptr<EditableItem>&)>;

  EditableList();

  template <class Record>
  void setItems(const std::shared_ptr<ListOf<Record>>& records) {
    static_assert(std::is_base_of_v<EditableItem, Record>);
    List::setItems(records);
    follow();
  }

  // Edit mode also applies to records that are added later. It ends when no record is left, and cannot begin without
  // one.
  bool editing() const { return editing_; }
  void setEditing(bool editing);

  // Called when the user has tapped a row. In edit mode, it is called only for rows that cannot be deleted. On the
  // others, a tap shows or hides the delete button.
  Heard onOpen;
  Heard onDelete;  // a row's delete button was tapped
  // Called when edit mode has begun (true) or ended (false), so that the screen can relabel its edit button.
  std::function<void(bool)> onEditing;

 private:
  int count() const { return items() ? items()->count() : 0; }
  std::shared_ptr<EditableItem> recordAt(int index) const;
  void follow();
  void spreadMode();
  void onRowTap(IndexChangeEvent& event);
  void onDeleteTap(EventObject& event);

  bool editing_ = false;
  Subscription changes_;
};

}  // namespace velmora
