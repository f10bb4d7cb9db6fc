/*
 * Lists the stored drafts, and opens or deletes them. load() wraps each draft in a row and
 * replaces the content of listData_, which draftList_ displays. Taps and deletions hand only the
 * msgId to the model, which works on the stored draft, not on the copy in the row. The list is
 * filled by the constructor, and again when posts change, when the screen's effect ends and when a
 * draft cannot be opened.
 */
#include "posting/drafts/DraftBoxView.h"

#include "events/OwnPostsEvents.h"
#include "forms/screen/PostRecord.h"
#include "posting/PostRoads.h"
#include "posting/drafts/DraftsModel.h"
#include "ui/alerts/Hints.h"
#include "ui/lists/SlidingRow.h"
#include "ui/styles/LabelStyles.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

class DraftListItemRender : public SlidingRow {
 public:
  DraftListItemRender() : SlidingRow(SIZES) {
    const auto firstLine = content->add<HGroup>();
    firstLine->setSides(MARGIN);
    firstLine->setTop(FIRST_LINE);
    firstLine->setVerticalAlign(BoxLayout::MIDDLE);
    title_ = firstLine->add<Label>(TITLE);
    title_->setPercentWidth(100);
    time_ = firstLine->add<Label>(TIME);
    category_ = content->add<Label>(styles::GrayLabel_26);
    category_->setSides(MARGIN);
    category_->setTop(SECOND_LINE);
  }

 private:
  static constexpr Style TITLE{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .maxLines = 1};
  static constexpr Style TIME{.color = 0x99928D, .size = 24, .fontName = fonts::HELVETICA};
  static constexpr double MARGIN = 30, FIRST_LINE = 22, SECOND_LINE = 70;
  static constexpr Sizes SIZES{.height = 124, .buttonWidth = 100, .lineLeft = MARGIN};
  static constexpr int LONGEST_TITLE = 19;

  // Shortens a title to 19 characters including the ellipsis: one of 19 stays whole, one of 25
  // becomes its first 18 and "…".
  static QString titleOf(const PublishData& draft) {
    if (draft.title.isEmpty()) return "无标题";
    // QString counts UTF-16 units, and some characters, such as emoji, take two. Counting and
    // cutting in UTF-32 cannot split such a pair.
    const std::u32string letters = draft.title.toStdU32String();
    if (letters.size() <= LONGEST_TITLE) return draft.title;
    return QString::fromStdU32String(letters.substr(0, LONGEST_TITLE - 1)) + "…";
  }

  void showRecord() override {
    const PublishData& draft = record<DraftListItemData>().draft;
    title_->setText(titleOf(draft));
    time_->setText(TimeShift::ShowTime(draft.time));
    category_->setText(draft.cateName + (isPublicationOpen(draft) ? "  已提交发布，还没有收到回复" : ""));
  }

  std::shared_ptr<Label> title_, time_, category_;
};

// The cast relies on listData_, which holds rows of this type only.
QString msgIdOf(const std::shared_ptr<EditableItem>& row) {
  return static_cast<const DraftListItemData&>(*row).draft.msgId;
}

}  // namespace

DraftBoxView::DraftBoxView() : Screen("草稿箱") {
  draftList_->fillParent();
  draftList_->setRenderer<DraftListItemRender>();
  // load() makes new row objects each time, so only the msgId tells that two rows stand for the
  // same draft.
  draftList_->idOf = [](const Item& row) { return static_cast<const DraftListItemData&>(row).draft.msgId; };
  draftList_->setItems(listData_);
  draftList_->onOpen = [this](const auto& row) { open(msgIdOf(row)); };
  draftList_->onDelete = [this](const auto& row) { remove(msgIdOf(row)); };
  const auto editBtn = addAction("编辑", [this] { toggleEditing(); });
  // The button's text follows the list's own notification, so toggleEditing() does not need to set
  // it.
  draftList_->onEditing = [editBtn](bool editing) { editBtn->setText(editing ? "完成" : "编辑"); };
  hear(OwnPostsEvent::POSTS_CHANGED, [this] { load(); });
  load();
}

void DraftBoxView::effectComplete() {
  Screen::effectComplete();
  // Nothing is read if another screen is the current one when the effect ends.
  if (isCurrent()) load();
}

void DraftBoxView::load() {
  ask(DraftEvent::GET_DRAFTS, {}, Cover::NONE, [this](const std::vector<PublishData>& drafts) {
    std::vector<std::shared_ptr<DraftListItemData>> rows;
    for (const PublishData& draft : drafts) rows.push_back(std::make_shared<DraftListItemData>(draft));
    listData_->setItems(rows);
  });
}

void DraftBoxView::open(const QString& msgId) {
  ask(DraftEvent::GET_DRAFT, msgId, Cover::BUSY, [](const DraftEvent::Opening& found) {
    // The form gets the city and the membership flag from the draft just read, so the list of
    // cities is not needed here.
    openPostForm(found.listKey, found.category, found.draft->cityId, found.draft->isVIP, found.draft);
  }).orElse([this](const Failure& failure) {
    showWarning(textOf(failure));
    // The draft may be gone from the store, and reading the list again removes its row.
    load();
  });
}

void DraftBoxView::remove(const QString& msgId) {
  ask(DraftEvent::DELETE_DRAFT, msgId, Cover::NONE, [this, msgId] {
    // The row is looked up by msgId only after the deletion has succeeded, because load() may have
    // replaced all rows since the request. It may also have dropped this one, hence the check for
    // null.
    const auto row = listData_->find([&](const DraftListItemData& one) { return one.draft.msgId == msgId; });
    if (row) listData_->removeAt(listData_->indexOf(row.get()));
  });
}

void DraftBoxView::toggleEditing() {
  if (listData_->empty()) return showWarning("您目前没有任何待发布信息。");
  draftList_->setEditing(!draftList_->editing());
}

}  // namespace velmora
