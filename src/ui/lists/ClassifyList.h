#pragma once

#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"
#include "ui/lists/ChineseSort.h"

namespace velmora {

// A list in alphabetic sections. It sorts the records once, when it gets them, and puts the headings among them: a
// heading can be selected like any row, so test classifyFlag.
class ClassifyList : public List {
 public:
  // Records that begin with a heading are taken as sectioned already.
  template <class Row>
  void setItems(const std::shared_ptr<ListOf<Row>>& items) {
    static_assert(std::is_base_of_v<ClassifyListDataItem, Row>);
    if (items && !items->empty() && !items->at(0)->classifyFlag)
      items->setItems(ChineseSort::formatArrayFromFirstLetter(items->toVector()));
    List::setItems(items);
  }
};

// Its rows. Derived ones call the base first and draw over it.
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

// The column of letters beside such a list.
class AlphabetIndexBar : public VGroup {
 public:
  // The finger came to another letter.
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

// The list with the letters at its right: what screens place.
class ClassifyIndexList : public HGroup {
 public:
  ClassifyIndexList() : ClassifyIndexList(std::make_shared<ClassifyList>()) {}
  explicit ClassifyIndexList(const std::shared_ptr<ClassifyList>& list);

  // The rows are ClassifyListRenderers, unless told otherwise.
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
