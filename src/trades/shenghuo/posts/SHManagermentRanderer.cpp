#include "shenghuo/posts/SHManagermentRanderer.h"

#include "screens/Columns.h"
#include "screens/batch/ShownTitle.h"
#include "services/membership/OwnPosts.h"
#include "shenghuo/ShopStyles.h"
#include "shenghuo/TimeFormatUtil.h"

namespace velmora {
namespace {

constexpr double POST_HEIGHT = 140, POST_INSET = 24, POST_GAP = 8, BAR_HEIGHT = 200;
constexpr int BUTTONS_A_LINE = 3, BUTTON_LINES = 2;
constexpr QRgb BAR_GROUND = 0x473D34;
constexpr Style ManagementRendererText{.color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style FEE{.color = 0xD9D2C9, .size = 22, .fontName = fonts::LIGHT, .wordWrap = true};
// For the text about the fee for a refresh: its width in percent of the bar, and the space above it.
constexpr double FEE_PERCENT = 64, FEE_INSET = 12;
constexpr Style ManagementRendererButton{.normalBackgroundAlpha = 0, .textStyle = &ManagementRendererText};

constexpr struct {
  const char *caption, *icon, *event;
} OPERATIONS[] = {{"刷新", "resource3_0/zp/job_update.png", SHManagermentRanderer::ITEM_REFRESH},
                  {"查看", "resource3_0/zp/job_look.png", SHManagermentRanderer::ITEM_CLICK},
                  {"分享", "resource3_0/zp/share.png", SHManagermentRanderer::ITEM_SHARE},
                  {"删除", "resource3_0/zp/job_close.png", SHManagermentRanderer::ITEM_DELETE}};

}  // namespace

SHManagermentRanderer::SHManagermentRanderer() : Pressable(POST_HEIGHT) {
  const auto column = addColumn(*content, POST_GAP, MARGIN);
  column->setPaddingTop(POST_INSET);
  title_ = column->add<Label>(ShopStyles::Title);
  title_->setPercentWidth(100);
  const auto figures = addLine(*column);
  visits_ = figures->add<Label>(ShopStyles::Remark);
  visits_->setPercentWidth(100);
  time_ = figures->add<Label>(ShopStyles::Time);
}

void SHManagermentRanderer::show(const InfoManagerVO& post) {
  const bool hasCategory = !post.catename.isEmpty() && post.catename != "未知";
  title_->setText((hasCategory ? "[" + post.catename + "]" : QString()) + shownTitle(post.title));
  visits_->setText("昨日浏览:" + QString::number(post.browse));
  time_->setText(TimeFormatUtil::formatTime(post.posttime));
  if (post.isShowMenu && !bar_) addBar();
  if (bar_) bar_->setVisible(post.isShowMenu);
}

void SHManagermentRanderer::addBar() {
  auto tiles = std::make_unique<TileLayout>();
  tiles->columnCount = BUTTONS_A_LINE;
  tiles->justify = true;
  tiles->horizontalGap = tiles->verticalGap = 0;
  bar_ = content->add<Group>();
  bar_->setBackgroundColor(BAR_GROUND);
  bar_->setPercentWidth(100);
  bar_->setTop(POST_HEIGHT);
  bar_->setHeight(BAR_HEIGHT);
  const auto buttons = bar_->add<Group>();
  buttons->setLayout(std::move(tiles));
  buttons->setPercentWidth(100);
  for (const auto& operation : OPERATIONS) {
    const auto button = std::make_shared<Button>(ManagementRendererButton, operation.caption);
    button->setHeight(BAR_HEIGHT / BUTTON_LINES);
    button->showIcon = true;
    button->setIcon(operation.icon);
    // A tap on the refresh button spends money at once. If the button appears where the merchant has just tapped, it
    // first ignores taps, so that they have time to see it.
    if (operation.event == ITEM_REFRESH) button->tapGuardMs = LOOK_MS;
    button->addEventListener(TouchEvent::CLICK, [this, type = operation.event](EventObject&) {
      dispatchEvent(ManagementControlEvent(type, std::static_pointer_cast<InfoManagerVO>(data())));
    });
    buttons->addElement(button);
  }
  // Show the fee for a refresh here: a tap on the button spends it at once, without a question.
  const auto fee = bar_->add<Label>(FEE, REFRESH_FEE);
  fee->setPercentWidth(FEE_PERCENT);
  fee->setRight(MARGIN);
  fee->setTop(BAR_HEIGHT / BUTTON_LINES + FEE_INSET);
}

void SHManagermentRanderer::measure() {
  Pressable::measure();
  if (!isPrompt() && bar_ && bar_->visible()) setMeasuredSize(measuredWidth(), POST_HEIGHT + BAR_HEIGHT);
}

void SHManagermentRanderer::drawBackground(double, double) {
  isPrompt() ? graphics().clear() : drawGround(PLAIN, MARGIN);
}

}  // namespace velmora
