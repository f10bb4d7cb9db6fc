/*
 * Draws the follow-ups of a card as rows along a time line, under a head line with a button to add
 * one. Each call of show() rebuilds the rows from the list it is given. Taps change nothing here:
 * they go out through onAdd and onDelete, and the rows stay as they are until the owner calls
 * show() again.
 */
#include "crm/card/CRMDiaryList.h"

#include "crm/parts/CRMParts.h"
#include "screens/Columns.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr Style DirayItemInfoLabel{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT};
constexpr Style DirayItemTimeStyle{.color = 0x99928D, .size = 30, .fontName = fonts::HELVETICA};
constexpr double DIARY_MARGIN = 30, DIARY_HEAD_HEIGHT = 96, ADD_WIDTH = 200, ADD_HEIGHT = 64;
constexpr double DIARY_ROW_HEIGHT = 150, TIMELINE_X = 52, TIMELINE_WIDTH = 2, RING_RADIUS = 11, RING_WIDTH = 4;
constexpr double BOX_LEFT = 96, BOX_INSET = 10, BOX_CORNER = 16, BOX_POINT = 14, BOX_PADDING = 24, ENTRY_INSET = 26;
constexpr QRgb TIMELINE = 0xCCC5C0, RING = 0xFFAF24, BOX = 0xFFFFFF;

// One follow-up: a white box that points at a ring on the time line.
class CRMDirayListRenderer : public Group {
 public:
  CRMDirayListRenderer(const CRMCustomerDiarieVO& diary, bool isTheFirst, bool isTheLast)
      : isTheFirst_(isTheFirst), isTheLast_(isTheLast) {
    fillWidth(DIARY_ROW_HEIGHT);
    addText(DirayItemTimeStyle, dayOf(diary))->setTop(ENTRY_INSET);
    // A follow-up without a text of its own shows the text of its type instead.
    addText(DirayItemInfoLabel, diary.diaryContent.isEmpty() ? diary.diaryTypeText() : diary.diaryContent)
        ->setBottom(ENTRY_INSET);
  }

  void offerDeleting(std::function<void()> tapped) {
    const auto button = add<CRMIconButton>("resource3_0/icon/delBtnIcon.png", std::move(tapped));
    button->setRight(DIARY_MARGIN);
    button->setTop(BOX_INSET);
  }

 private:
  std::shared_ptr<Label> addText(const Style& style, const QString& text) {
    const auto label = add<Label>(style, text);
    label->setLeft(BOX_LEFT + BOX_PADDING);
    label->setRight(DIARY_MARGIN + BOX_PADDING);
    return label;
  }

  // The line leaves a gap for the ring. With a height of 150, `middle` is 75 and `reach` is 64, so
  // the pieces run from 0 to 64 and from 86 to 150. The first row lacks the upper piece and the
  // last row the lower one; a single follow-up has a ring only.
  void drawBackground(double width, double height) override {
    const double middle = height / 2, reach = middle - RING_RADIUS, lineLeft = TIMELINE_X - TIMELINE_WIDTH / 2;
    Graphics& face = graphics();
    face.clear();
    face.noLine();
    face.beginFill(TIMELINE);
    if (!isTheFirst_) face.drawRect(lineLeft, 0, TIMELINE_WIDTH, reach);
    if (!isTheLast_) face.drawRect(lineLeft, height - reach, TIMELINE_WIDTH, reach);
    face.beginFill(BOX);
    face.drawRoundRect(BOX_LEFT, BOX_INSET, width - BOX_LEFT - DIARY_MARGIN, height - 2 * BOX_INSET, BOX_CORNER);
    // The base of the point lies one pixel inside the box, at 97 instead of 96, so that no seam
    // shows between the two. The tip is at 82.
    QPainterPath point({BOX_LEFT + 1, middle - BOX_POINT});
    point.lineTo(BOX_LEFT - BOX_POINT, middle);
    point.lineTo(BOX_LEFT + 1, middle + BOX_POINT);
    face.drawPath(point);
    face.lineStyle(RING_WIDTH, RING);
    face.drawCircle(TIMELINE_X, middle, RING_RADIUS);
  }

  const bool isTheFirst_, isTheLast_;
};

}  // namespace

QString dayOf(const CRMCustomerDiarieVO& diary) {
  // Without this check, an invalid time would be formatted as if it were a real day.
  if (!diary.diaryTime.isValid()) return {};
  return TimeShift::getTimeByFormat("YYYY-MM-DD", diary.diaryTime.toMSecsSinceEpoch());
}

CRMDiaryList::CRMDiaryList() {
  setPercentWidth(100);
  setGap(0);
  setPaddingBottom(DIARY_MARGIN);
  const auto head = add<CRMLine>();
  head->setHeight(DIARY_HEAD_HEIGHT);
  head->setPadding(DIARY_MARGIN, 0);
  head->addRest(styles::GrayLabel_30)->setText("跟进记录");
  addButton_ = head->add<Button>(styles::WhiteButton_30, "添加跟进");
  addButton_->setSize(ADD_WIDTH, ADD_HEIGHT);
  // onAdd is read at the time of the tap, so it can be set after construction. It must be set
  // before the first tap, as calling an empty std::function throws.
  addButton_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { onAdd(); });
  rows_ = addColumn(*this);
}

void CRMDiaryList::show(const QList<CRMCustomerDiarieVO>& diaries, bool editing) {
  addButton_->setShown(editing);
  rows_->removeAllElements();
  for (int i = 0; i < diaries.size(); ++i) {
    const bool isTheLast = i == diaries.size() - 1;
    const auto row = rows_->add<CRMDirayListRenderer>(diaries[i], i == 0, isTheLast);
    // `i` is an index into the list passed to this call, so the owner must call show() again after
    // changing its list. With three follow-ups, rows 0 and 1 get the button; a single one gets
    // none.
    if (editing && !isTheLast) row->offerDeleting([this, i] { onDelete(i); });
  }
}

}  // namespace velmora
