/*
 * Shows categories and subcategories as one flat list in which at most one category is unfolded.
 * The answer to the request fills categories_, and showRows() builds all rows from categories_ and
 * open_. A tap changes open_ and has the rows built again, or asks the model to begin a post if
 * the category has no subcategories. Rows are replaced each time, so lasting state belongs in the
 * screen and not in them.
 */
#include "posting/category/PostTypeListView.h"

#include "model/Config.h"
#include "posting/Reports.h"
#include "posting/category/PostTypeModel.h"
#include "posting/drafts/DraftsModel.h"
#include "screens/Pressable.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"

namespace velmora {

// One line of the flat list. The flags describe its place there at the time of showRows() and are
// not updated later.
struct PostTypeRow : Item {
  std::shared_ptr<PublicationTypeData> category;
  bool isShowingChild = false;
  bool isTheLast = false;  // true for the last category, and for the last subcategory of a category
};

namespace {

class PostTypeListRenderer : public Pressable<Group>, public ItemRenderer {
 public:
  PostTypeListRenderer() {
    setHeight(HEIGHT);
    mouseChildren = false;
    name_->setMiddleRight(ARROW_ROOM);
    arrow_->setMiddleRight(MARGIN);
  }

  void setData(const std::shared_ptr<Item>& data) override {
    row_ = std::static_pointer_cast<PostTypeRow>(data);
    if (!row_) return;
    name_->setText(row_->category->type);
    name_->setLeft(textLeft());
    // Without subcategories the arrow is not turned. Otherwise it is turned by -90 degrees when
    // unfolded and by 90 when folded.
    arrow_->setRotation(row_->category->childTypes.empty() ? 0 : row_->isShowingChild ? UP : DOWN);
    invalidateDisplayList();
  }

 protected:
  void drawBackground(double, double) override {
    if (!row_) return;
    // The second argument is 0 where a group ends or unfolds, and otherwise the text's indent: 30
    // for a category, 60 for a subcategory.
    drawGround(row_->category->hasParentNode ? TINTED : PLAIN,
               row_->isShowingChild || row_->isTheLast ? 0 : textLeft());
  }

 private:
  static constexpr Style NAME{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
  static constexpr double HEIGHT = 87, MARGIN = 30, ARROW_ROOM = 70, UP = -90, DOWN = 90;

  double textLeft() const { return row_->category->hasParentNode ? 2 * MARGIN : MARGIN; }

  std::shared_ptr<PostTypeRow> row_;
  const std::shared_ptr<Label> name_ = add<Label>(NAME);
  const std::shared_ptr<BitmapImage> arrow_ = add<BitmapImage>("resource3_0/icon/rightArrow.png");
};

}  // namespace

PostTypeListView::PostTypeListView(bool, const QString& listKey)
    : Screen("选择类别"), listKey_(listKey), typeListData_(std::make_shared<ListOf<PostTypeRow>>()) {
  typeList_->fillParent();
  typeList_->setRenderer<PostTypeListRenderer>();
  typeList_->setItems(typeListData_);
  typeList_->addEventListener(List::ITEM_CLICK, listener(this, &PostTypeListView::onItemClick));
  addAction("草稿箱", [] { Framework::getInstance().broadcast(DraftEvent::SHOW_DRAFT_LIST_VIEW); });
  ask(PostTypeEvent::GET_CATEGORIES, listKey_, Cover::BUSY, [this](const PublicationTypes& categories) {
    categories_ = categories;
    showRows();
  }).orElse([](const Failure& failure) { AlertView::say(textOf(failure, Config::SERVER_FAIL_TEXT)); });
  ReportLog::report(ReportLogData::USE_POSTTYPELIST_VIEW);
}

void PostTypeListView::showRows() {
  std::vector<std::shared_ptr<PostTypeRow>> rows;
  // Takes the group along with the category, because "last" is meant within that group. While
  // nothing is unfolded, open_ is null and matches no category.
  const auto list = [&](const PublicationTypes& group, const auto& category) {
    PostTypeRow& row = *rows.emplace_back(std::make_shared<PostTypeRow>());
    row.category = category;
    row.isShowingChild = category == open_;
    row.isTheLast = category == group.back();
  };
  // With categories A, B and C, where B is unfolded and has b1 and b2, the rows are A, B, b1, b2,
  // C. Both b2 and C are marked as last.
  for (const auto& category : categories_) {
    list(categories_, category);
    if (category != open_) continue;
    for (const auto& kind : category->childTypes) list(category->childTypes, kind);
  }
  typeListData_->setItems(rows);
}

void PostTypeListView::onItemClick(IndexChangeEvent& event) {
  // Holds the category itself, since showRows() below replaces the rows and the index would then
  // point to a different one.
  const auto tapped = typeListData_->at(event.newIndex)->category;
  if (!tapped->hasParentNode) {
    // A second tap folds the category again, and a tap on one without subcategories folds
    // whichever was open. A tap on a subcategory skips this and leaves its parent unfolded.
    open_ = tapped == open_ || tapped->childTypes.empty() ? nullptr : tapped;
    showRows();
  }
  if (!tapped->childTypes.empty()) return;
  ask(PostTypeEvent::PUBLISH_IN, {listKey_, tapped->id()}).orElse([](const Failure& failure) {
    AlertView::say(textOf(failure));
  });
}

}  // namespace velmora
