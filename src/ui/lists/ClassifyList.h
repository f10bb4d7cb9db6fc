#pragma once

#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"
#include "ui/lists/ChineseSort.h"

namespace velmora {

// A list in alphabetic order, with a heading for each letter. A tap on a heading selects it like any other row: ignore
// a selected record if its classifyFlag is set.
class ClassifyList : public List {
 public:
  // Sorts the given list and inserts headings into it, unless its first record is a heading already. Records that are
  // added later are neither sorted nor given headings.
  template <class Row>
  void setItems(const std::shared_ptr<ListOf<Row>>& items) {
    static_assert(std::is_base_of_v<ClassifyListDataItem, Row>);
    if (items && !items->empty() && !items->at(0)->classifyFlag)
      items->setItems(ChineseSort::formatArrayFromFirstLetter(items->toVector()));
    List::setItems(items);
  }
};

// A row of a ClassifyList. To change its look, derive a class. In drawBackground(), call this class's function before
// you draw, since it clears the row.
class ClassifyListRenderer : public Component, public ItemRenderer {
 public:
  ClassifyListRenderer();

  const std::shared_ptr<ClassifyListDataItem>& data() const { return data_; }
  void setData(const std::shared_ptr<Item>& data) override;
  int itemIndex() const { return itemIndex_; }
  void setItemIndex(int index) override { itemIndex_ = index; }
  bool selected() const { return selected_; }
  void setSelected(bool selected) override { selected_ = selected; }
  // 0 normal, 1 pressed
  int mouseState() const { return mouseState_; }
  void setMouseState(int state);

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  bool isHeading() const { return data_ && data_->classifyFlag; }
  bool followsHeading() const;
  void onTouch(TouchEvent& event) { setMouseState(event.type() == QLatin1String(TouchEvent::DOWN)); }

  std::shared_ptr<ClassifyListDataItem> data_;
  int itemIndex_ = -1, mouseState_ = 0;
  bool selected_ = false;
  std::shared_ptr<Label> heading_, text_;
};

// The column of letters beside a ClassifyList.
class AlphabetIndexBar : public VGroup {
 public:
  // Sent when the finger has touched a letter, or has moved to another one.
  static constexpr char LETTER_CHANGE[] = "letterChange";

  AlphabetIndexBar();
  const QString& alaphabet() const { return alaphabet_; }  // the last letter reported

 protected:
  void createChildren() override;
  void updateDisplayList(double width, double height) override;

 private:
  void onTouch(TouchEvent& event);

  QString alaphabet_ = "";
};

// A ClassifyList with the column of letters at its right. Screens use this class.
class ClassifyIndexList : public HGroup {
 public:
  ClassifyIndexList() : ClassifyIndexList(std::make_shared<ClassifyList>()) {}
  explicit ClassifyIndexList(const std::shared_ptr<ClassifyList>& list);

  // Without this call, the rows are ClassifyListRenderers.
  template <class Renderer, class... Args>
  void setItemRenderer(Args... args) {
    list->setRenderer<Renderer>(args...);
  }

  const std::shared_ptr<ClassifyList> list;

 protected:
  void createChildren() override;

 private:
  void onLetter(EventObject& event);

  std::shared_ptr<AlphabetIndexBar> bar_;
};

}  // namespace velmora
