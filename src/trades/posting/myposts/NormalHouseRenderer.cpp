/*
 * Builds the row of one post a single time, in the constructor, and refills its labels whenever
 * show() is called with a post. Only the action buttons are made anew. Whether `actions_` is set
 * is the state that show(), measure() and drawBackground() share: it decides the height and the
 * ground of the row. A tap on a button passes through connect() to raise(), which sends an
 * OwnPostAction with the row's current post up to the screen.
 */
#include "posting/myposts/NormalHouseRenderer.h"

#include "screens/batch/ShownTitle.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr Style POST_TITLE{.color = 0x40352D, .size = 32, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style POST_STATUS{.color = 0xFFFFFF, .size = 22, .fontName = fonts::LIGHT};
constexpr double POST_HEIGHT = 117, POST_FIRST_LINE = 16, POST_SECOND_LINE = 68, POST_GAP = 16, REFRESH_WIDTH = 120;
// ACTION_LINE is a button with the gap that belongs to it, so the gap is 86 - 68 = 18. A change of
// either number moves the gap with it.
constexpr double ACTION_LINE = 86, ACTION_HEIGHT = 68, ACTION_GAP = ACTION_LINE - ACTION_HEIGHT;
constexpr int ACTIONS_A_LINE = 3, SHOWING_STATES[] = {1, 11, 12};
constexpr QSizeF BADGE_SIZE{88, 34};
constexpr QRgb SHOWING_COLOR = 0x5FB878, WAITING_COLOR = 0x99928D;

class PostBadge : public Group {
 protected:
  void drawBackground(double width, double height) override {
    graphics().drawRoundGround(width, height, height / 3, backgroundColor());
  }
};

}  // namespace

NormalHouseRenderer::NormalHouseRenderer() : Pressable(POST_HEIGHT) {
  const auto addLine = [this](double top) {
    const auto line = content->add<HGroup>();
    line->setLeft(MARGIN);
    line->setTop(top);
    line->setGap(POST_GAP);
    line->setVerticalAlign(BoxLayout::MIDDLE);
    return line;
  };
  firstLine_ = addLine(POST_FIRST_LINE);
  title_ = firstLine_->add<Label>(POST_TITLE);
  title_->setPercentWidth(100);
  date_ = firstLine_->add<Label>(styles::GrayLabel_26);
  const auto secondLine = addLine(POST_SECOND_LINE);
  badge_ = secondLine->add<PostBadge>();
  badge_->setSize(BADGE_SIZE.width(), BADGE_SIZE.height());
  status_ = badge_->add<Label>(POST_STATUS);
  status_->setHorizontalCenter(0);
  status_->setVerticalCenter(-Label::INSET);
  figures_ = secondLine->add<Label>(styles::GrayLabel_26);

  refresh_ = content->add<ListRefreshButton>();
  refresh_->setRight(0);
  refresh_->setSize(REFRESH_WIDTH, POST_HEIGHT - 1);
  connect(*refresh_, [this] { raise(OwnPostAction::REFRESH); });
}

void NormalHouseRenderer::show(const OwnPost& post) {
  const bool isListing = post.isListing();
  // A listing keeps the right side free for the refresh button. Its date label is empty but still
  // has its place in the line, with the gap before it, so the margin is 120 - 16 = 104 and not the
  // full width of the button.
  firstLine_->setRight(isListing ? REFRESH_WIDTH - POST_GAP : MARGIN);
  title_->setText(shownTitle(post.title));
  date_->setText(isListing ? QString() : post.time);
  status_->setText(post.statusTitle());
  badge_->setBackgroundColor(std::ranges::count(SHOWING_STATES, post.status.value()) ? SHOWING_COLOR : WAITING_COLOR);
  // A listing shows its time here instead of in the first line. For other posts the second part is
  // empty, and trimmed() then cuts the wide space that would be left at the end.
  figures_->setText(QString("昨日浏览%1　%2").arg(post.viewNum).arg(isListing ? post.time : QString()).trimmed());
  refresh_->setVisible(isListing);
  // The row may have shown another post before, so its old buttons must go. `actions_` is null
  // from here on unless showActions() sets it, and measure() then falls back to the plain height.
  if (actions_) std::exchange(actions_, nullptr)->destroy();
  if (post.showsActions) showActions(post);
  invalidateSize();
}

void NormalHouseRenderer::showActions(const OwnPost& post) {
  auto tiles = std::make_unique<TileLayout>();
  tiles->columnCount = ACTIONS_A_LINE;
  tiles->justify = true;
  tiles->horizontalGap = tiles->verticalGap = ACTION_GAP;
  actions_ = content->add<Group>();
  actions_->setLayout(std::move(tiles));
  actions_->setSides(MARGIN);
  actions_->setTop(POST_HEIGHT);
  // A listing already has the refresh button at the right of its row, so only other posts get one
  // among these tiles.
  if (!post.isListing()) addAction(OwnPostAction::REFRESH, "刷新");
  addAction(OwnPostAction::VIEW, "查看");
  addAction(OwnPostAction::SHARE, "分享");
  addAction(OwnPostAction::DELETE, "删除", post.deleteEnabled);
  if (post.isCar()) addAction(OwnPostAction::MODIFY, "修改");
}

void NormalHouseRenderer::addAction(OwnPostAction::Kind kind, const QString& caption, bool isEnabled) {
  const auto action = std::make_shared<ListItemButton>();
  action->btn->setStyle(isEnabled ? styles::WhiteButton_30 : styles::WhiteButtonDis_34);
  action->setHeight(ACTION_HEIGHT);
  action->btn->setText(caption);
  action->btn->setDisable(!isEnabled);
  if (kind == OwnPostAction::SHARE) {
    action->checkValue(OwnPost::SHARE_KNOWN);
    action->btn->showIcon = true;
    action->btn->setIcon("resource3_0/post/share.png");
  }
  actions_->addElement(action);
  // The listener sits on the outer element, not on `btn`, so it checks `isEnabled` itself: a tap
  // on a disabled button clears the mark for new but sends nothing. `isNew` refers to a field of
  // the very element that holds the listener. Capturing the shared pointer instead would make the
  // element own itself.
  connect(*action, [=, this, &isNew = action->key_isFristOperate] {
    isNew = false;
    if (isEnabled) raise(kind);
  });
}

void NormalHouseRenderer::connect(Element& button, std::function<void()> tapped) {
  button.addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject& tap) {
    tap.stopPropagation();
    tapped();
  });
}

void NormalHouseRenderer::raise(OwnPostAction::Kind kind) {
  // The post is read at the time of the tap, so a refilled row sends the post it shows now. The
  // cast is unchecked: the data of this row must be an OwnPost.
  dispatchEvent(OwnPostAction(kind, std::static_pointer_cast<OwnPost>(data())));
}

void NormalHouseRenderer::measure() {
  Pressable::measure();
  if (isPrompt() || !actions_) return;
  // Rounds up to whole lines: five buttons give (5 + 2) / 3 = 2 lines and a height of 117 + 2 * 86
  // = 289. The gap counted with the last line leaves 18 free below the buttons.
  const int lines = (actions_->numChildren() + ACTIONS_A_LINE - 1) / ACTIONS_A_LINE;
  setMeasuredSize(measuredWidth(), POST_HEIGHT + lines * ACTION_LINE);
}

void NormalHouseRenderer::drawBackground(double, double) {
  isPrompt() ? graphics().clear() : drawGround(actions_ ? TINTED : PLAIN, actions_ ? 0 : MARGIN);
}

}  // namespace velmora
