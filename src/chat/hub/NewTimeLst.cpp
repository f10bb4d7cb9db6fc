/*
 * Draws a row of the message list: an icon, then the title and time above a one-line preview.
 * setData() only stores the record and marks the row; commitProperties() later fills the parts and
 * requests a new layout. The row does not watch its record, so a change to the record has to be
 * reported to the list, as ChatListView::follow() does with itemUpdated().
 */
#include "chat/hub/NewTimeLst.h"

#include "contacts/KeptMessage.h"
#include "events/ViewEvents.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr Style TITLE{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style PREVIEW{.color = 0x99928D, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style TIME{.color = 0xB2ACA8, .size = 24, .fontName = fonts::HELVETICA};
constexpr double MARGIN = 24, GAP = 16, LINES_GAP = 6;

}  // namespace

NewTimeLst::NewTimeLst()
    : chatImg(add<RecentListIconCom>()),
      titleTextView(add<Label>(TITLE)),
      disInfoTextView(add<Label>(PREVIEW)),
      timeTextView(add<Label>(TIME)) {
  // Makes the row itself the target of touches, which ChatListView::onPress() needs to find the
  // pressed record.
  mouseChildren = false;
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    dispatchEvent(RecentListEvent(RecentListEvent::RECENT_LIST_ITEM_CLICK, true, false, data_));
  });
}

void NewTimeLst::setData(const std::shared_ptr<Item>& data) {
  // The cast is unchecked, so the list may hold only RecentMessageListVo records.
  data_ = std::static_pointer_cast<RecentMessageListVo>(data);
  invalidateProperties();
}

void NewTimeLst::commitProperties() {
  Pressable::commitProperties();
  if (!data_) return;
  titleTextView->setText(data_->title);
  disInfoTextView->setText(KeptMessage::line(data_->newMessageDis));
  const qint64 time = KeptMessage::timeOf(*data_);
  // A time of zero or less counts as unknown and leaves the label empty.
  timeTextView->setText(time > 0 ? DistanceTimeNow::getFormatTime(time) : QString());
  chatImg->show(*data_);
  invalidateDisplayList();
}

void NewTimeLst::layoutContents(double width, double height) {
  const double left = MARGIN + chatImg->preferredWidth() + GAP;
  const double right = width - MARGIN;
  setElementSize(*chatImg, chatImg->preferredWidth(), chatImg->preferredHeight());
  setElementPosition(*chatImg, MARGIN, std::round((height - chatImg->height()) / 2));

  const double titleHigh = getElementPreferredHeight(*titleTextView);
  const double previewHigh = getElementPreferredHeight(*disInfoTextView);
  // Centres title and preview as one block. With a title 48 high and a preview 40 high in a row of
  // 136, top is (136 - 48 - 6 - 40) / 2 = 21.
  const double top = std::round((height - titleHigh - LINES_GAP - previewHigh) / 2);
  const double timeWide = getElementPreferredWidth(*timeTextView), timeHigh = getElementPreferredHeight(*timeTextView);
  setElementSize(*timeTextView, timeWide, timeHigh);
  setElementPosition(*timeTextView, right - timeWide, top + std::round((titleHigh - timeHigh) / 2));
  // The time keeps its full width and the title gets what is left; in a very narrow row that is 0
  // rather than a negative width.
  setElementSize(*titleTextView, std::max(0.0, right - timeWide - LINES_GAP - left), titleHigh);
  setElementPosition(*titleTextView, left, top);
  setElementSize(*disInfoTextView, std::max(0.0, right - left), previewHigh);
  setElementPosition(*disInfoTextView, left, top + titleHigh + LINES_GAP);
}

}  // namespace velmora
