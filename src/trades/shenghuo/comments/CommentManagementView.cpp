/*
 * Shows the shop's rating, a row of tabs and the comments that match the chosen tab. A tap on a
 * tab hands its filter to the paged list, and a tap on a row broadcasts the comment so that its
 * conversation can be opened. The rating is requested separately and fills the summary when it
 * arrives, independently of the list.
 */
#include "shenghuo/comments/CommentManagementView.h"

#include "screens/Columns.h"
#include "screens/TabStrip.h"
#include "shenghuo/Reports.h"
#include "shenghuo/ShopStyles.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

constexpr int COMMENTS_A_PAGE = 10;
constexpr double SUMMARY_HEIGHT = 104, SUMMARY_GAP = 8;
constexpr Style COUNT{.color = 0x99928D, .size = 24, .fontName = fonts::LIGHT, .maxLines = 1};

// Tabs to choose comments by their rating. The first tab is selected at the start.
class CommentTabMenu : public TabStrip {
 public:
  static constexpr double HEIGHT = 90;
  static constexpr char LEVEL_ALL[] = "", LEVEL_FIVE[] = "5", LEVEL_FOUR[] = "4", LEVEL_LESS_THREE[] = "3";

  explicit CommentTabMenu(const std::function<void(const QString& filter)>& itemClickCallBackHander)
      : TabStrip(captions()) {
    setHeight(HEIGHT);
    setSelectIndex(0);
    // The callback is copied into the lambda, since the parameter is a reference that may not
    // outlive the constructor. selected_ changes before setSelectIndex() is called, so a redraw
    // from there already shades the new tab.
    onTap = [this, itemClickCallBackHander](int index) {
      ReportLog::report(TABS[index].report);
      setSelectIndex(selected_ = index);
      itemClickCallBackHander(TABS[index].filter);
    };
  }

 protected:
  // Shades the selected tab and draws a line along the lower edge. With a width of 720, each of
  // the four tabs takes 180, so the tab with index 2 is shaded from 360 to 540.
  void drawBackground(double width, double height) override {
    TabStrip::drawBackground(width, height);
    const double each = width / double(std::size(TABS));
    graphics().beginFill(SHADE, SHADE_ALPHA);
    graphics().drawRect(each * selected_, 0, each, height);
    graphics().drawRect(0, height - 1, width, 1);
  }

 private:
  static constexpr QRgb SHADE = 0xD6931E;
  static constexpr double SHADE_ALPHA = 0.12;
  // The position in this table is the index that onTap receives, and captions() keeps the same
  // order. The first row must remain the one for all comments, as the constructor selects index 0.
  static constexpr struct {
    const char *caption, *filter, *report;
  } TABS[] = {{"全部", LEVEL_ALL, ReportLogKey::SH_BUTTON_COMMENT_CENTALL},
              {"5分", LEVEL_FIVE, ReportLogKey::SH_BUTTON_COMMENT_CENT5},
              {"4分", LEVEL_FOUR, ReportLogKey::SH_BUTTON_COMMENT_CENT4},
              {"3分及以下", LEVEL_LESS_THREE, ReportLogKey::SH_BUTTON_COMMENT_CENT3}};

  static QStringList captions() {
    QStringList all;
    for (const auto& tab : TABS) all.append(tab.caption);
    return all;
  }

  int selected_ = 0;
};

}  // namespace

CommentManagementView::CommentManagementView() : Screen("评价管理") {
  using namespace CommentEvent;
  addSummary();
  // The list is created only below. That is sufficient because the callback runs on a tap, not
  // during construction.
  body->add<CommentTabMenu>([this](const QString& filter) { postlist_->setFilter(filter); })->setTop(SUMMARY_HEIGHT);
  const auto area = body->add<Group>();
  // The list begins under the summary and the tabs, at 104 + 90 = 194, and reaches to the bottom.
  area->fillBetween(SUMMARY_HEIGHT + CommentTabMenu::HEIGHT, 0);
  postlist_ = area->add<PagedList<SHCommentListRanderer, QString>>(
      GET_COMMENT_NEW_INFO, GET_COMMENT_LIST_INFO, Paging{.pageSize = COMMENTS_A_PAGE, .empty = "还没有这样的评价"});
  postlist_->onTap = [](const CommentPtr& comment) {
    Framework::getInstance().broadcast(SHEvent::SHOW_COMMENTMANAGEMENTDETAIL_VIEW, comment);
  };
  // The handler writes to the labels and stars that addSummary() creates, so that call has to come
  // first. Without a rating, no star is lit.
  ask(GET_COMMENT_SYNTHESIZE_INFO, {}, Cover::NONE, [this](const ShopRating& rating) {
    level_->setText("综合评分:" + figure(rating.evalavg));
    stars_->initLevel(rating.evalavg.value_or(0));
    commentcount_->setText("共" + figure(rating.commentcount) + "条评价");
  });
  ReportLog::report(ReportLogKey::SH_SHOW_VIEW_COMMENT);
}

void CommentManagementView::addSummary() {
  const auto summary = addLine(*body, SUMMARY_GAP);
  summary->setHeight(SUMMARY_HEIGHT);
  summary->setPadding(ShopStyles::MARGIN, 0);
  summary->setBackgroundColor(ShopStyles::GROUND);
  level_ = summary->add<Label>(ShopStyles::Line, "综合评分:");
  stars_ = summary->add<CommentLevel>();
  stars_->setPercentWidth(100);
  commentcount_ = summary->add<Label>(COUNT);
}

void CommentManagementView::setLastComments(const CommentPtr& comment) {
  const QString& filter = postlist_->filter();
  if (filter == CommentTabMenu::LEVEL_ALL || filter == QString::number(comment->commentlevel))
    postlist_->prepend(comment);
}

}  // namespace velmora
