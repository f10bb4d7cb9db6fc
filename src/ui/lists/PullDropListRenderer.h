#pragma once

#include "model/PullDropListDataItem.h"
#include "runtime/BusyIndicator.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"

namespace velmora {

// The base of the rows of a PullDropList. The list also uses a row for its prompts, such as "loading": the base class
// then hides the row's content and shows the prompt. So a derived class calls the base class first when it fills,
// measures, places or draws the row, and does nothing else for a prompt:
//
//   void commitProperties() override {
//     PullDropListRenderer::commitProperties();
//     if (isPrompt()) return;
//     title->setText(record<PostLstData>().title);
//   }
//   void measure() override {
//     PullDropListRenderer::measure();
//     if (!isPrompt()) setMeasuredSize(measuredWidth(), 117);
//   }
class PullDropListRenderer : public Component, public ItemRenderer {
 public:
  const std::shared_ptr<PullDropListDataItem>& data() const { return _data; }
  void setData(const std::shared_ptr<Item>& data) override;
  int itemIndex() const { return itemIndex_; }
  void setItemIndex(int index) override { itemIndex_ = index; }
  bool selected() const { return selected_; }
  void setSelected(bool selected) override { selected_ = selected; }
  void setVisible(bool visible) override;

 protected:
  bool isPrompt() const { return _data && _data->promptState != PullDropListDataItem::DATA; }
  template <class Record>
  Record& record() const {
    return static_cast<Record&>(*_data);
  }

  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

  std::shared_ptr<PullDropListDataItem> _data;
  std::shared_ptr<BusyIndicator> _busy;
  std::shared_ptr<RichBitmapImage> _icon;
  std::shared_ptr<Label> _label;

 private:
  void hideContent(bool hide);
  void placePair(Element& sign, double gap, double width, double height);

  int itemIndex_ = -1;
  bool selected_ = false;
  // The child elements that are hidden while the row shows a prompt, such as "loading more", in place of a record.
  std::vector<std::weak_ptr<Element>> hidden_;
  bool contentHidden_ = false;
};

}  // namespace velmora
