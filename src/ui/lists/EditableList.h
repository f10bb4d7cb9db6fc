#pragma once

#include "model/EditableItem.h"
#include "ui/component/List.h"

namespace velmora {

// A list of EditableItems, drawn by SlidingRows, whose rows can be deleted. In edit mode a tap on a row uncovers its
// delete button and covers any other. The list deletes nothing itself: its owner removes the record once that is
// stored.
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

  // Records that come later take the mode too. It needs a row, and ends with the last one.
  bool editing() const { return editing_; }
  void setEditing(bool editing);

  Heard onOpen;                         // a row was tapped outside edit mode
  Heard onDelete;                       // its delete button was
  std::function<void(bool)> onEditing;  // the mode changed, for the buttons that switch it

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
