#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// One tab in the bar of a TarvikTabNavigator: a picture, a caption below it, and a red dot if there is something new.
// The navigator creates it.
class TarvikTabItem : public Component {
 public:
  TarvikTabItem();

  const QString& text() const { return text_; }
  void setText(const QString& text);
  bool selected() const { return selected_; }
  void setSelected(bool selected);
  bool showFlag() const { return showFlag_; }
  void setShowFlag(bool show);

  // The icons of the tab while it is not selected and while it is. Set them before the tab is shown: a later change
  // becomes visible only when the tab's text, selection or red dot changes, too.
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
