#pragma once

#include "model/EditableItem.h"
#include "runtime/ListBase.h"
#include "ui/component/Button.h"

namespace velmora {

// The base of the rows of an EditableList. In edit mode its content makes room for the delete mark; marked, it slides
// left and uncovers "删除". A derived row puts its parts into `content`, by constraints, and fills them in
// showRecord().
class SlidingRow : public Group, public ItemRenderer {
 public:
  static constexpr char DELETE_TAP[] = "deleteTap";  // bubbles

  struct Sizes {
    double height;
    double indent = 50;  // how far the content moves for the mark
    double buttonWidth = 110;
    bool narrows = false;  // for the button the content gets narrower, and stays in its place
    double lineLeft = 0;   // where the line below it begins
  };

  const std::shared_ptr<EditableItem>& data() const { return data_; }
  void setData(const std::shared_ptr<Item>& data) override;

 protected:
  explicit SlidingRow(const Sizes& sizes);

  template <class Record>
  Record& record() const {
    return static_cast<Record&>(*data_);
  }
  // Also called when the edit mode begins or ends, for what shows in only one of them.
  virtual void showRecord() = 0;

  void commitProperties() override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<Group> content;
  const std::shared_ptr<BitmapImage> mark;

 private:
  // Each from 0 to 1.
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
