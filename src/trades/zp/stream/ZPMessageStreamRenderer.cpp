/*
 * Shows one stream entry as a row and passes presses on to the owner's actions. `show` copies the
 * StreamLook of the entry into the labels and asks for a new layout; layoutContents then measures
 * the labels and picks the form of the time that fits. Touches work in two steps: the press stores
 * the entry, and the click or long press that follows uses it up.
 */
#include "zp/stream/ZPMessageStreamRenderer.h"

#include "ui/styles/LabelStyles.h"
#include "zp/ZPStyles.h"
#include "zp/resumes/SeekerCallButton.h"
#include "zp/stream/StreamLook.h"

namespace velmora {
namespace {

constexpr Style ZPBlackLabel_30_wordwrap_true{
    .color = 0x000000, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true, .maxLines = 2};
constexpr double STREAM_ROW_HEIGHT = 150, STREAM_MARGIN = 24, STREAM_GAP = 22, CALL_COLUMN = 108;

}  // namespace

ZPMessageStreamRenderer::ZPMessageStreamRenderer(UserActions actions)
    : Pressable(STREAM_ROW_HEIGHT),
      actions_(std::move(actions)),
      icon_(add<RecentListIconCom>()),
      title_(add<Label>(styles::ZPBlackLabel_34)),
      description_(add<Label>(styles::BlackLabel_30)),
      thirdLine_(add<Label>(styles::BlackLabel_30)),
      times_{add<Label>(styles::GrayLabel_30_number), add<Label>(styles::GrayLabel_30_number),
             add<Label>(styles::GrayLabel_30_number)},
      call_(add<SeekerCallButton>()) {
  description_->hasHtmlText = true;
  // Keeps the entry as it was when the finger went down. If the row is given other data before the
  // click arrives, the action still gets the entry that was touched.
  addEventListener(TouchEvent::DOWN,
                   [this](EventObject&) { selectItem = std::static_pointer_cast<RecentMessageListVo>(data()); });
  call_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { tell(actions_.call); });
  addEventListener(TouchEvent::CLICK, [this](EventObject&) { tell(actions_.tap); });
  addEventListener(LongPressGesture::LONG_PRESS, [this](EventObject&) { tell(actions_.longPress); });
}

void ZPMessageStreamRenderer::createChildren() {
  Pressable::createChildren();
  longPress_.emplace(this);
}

// Runs only one action for each press, because a tap on the call button also reaches the row.
void ZPMessageStreamRenderer::tell(const UserAction& action) {
  // The exchange empties selectItem before the action runs. The call button's click thus leaves
  // nothing for the row's click, and a click that follows a long press does nothing either, until
  // the next press stores an entry again.
  if (const StreamEntry entry = std::exchange(selectItem, nullptr)) action(entry);
}

void ZPMessageStreamRenderer::show(const RecentMessageListVo& entry) {
  const StreamLook look = StreamLook::of(entry);
  const Style& lines = look.isRead || look.isClosed ? styles::GrayLabel_30 : styles::BlackLabel_30;
  icon_->setImgSouce(look.icon);
  icon_->setCount(look.badge);
  title_->setStyle(look.isClosed ? styles::ZPGrayLabel_34 : styles::ZPBlackLabel_34);
  title_->setText(look.title);
  // Cuts off the words before the bracket: "和您交谈（12-28）" gives "（12-28）". Without a bracket,
  // indexOf returns -1, which is raised to 0, so all three labels get the same text.
  const QString inBrackets = look.time.mid(std::max<qsizetype>(look.time.indexOf("（"), 0));
  times_[0]->setText(look.time);
  times_[1]->setText(inBrackets);
  times_[2]->setText(QString(inBrackets).remove("（").remove("）"));
  description_->setStyle(look.isNote ? ZPBlackLabel_30_wordwrap_true : lines);
  // Exactly one of the two setters gets the description, and the other an empty string, so a
  // reused row keeps nothing of its former entry. Text that is not marked as markup must not go to
  // setHtmlText.
  description_->setHtmlText(look.isMarkup ? look.description : QString());
  description_->setText(look.isMarkup ? QString() : look.description);
  thirdLine_->setStyle(lines);
  thirdLine_->setText(look.thirdLine);
  thirdLine_->setVisible(!look.thirdLine.isEmpty());
  call_->setVisible(look.canCall);
  // Set for every entry, because a row that was disabled for one entry may show a tappable one
  // next.
  mouseEnabled = mouseChildren = look.canTap;
  invalidateDisplayList();
}

void ZPMessageStreamRenderer::layoutContents(double width, double height) {
  Pressable::layoutContents(width, height);
  setElementSize(*icon_, icon_->preferredWidth(), icon_->preferredHeight());
  setElementPosition(*icon_, STREAM_MARGIN, std::round((height - icon_->height()) / 2));
  setElementSize(*call_, CALL_COLUMN, height);
  setElementPosition(*call_, width - CALL_COLUMN, 0);

  const double left = STREAM_MARGIN + icon_->width() + STREAM_GAP;
  // The texts end before the call column if the button is visible, and otherwise at the margin.
  // The lower limit of 0 keeps a very narrow row from giving negative widths.
  const double room = std::max(0.0, width - left - (call_->visible() ? CALL_COLUMN : STREAM_MARGIN));
  const double titleHigh = getElementPreferredHeight(*title_), timeHigh = getElementPreferredHeight(*times_[0]);
  const double descriptionHigh = getElementPreferredHeight(*description_);
  const double thirdHigh = thirdLine_->visible() ? getElementPreferredHeight(*thirdLine_) : 0;
  // Centres the lines as one block: heights of 40, 36 and 36 add up to 112, which leaves 19 above
  // them in a row of 150. A hidden third line counts as 0.
  const double top = std::round((height - titleHigh - descriptionHigh - thirdHigh) / 2);
  const auto place = [](Label& label, double x, double y, double wide, double high) {
    setElementSize(label, wide, high);
    setElementPosition(label, x, y);
  };
  // If name and time do not both fit, shorten the time: "看过电话（12-28）" becomes "（12-28）" and then "12-28". A
  // long name is cut, but keeps a third of the line.
  const double timeRoom = room - getElementPreferredWidth(*title_) - STREAM_GAP;
  // Takes the first form that fits, which is the longest one because times_ is sorted that way. If
  // none fits, the shortest is used, and the title has to give way.
  const auto fitting =
      std::ranges::find_if(times_, [&](const auto& label) { return getElementPreferredWidth(*label) <= timeRoom; });
  Label& time = fitting == times_.end() ? *times_.back() : **fitting;
  for (const auto& label : times_) label->setVisible(label.get() == &time);
  const double timeWide = getElementPreferredWidth(time);
  // With a room of 400, a title of 300 and a shortest time of 80, only 78 is left for the time.
  // The title is therefore cut to 400 - 22 - 80 = 298. A third of the room, here 133, is its lower
  // limit unless the title itself is shorter.
  const double titleWide =
      std::min(getElementPreferredWidth(*title_), std::max(std::floor(room / 3), room - STREAM_GAP - timeWide));
  place(*title_, left, top, titleWide, titleHigh);
  place(time, left + titleWide + STREAM_GAP, top + std::round((titleHigh - timeHigh) / 2),
        std::clamp(room - titleWide - STREAM_GAP, 0.0, timeWide), timeHigh);
  place(*description_, left, top + titleHigh, room, descriptionHigh);
  place(*thirdLine_, left, top + titleHigh + descriptionHigh, room, thirdHigh);
}

void ZPMessageStreamRenderer::drawBackground(double, double) {
  drawGround(PLAIN, STREAM_MARGIN + icon_->preferredWidth());
}

}  // namespace velmora
