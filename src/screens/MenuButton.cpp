/*
 * Places an icon button at the right edge of a header bar; a tap is reported first and then slides
 * the view.
 */
#include "screens/MenuButton.h"

#include "events/Reports.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {

MenuButton::MenuButton(const BackAbleHeaderBar& header) : Button(styles::YellowButton_34_icon) {
  showIcon = true;
  setIcon("resource3_0/icon/menuWhite.png");
  setRight(0);
  // Read once here: a header that changes later does not move the button.
  setTop(header.headBarTop);
  setSize(WIDTH, header.headBarContentHeight);
  addEventListener(TouchEvent::CLICK, [](EventObject&) {
    ReportLog::report(ReportLogData::MAINVERTICALTAB_BTN_CLICK);
    ViewNavigator::instance().autoSlideToAnchorOrLeft(true);
  });
}

}  // namespace velmora
