#include "ui/lists/PullDropList.h"

namespace velmora {
namespace {

using Prompt = PullDropListDataItem;

constexpr char PULL[] = "下拉刷新";
constexpr char LET_GO[] = "松开即可刷新";
// The prompt appears when the list is pulled down by more than this distance, in device pixels.
constexpr double PULL_LEAST = 40;
constexpr double PROMPT_HEIGHT = 80;
constexpr double LATE_LOADING = 220;
constexpr qint64 DONE_MS = 1000;
constexpr qint64 LOADING_PAUSE_MS = 2000;
constexpr Style PROMPT_TEXT{.color = 0x665A52, .size = 24, .fontName = fonts::LIGHT};

}  // namespace

PullDropList::PullDropList()
    : list(std::make_shared<List>()),
      refreshPrompt(std::make_shared<HGroup>()),
      label(std::make_shared<Label>(PROMPT_TEXT, PULL)) {
  setClipped(true);
}

PullDropList::~PullDropList() {
  removePrompts();
}

void PullDropList::createChildren() {
  Group::createChildren();
  list->fillParent();
  addElement(list);
  refreshPrompt->fillWidth(PROMPT_HEIGHT);
  refreshPrompt->setHorizontalAlign(BoxLayout::MIDDLE);
  refreshPrompt->setVerticalAlign(BoxLayout::MIDDLE);
  refreshPrompt->setVisible(false);
  refreshPrompt->mouseEnabled = refreshPrompt->mouseChildren = false;
  refreshPrompt->addElement(label);
  addElement(refreshPrompt);
  list->addEventListener(ListBase::SCROLL, listener(this, &PullDropList::onScroll));
  list->addEventListener(TouchEvent::UP, listener(this, &PullDropList::onRelease));
  list->addEventListener(ListBase::SELECT, listener(this, &PullDropList::onSelect));
}

void PullDropList::destroy() {
  refreshTimeOut_.stop();
  loadingTimeOut_.stop();
  doneEnd_.stop();
  // Removes the rows that say that the list is refreshing or loading. They are among the records, and would appear in
  // the next list that shows the same records.
  show(nullptr, {});
  Group::destroy();
}

// The records, and the prompts among them: rows that say that the list is refreshing or loading more

void PullDropList::show(const std::shared_ptr<ItemList>& data, InsertPrompt insertPrompt) {
  if (data != data_) removePrompts();
  data_ = data;
  insertPrompt_ = std::move(insertPrompt);
  list->setItems(data);
}

std::shared_ptr<PullDropListDataItem> PullDropList::row(int index) const {
  if (!data_ || index < 0 || index >= data_->count()) return nullptr;
  return std::static_pointer_cast<PullDropListDataItem>(data_->item(index));
}

void PullDropList::removePrompts() {
  if (const auto first = row(0); first && first->promptState != Prompt::DATA) data_->removeAt(0);
  if (!data_) return;
  if (const auto last = row(data_->count() - 1); last && last->promptState != Prompt::DATA)
    data_->removeAt(data_->count() - 1);
}

void PullDropList::onSelect(IndexChangeEvent& event) {
  dispatchEvent(IndexChangeEvent(event.type(), event.oldIndex, event.newIndex));
}

// Scrolling, and pulling the list down to refresh it

void PullDropList::onScroll(EventObject&) {
  const double position = std::floor(list->scrollPosition());
  if (refreshSwitch) followPull(position);
  const double most = list->maxScrollPosition(), height = list->height();
  // Loads more only if the user has scrolled down, and not if the end of the list has come nearer because rows were
  // removed.
  const bool down = position > std::exchange(position_, position);
  if (down && most > height && position > most - height + (isAutoLoad ? 0 : LATE_LOADING)) beginLoading();
}

void PullDropList::followPull(double position) {
  const auto first = row(0);
  const bool pulled = position < -fromPixels(PULL_LEAST) && first && first->promptState == Prompt::DATA;
  refreshPrompt->setVisible(pulled);
  if (!pulled) return setReadyToRefresh(false);
  refreshPrompt->setY(-position - refreshPrompt->height());
  setReadyToRefresh(position < -refreshPrompt->height());
}

void PullDropList::setReadyToRefresh(bool ready) {
  if (std::exchange(startRefresh, ready) != ready) label->setText(ready ? LET_GO : PULL);
}

void PullDropList::onRelease(EventObject&) {
  refreshPrompt->setVisible(false);
  const bool ready = startRefresh;
  setReadyToRefresh(false);  // otherwise the end of the next touch would start a refresh, too
  if (ready) beginRefresh();
}

// Refreshing

void PullDropList::beginRefresh() {
  const auto first = row(0);
  if (!refreshSwitch || !first || first->promptState != Prompt::DATA) return;
  doneEnd_.stop();
  insertPrompt_(*data_, 0, Prompt::REFRESHING);
  // Starts the time-out before it sends the event: the receiver may end the refresh at once, and with it the time-out.
  timeOut(refreshTimeOut_, REFRESH_TIME_OUT, &PullDropList::endRefresh);
  dispatchEvent(EventObject(START_REFRESH));
}

void PullDropList::removeRefresh(bool showDone) {
  refreshTimeOut_.stop();
  const auto first = row(0);
  if (!first || (first->promptState != Prompt::REFRESHING && first->promptState != Prompt::REFRESHED)) return;
  if (!showDone) {
    doneEnd_.stop();
    return data_->removeAt(0);
  }
  first->promptState = Prompt::REFRESHED;
  data_->itemUpdated(first.get());
  if (!doneEnd_.running()) doneEnd_.start(DONE_MS, [this] { endRefresh(); });
}

// Loading more rows at the end of the list

void PullDropList::beginLoading() {
  if (!lastLoading_ || Clock::instance().ticks() - *lastLoading_ >= LOADING_PAUSE_MS) beginLoadingNow();
}

void PullDropList::beginLoadingNow() {
  const auto last = data_ ? row(data_->count() - 1) : nullptr;
  if (!loadingSwitch || !last || last->promptState != Prompt::DATA) return;
  lastLoading_ = Clock::instance().ticks();
  insertPrompt_(*data_, data_->count(), Prompt::LOADING_MORE);
  timeOut(loadingTimeOut_, LOADING_TIME_OUT, &PullDropList::removeLoading);
  dispatchEvent(EventObject(START_LOADING));
}

void PullDropList::removeLoading() {
  loadingTimeOut_.stop();
  const auto last = data_ ? row(data_->count() - 1) : nullptr;
  if (last && last->promptState == Prompt::LOADING_MORE) data_->removeAt(data_->count() - 1);
}

void PullDropList::timeOut(Timer& timer, const char* type, void (PullDropList::*end)()) {
  timer.start(timeOutNum, [this, type, end] {
    const auto held = shared_from_this();  // keeps this list alive if its owner releases it at the event
    dispatchEvent(EventObject(type));
    (this->*end)();
  });
}

}  // namespace velmora
