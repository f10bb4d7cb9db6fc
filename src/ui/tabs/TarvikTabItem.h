#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// One tab of the bottom bar: a picture above its caption, and a red dot for news. The tab navigator makes it, selects
// it and gives it its style.
class TarvikTabItem : public Component {
 public:
  TarvikTabItem();

  const QString& text() const { return text_; }
  void setText(const QString& text);
  bool selected() const { return selected_; }
  void setSelected(bool selected);
  bool showFlag() const { return showFlag_; }
  void setShowFlag(bool show);

  // They show from the next change of something else on.
  QString normalIcon, selectedIcon;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  QString text_;
  bool selected_ = false, showFlag_ = false;
  std::shared_ptr<RichBitmapImage> picture_;
  std::shared_ptr<Label> caption_;
  std::shared_ptr<Element> flag_;
};

}  // namespace velmora
