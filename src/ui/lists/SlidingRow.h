#pragma once

#include "model/EditableItem.h"
#include "runtime/ListBase.h"
#include "ui/component/Button.h"

namespace velmora {

// The base of the rows of an EditableList. In edit mode, it shows a delete mark and, after a tap on the row, the delete
// button. A derived class adds its widgets to `content`, placed by constraints, and fills them in showRecord().
class SlidingRow : public Group, public ItemRenderer {
 public:
  static constexpr char DELETE_TAP[] = "deleteTap";  // sent when the delete button is tapped; bubbles up to the list

  struct Sizes {
    double height;
    double indent = 50;  // how far the content moves to make room for the delete mark
    double buttonWidth = 110;
    bool narrows = false;  // to show the delete button, the content gets narrower instead of moving left
    double lineLeft = 0;   // where the line below the row begins
  };

  const std::shared_ptr<EditableItem>& data() const { return data_; }
  void setData(const std::shared_ptr<Item>& data) override;

 protected:
  explicit SlidingRow(const Sizes& sizes);

  template <class Record>
  Record& record() const {
    return static_cast<Record&>(*data_);
  }
  // Fills the row's widgets with the values of the record. Also called when edit mode begins or ends.
  virtual void showRecord() = 0;

  void commitProperties() override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<Group> content;
  const std::shared_ptr<BitmapImage> mark;

 private:
  // How far the parts of the row have slid, from 0 to 1. `indented` is for the content, which makes room for the delete
  // mark. `uncovered` is for the delete button.
  struct Pose {
    double indented = 0, uncovered = 0;
  };

  Pose wantedPose() const;
  void slide();
  void take(const Pose& pose);
  void onTouch(TouchEvent& event);
  void onButton(TouchEvent& event);

  const Sizes sizes_;
  const std::shared_ptr<Group> markPlace_;
  const std::shared_ptr<Button> button_;
  std::shared_ptr<EditableItem> data_;
  QPropertyNotifier followMode_, followMark_;
  Pose pose_;
  Tween slide_;
  bool pressed_ = false;
};

}  // namespace velmora
