#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The header bar of a screen: its title, and a button that goes back. It sends BACK; the screen leaves then.
class BackAbleHeaderBar : public Group {
 public:
  static constexpr char BACK[] = "back";

  explicit BackAbleHeaderBar(const QString& title = {});

  const QString& title() const { return titleLabel->text(); }
  void setTitle(const QString& title) { titleLabel->setText(title); }
  const QString& returnInfo() const { return returnBtn->text(); }
  void setReturnInfo(const QString& caption) { returnBtn->setText(caption); }
  void returnBtnClickHandler(EventObject&);

  bool backable = true;  // off while an editing mode is open: the button sends nothing

  // Design units. Where the status bar of the device lies over the app, the content begins below it.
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
