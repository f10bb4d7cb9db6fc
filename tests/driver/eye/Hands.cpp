#include "driver/eye/Hands.h"

#include "runtime/ListBase.h"
#include "runtime/TextLabel.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {
namespace {

constexpr double MOTION = 1.5;

// Returns the list row if the element belongs to a button in a row; otherwise null. Taps on such buttons are checked:
// if the list moves meanwhile, a tap may hit another record's button. A row that is tapped as a whole is not checked:
// its texts may change although it still shows the same record.
Element* rowOfButton(Element& element) {
  bool isButton = false;
  for (Element* one = &element; one->parent() && one->parent()->parent(); one = one->parent()) {
    if (dynamic_cast<const ListBase*>(one->parent()->parent())) return isButton ? one : nullptr;
    isButton |= one->hasEventListener(TouchEvent::CLICK);
  }
  return nullptr;
}

}  // namespace

QString wordsOn(const Element& element) {
  QString words;
  if (const auto* const label = dynamic_cast<const TextLabel*>(&element)) words = label->block().plainText();
  if (const auto* const field = dynamic_cast<const TextField*>(&element)) words = field->text();
  for (int i = 0; i < element.numChildren(); ++i) words += wordsOn(*element.childAt(i));
  return words;
}

QStringList hintLines() {
  const TinyAlertView& hint = TinyAlertView::instance();
  QStringList lines = PassingHint::instance().texts();
  if (!hint.showing()) return lines;
  // Take the text from the hint: its label may still show the previous one. Remove the markup, since PassingHint
  // repeats the text without markup if the hint closes early. The repetition must not count as another message.
  static const QRegularExpression lineBreak("<br ?/?>"), mark("<[^>]*>");
  return lines << QString(hint.text()).replace(lineBreak, "\n").remove(mark);
}

std::shared_ptr<AlertView> alertInFront(const Stage& stage) {
  std::shared_ptr<Element> panel;
  for (int i = 0; i < stage.numChildren(); ++i)
    if (const Element& layer = *stage.childAt(i); layer.name == "popups" && layer.numChildren() > 0)
      panel = layer.childAt(layer.numChildren() - 1);
  return std::dynamic_pointer_cast<AlertView>(panel);
}

void Hands::holdOnTo(Stage& stage) {
  const auto self = stage.weak_from_this();
  if (!stage_.owner_before(self) && !self.owner_before(stage_)) return;
  stage_ = self;
  // Bypass Element::addEventListener(): it would make the stage the target of all touches that hit nothing else. This
  // class only observes, and must not change where touches go.
  EventDispatcher& events = stage;
  const auto hear = [&](const char* type, const Listener& listener, bool onTheWay) {
    events.EventDispatcher::addEventListener(type, listener, onTheWay, INT_MAX);
  };
  hear(TouchEvent::DOWN, listener(this, &Hands::onTouch), true);
  hear(TouchEvent::CLICK, listener(this, &Hands::onTap), true);
  hear(EventObject::CHANGE, listener(this, &Hands::onChange), true);
  hear(TextField::ENTER, listener(this, &Hands::onKey), true);
  hear(KeyEvent::KEY_DOWN, listener(this, &Hands::onKey), false);
  hear(Stage::DEACTIVATE, listener(this, &Hands::onKey), false);
}

void Hands::act() {
  ++actions_;
  row_.reset();
  last_ = Clock::instance().ticks();
}

double Hands::idle() const {
  return double(Clock::instance().ticks() - last_) / 1000;
}

bool Hands::haveTappedBeside(const TextField& field) const {
  const auto row = row_.lock();
  return row && row->contains(&field) && !areStill();
}

bool Hands::haveDragged() const {
  const auto screen = draggedOn_.lock();
  return screen && screen == ViewNavigator::instance().currentView();
}

bool Hands::areStill() const {
  return idle() > MOTION;
}

void Hands::onKey(EventObject&) {
  if (onUserAction) onUserAction();
  act();
}

void Hands::onTouch(EventObject& event) {
  if (onUserAction) onUserAction();
  act();
  isAgain_ = touched_.lock().get() == event.target();
  touched_ = event.target()->weak_from_this();
  draggedBefore_ = std::exchange(draggedOn_, ViewNavigator::instance().currentView());
  pressed_ = wordsOn(dynamic_cast<const Element&>(*event.target()));
  if (pressed_.isEmpty()) return;
  button_ = pressed_;
  // Check whether the text that was typed last belongs to this screen: it was typed here, or the screen shows it. In
  // the second case, it must contain Chinese characters, since a number may be there by chance.
  static const QRegularExpression certain("\\p{Han}{2}");
  const auto screen = ViewNavigator::instance().currentView();
  const bool isTakenOver = screen && typed_.contains(certain) && wordsOn(*screen).contains(typed_);
  const bool isFromHere = typedOn_.lock() == screen || isTakenOver;
  // The name in a question is left out: after the merchant has corrected that name, the question must still count as
  // the same one.
  static const QRegularExpression name("“.*”");
  const Stage* const stage = dynamic_cast<const Element&>(*event.target()).stage();
  const auto alert = stage ? alertInFront(*stage) : nullptr;
  const QString place = alert ? wordsOn(*alert->prompt).remove(name) : screen ? typeid(*screen).name() : "";
  buttonHere_ = place + ' ' + pressed_;
  typedBefore_[buttonHere_] = isFromHere ? std::pair(typedAt_, typed_) : std::pair(qint64(), QString());
}

void Hands::onTap(EventObject& event) {
  act();
  auto& target = dynamic_cast<Element&>(*event.target());
  Element* const row = rowOfButton(target);
  if (row && !dynamic_cast<TextField*>(&target)) row_ = std::static_pointer_cast<Element>(row->shared_from_this());
  draggedOn_ = draggedBefore_;
  // Do not compare the texts if the same button was touched twice in a row: the first tap may have changed its text.
  if (isAgain_) return;
  if (touched_.lock().get() != event.target() || !row) return;
  const QString tapped = wordsOn(target);
  // Ignore numbers: a row may count up or down.
  static const QRegularExpression digits("\\d+");
  if (QString(tapped).remove(digits) != QString(pressed_).remove(digits) && onSlip) onSlip(pressed_, tapped);
}

void Hands::onChange(EventObject& event) {
  auto* const field = dynamic_cast<TextField*>(event.target());
  if (!field) return;
  writesIn_ = std::static_pointer_cast<TextField>(field->shared_from_this());
  // -1 if a panel has changed the text, and not the merchant's typing.
  writingSince_ = field->stage() && field->stage()->focus() == field ? actions_ : -1;
  typed_ = field->text();
  typedAt_ = Clock::instance().ticks();
  typedOn_ = ViewNavigator::instance().currentView();
  if (onType) onType(writesIn_.lock());
}

bool Hands::haveCorrected(const QString& button, const QString& typed, qint64 since) const {
  const auto found = typedBefore_.find(button);
  if (typed.isEmpty() || found == typedBefore_.end()) return false;
  const auto& [at, now] = found->second;
  return at > since && now != typed && !now.trimmed().isEmpty();  // an empty text is refused, and not sent
}

}  // namespace velmora
