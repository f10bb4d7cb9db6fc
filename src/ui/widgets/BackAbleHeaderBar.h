#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The header bar of a screen, with a title and a back button. The button sends BACK; the screen must then close itself.
class BackAbleHeaderBar : public Group {
 public:
  static constexpr char BACK[] = "back";

  explicit BackAbleHeaderBar(const QString& title = {});

  const QString& title() const { return titleLabel->text(); }
  void setTitle(const QString& title) { titleLabel->setText(title); }
  const QString& returnInfo() const { return returnBtn->text(); }
  void setReturnInfo(const QString& caption) { returnBtn->setText(caption); }
  void returnBtnClickHandler(EventObject&);

  bool backable = true;  // if false, the button sends no BACK: for a screen that handles its taps in another way

  // Heights in design units. On iOS 7 and 8, the device's status bar covers the top of this bar. headBarTop is the
  // height of the covered part.
  const double headBarContentHeight = 88;
  const double headBarTop = ApplicationInfo::isIOS7() ? 40 : 0;
  const double headBarHeight = headBarTop + headBarContentHeight;

  const std::shared_ptr<Button> returnBtn;
  const std::shared_ptr<Label> titleLabel;

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
