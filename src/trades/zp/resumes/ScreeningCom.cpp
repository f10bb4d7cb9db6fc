/*
 * Runs a row of filter buttons that share one drop-down list. Each button keeps its own options,
 * and open() hands them to the shared list and records the filter in open_. A tap on a button
 * without options calls onMissing, whose answer should come back through setOptions(). A tap on an
 * option goes to choose(), which updates the button, closes the list and then calls onChoice.
 */
#include "zp/resumes/ScreeningCom.h"

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {

struct ScreeningItem : PullDropListDataItem {
  ResumeOption option;
};

namespace {

constexpr double OPTION_HEIGHT = 87, FILTER_SIGN = 28, FILTER_AIR = 8, SCREENING_SHADE = 0.4;
constexpr QRgb SCREENING_GROUND = 0xFFFFFF, SCREENING_LINE = 0xCCC5C0;
constexpr Style FILTER_CLOSED{.color = 0x000000, .size = 28, .fontName = fonts::LIGHT};
constexpr Style FILTER_OPEN{.color = 0xFF8C00, .size = 28, .fontName = fonts::LIGHT};

// Rows must be OPTION_HEIGHT high, because open() computes the height of the list from that
// number.
class ScreeningItemRenderer : public Pressable<RecordRow<ScreeningItem>> {
 public:
  ScreeningItemRenderer() : Pressable(OPTION_HEIGHT) {
    label_->setLeft(MARGIN);
    label_->setRight(MARGIN);
    label_->setVerticalCenter(0);
  }

 private:
  void show(const ScreeningItem& item) override { label_->setText(item.option.label); }
  void drawBackground(double, double) override { drawGround(PLAIN, 0); }

  const std::shared_ptr<Label> label_ = content->add<Label>(styles::BlackLabel_30);
};

}  // namespace

// Shows its filter's title, or what is chosen.
class ScreeningCom::ScreeningButton : public Component {
 public:
  explicit ScreeningButton(const QString& title) : lblValue(title), label_(add<Label>(FILTER_CLOSED, title)) {
    mouseChildren = false;
    setPercentWidth(100);
    setPercentHeight(100);
  }

  const std::shared_ptr<ListOf<ScreeningItem>> listAc = std::make_shared<ListOf<ScreeningItem>>();

  void setSelected(bool selected) {
    label_->setStyle(selected ? FILTER_OPEN : FILTER_CLOSED);
    sign_->setSource(selected ? "resource3_0/zp/tab_up.png" : "resource3_0/zp/tab_down.png");
  }
  void setChoice(const ResumeOption& option) {
    // Choosing ANY brings back the filter's title, so the button doesn't read "不限" without saying
    // what it filters. The sign's place depends on the width of the text, hence the new layout.
    label_->setText(option.label == ResumeOption::ANY ? lblValue : option.label);
    invalidateDisplayList();
  }

 private:
  void layoutContents(double width, double height) override {
    // Text and sign are centred as one block, and a long text is limited so that the sign still
    // fits. At width 240 the text gets at most 240 - 28 - 16 = 196, which leaves 8 at the left; a
    // text of 60 starts at 76 and its sign at 136.
    const double text = std::min(getElementPreferredWidth(*label_), width - FILTER_SIGN - 2 * FILTER_AIR);
    const double left = (width - text - FILTER_SIGN) / 2;
    setElementSize(*label_, text, NONE);
    setElementPosition(*label_, left, (height - label_->height()) / 2);
    setElementSize(*sign_, FILTER_SIGN, FILTER_SIGN);
    setElementPosition(*sign_, left + text, (height - FILTER_SIGN) / 2);
  }
  void drawBackground(double width, double height) override {
    graphics().clear();
    graphics().beginFill(SCREENING_GROUND);
    graphics().drawRect(0, 0, width, height);
    graphics().beginFill(SCREENING_LINE);
    graphics().drawRect(0, height - 1, width, 1);
  }

  const QString lblValue;
  const std::shared_ptr<Label> label_;
  const std::shared_ptr<RichBitmapImage> sign_ = add<RichBitmapImage>();
};

ScreeningCom::ScreeningCom(const QStringList& titles) {
  setPercentWidth(100);
  setPercentHeight(100);
  const auto btnGroup = add<HGroup>();
  btnGroup->setBackgroundColor(SCREENING_GROUND);
  btnGroup->setPercentWidth(100);
  btnGroup->setHeight(btnHeight);
  btnGroup->setGap(0);
  for (const QString& title : titles) {
    // The position in titles is the filter's number in setOptions(), close() and both callbacks.
    const int filter = int(buttons_.size());
    buttons_.push_back(btnGroup->add<ScreeningButton>(title));
    buttons_.back()->addEventListener(TouchEvent::CLICK, [this, filter](EventObject&) {
      // A second tap on the open filter closes it. onMissing comes after open(), so that options
      // delivered at once, within the callback, find open_ set and are shown. As long as the list
      // stays empty, each opening asks again.
      open(open_ == filter ? std::nullopt : std::optional(filter));
      if (open_ && buttons_[filter]->listAc->count() == 0) onMissing(filter);
    });
  }

  shade_ = add<Group>();
  shade_->setBackgroundColor(0x000000);
  shade_->setBackgroundAlpha(SCREENING_SHADE);
  shade_->setPercentWidth(100);
  // The shade starts below the buttons, so that another filter can be tapped while one is open.
  shade_->setTop(btnHeight);
  shade_->setBottom(0);
  shade_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { open({}); });
  screeningList_ = shade_->add<List>();
  screeningList_->setRenderer<ScreeningItemRenderer>();
  screeningList_->setPercentWidth(100);
  screeningList_->setPercentHeight(100);
  screeningList_->addEventListener(ListBase::ITEM_CLICK, listener(this, &ScreeningCom::choose));
  // Starts closed. This has to come after shade_ is created, because open() hides it.
  open({});
}

void ScreeningCom::setOptions(int filter, const ResumeOptions& options) {
  std::vector<std::shared_ptr<ScreeningItem>> items;
  for (const ResumeOption& option : options) items.emplace_back(std::make_shared<ScreeningItem>())->option = option;
  buttons_[filter]->listAc->setItems(items);
  // Opens the filter again because the list's height was computed from the former number of
  // options. If the user has moved on to another filter, the options are only stored.
  if (open_ == filter) open(filter);
}

// The result tells the handler of the back key whether there was anything to close.
bool ScreeningCom::close(int filter) {
  if (open_ != filter) return false;
  open({});
  return true;
}

void ScreeningCom::open(std::optional<int> filter) {
  open_ = filter;
  // An empty optional equals no index, so open({}) deselects all the buttons.
  for (int i = 0; i < std::ssize(buttons_); ++i) buttons_[i]->setSelected(filter == i);
  shade_->setVisible(filter.has_value());
  if (!filter) return;
  const auto& items = buttons_[*filter]->listAc;
  screeningList_->setItems(items);
  // Limits the list to its rows, 5 options to 435, so that the shade shows below a short list and
  // can be tapped to close it. Without options the height is 0 and only the shade appears.
  screeningList_->setMaxSize(TextBlock::UNBOUNDED, items->count() * OPTION_HEIGHT);
  // The list is shared, so the scroll position of the former filter must not carry over.
  screeningList_->scrollTo(0);
}

void ScreeningCom::choose(IndexChangeEvent& tap) {
  if (!open_) return;
  const int filter = *open_;
  // Takes a copy, because onChoice may call setOptions() and replace the items. The list is closed
  // before onChoice runs, so the callback may open or fill filters without its work being undone
  // here.
  const ResumeOption option = buttons_[filter]->listAc->at(tap.newIndex)->option;
  buttons_[filter]->setChoice(option);
  open({});
  onChoice(filter, option);
}

}  // namespace velmora
