/*
 * Builds the screen from the shared list of pictures, a welcome text for an empty list, and a bar
 * with the two source buttons. The buttons and the list are public, because the controller
 * attaches the listeners.
 */
#include "chat/assistant/ImageAssistantView.h"

#include "chat/assistant/AssistantListRenderer.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double SOURCES_HEIGHT = 100, WELCOME_GAP = 28, WELCOME_WIDTH = 460;

}  // namespace

ImageAssistantView::ImageAssistantView(const std::shared_ptr<ListOf<ImgAssistantData>>& pictures) : Screen("发图助手") {
  setBackgroundColor(0xF5F2F0);
  imgLst->fillBetween(0, SOURCES_HEIGHT);
  imgLst->setRenderer<AssistantListRenderer>();
  imgLst->setItems(pictures);

  const auto welcome = body->add<VGroup>();
  welcome->setHorizontalCenter(0);
  welcome->setVerticalCenter(-SOURCES_HEIGHT);
  welcome->setHorizontalAlign(BoxLayout::MIDDLE);
  welcome->setGap(WELCOME_GAP);
  welcome->add<BitmapImage>("resource3_0/desk/imgAssistant.png");
  welcome->add<Label>(styles::GrayLabel_28_center_wrap, "不用数据线，拍照或从相册选一张，\n就能发送到Velmora桌面版")
      ->setWidth(WELCOME_WIDTH);
  welcome->setVisible(pictures->empty());
  // New pictures are put at the front of the list, so scrolling to 0 shows them. Other changes,
  // such as the removal of the oldest picture, must not move the list. The subscription is kept in
  // a member to last as long as the screen.
  following_ = pictures->onChange([this, welcome](const ListChange& change) {
    if (change.kind != ListChange::INSERTED) return;
    welcome->setVisible(false);
    imgLst->scrollTo(0);
  });

  const auto sources = body->add<HGroup>();
  sources->fillWidth(SOURCES_HEIGHT);
  sources->setBottom(0);
  sources->setBackgroundColor(0x40352D);
  cameraBtn = sources->add<Button>(views::AssistantButtonStyle, "拍照");
  albumBtn = sources->add<Button>(views::AssistantButtonStyle, "相册");
  for (const auto& button : {cameraBtn, albumBtn}) button->fillParent();
}

}  // namespace velmora
