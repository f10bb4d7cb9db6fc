#include "runtime/TextField.h"

#include <QtCore/QRegularExpression>

#include "runtime/Composition.h"
#include "runtime/PhoneNumber.h"
#include "runtime/Scroller.h"
#include "runtime/Stage.h"
#include "runtime/TextEditor.h"
#include "runtime/UserInput.h"

namespace velmora {
namespace {

constexpr int MOBILE_LENGTH = 11;
constexpr int CHARS_WIDE = 20, LINES_HIGH = 3;  // the size of a field if none is set; LINES_HIGH only for many lines

// Whether `restrict` allows the character: "a-z" allows these letters, "^a-z" all other characters, and "a-z^x" these
// letters except x. After a backslash, "-" and "^" are ordinary characters.
bool allows(const QString& restrict, QChar character) {
  bool allowed = restrict.isEmpty() || restrict.startsWith('^'), adding = true;
  for (qsizetype i = 0; i < restrict.size(); ++i) {
    if (restrict[i] == '^') {
      adding = !adding;
      continue;
    }
    const auto next = [&] { return restrict[i] == '\\' && i + 1 < restrict.size() ? restrict[++i] : restrict[i]; };
    const QChar first = next();
    QChar last = first;
    if (const qsizetype begin = i; i + 2 < restrict.size()&& restrict[i + 1] == '-') {
      i += 2;
      last = next();
      if (last < first) {  // no range: the dash stands for itself
        last = first;
        i = begin;
      }
    }
    if (character >= first && character <= last) allowed = adding;
  }
  return allowed;
}

// Returns the ASCII form of a full-width character, such as "." for "。". Chinese keyboards produce such characters,
// and a price of 1。5 must become 1.5 and not 15.
QChar inAscii(QChar character) {
  if (character == u'。') return u'.';
  return character >= u'！' && character <= u'～' ? QChar(character.unicode() - u'！' + u'!') : character;
}

bool isFigure(QChar character) {
  return character >= u'0' && character <= u'9';
}

// Converts full-width digits to ASCII, and removes invisible marks (isUnseen()), but no white space.
QString inPlainSigns(QString text) {
  text.removeIf([](QChar character) { return isUnseen(character) && !character.isSpace(); });
  for (QChar& character : text)
    if (isFigure(inAscii(character))) character = inAscii(character);
  return text;
}

constexpr QChar BREAK('\n');

// Whether the character multiplies the number before it: 3万 is not 3.
bool multiplies(QChar sign) {
  return QStringView(u"百千万亿kKwW").contains(sign);
}

// Whether removing this character could change the number before it: without its dash, 30-50 would become 3050. Also
// true at the end of the text, where more digits may follow.
bool partsFigures(QStringView before, QChar sign, QStringView behind) {
  if (before.isEmpty() || !isFigure(before.back()) || inAscii(sign) == u',' || sign.isSurrogate()) return false;
  if (isUnseen(sign) && sign != BREAK) return false;
  const auto next = std::ranges::find_if_not(behind, isUnseen);
  return isFigure(sign) || multiplies(sign) || next == behind.end() || isFigure(*next);
}

// Replaces line breaks and tabs by line feeds, so that cells that were copied from a spreadsheet stay apart. Removes a
// line feed at the end.
QString withoutLastBreak(QString text) {
  static const QRegularExpression BREAKS("[\\n\\r\\t\\x{2028}\\x{2029}]\\s*+");
  text.replace(BREAKS, BREAK);
  if (text.endsWith(BREAK)) text.chop(1);
  return text;
}

QPointF middleOf(const Element& element) {
  return element.toStage({element.width() / 2, element.height() / 2});
}

Scroller* scrollerAround(const Element& element) {
  for (Element* at = element.parent(); at; at = at->parent())
    if (auto* const scroller = dynamic_cast<Scroller*>(at)) return scroller;
  return nullptr;
}

// Whether the user can touch the element, if necessary after scrolling.
bool withinReach(const Element& element) {
  const QPointF middle = middleOf(element);
  Scroller* const scroller = scrollerAround(element);
  if (!scroller) return element.contains(element.stage()->hit(middle));
  Element& content = *scroller->viewport();
  return element.contains(content.hit(content.fromStage(middle))) && withinReach(*scroller);
}

}  // namespace

TextEntry TextRules::permitted(const QString& former, TextEntry entry, bool oneLine) const {
  const bool isPlain = oneLine && !displayPassword;
  const auto figuresIn = [](QStringView text) { return std::ranges::count_if(text, isFigure, inAscii); };
  const QString number = isPlain ? asDialled(entry.text) : entry.text;
  // Write a phone number as it is dialled. Separators are removed at once, but a country code only if the number was
  // pasted: a typed text may still become something else, such as an email address. tidyUp() removes the country code
  // from it later.
  const bool isPasted = entry.text.size() > former.size() + 1;
  if (number != entry.text && (isPasted || figuresIn(number) == figuresIn(entry.text))) {
    auto figures = figuresIn(QStringView(entry.text).mid(entry.cursor));
    int cursor = int(number.size());
    while (figures > 0 && cursor > 0) figures -= isFigure(number[--cursor]);
    entry = {number, cursor, cursor};
  }
  // Find the typed part. It lies before the cursor, between the beginning and the end that `former` and the new text
  // share. `most` keeps the shared beginning from overlapping the shared end: if "a" is typed within "aa", one "a" must
  // count as typed.
  const qsizetype behind = entry.text.size() - entry.cursor;
  const qsizetype most = std::clamp<qsizetype>(former.size() - behind, 0, entry.cursor);
  qsizetype start = 0;
  while (start < most && former[start] == entry.text[start]) ++start;
  const QString given = entry.text.mid(start, entry.cursor - start);
  const QString meant = isPlain ? inPlainSigns(withoutLastBreak(given)) : oneLine ? withoutLastBreak(given) : given;
  const QString ahead = meant + entry.text.last(behind);
  QString typed = entry.text.left(start);
  for (qsizetype i = 0; i < meant.size(); ++i) {
    const QChar sign = allows(restrict, meant[i]) ? meant[i] : inAscii(meant[i]);
    if (allows(restrict, sign) || partsFigures(typed, sign, QStringView(ahead).mid(i + 1)))
      typed += oneLine && sign == BREAK ? u' ' : sign;
  }
  typed.remove(0, start);
  if (maxChars > 0) {
    // Do not count forbidden characters that were kept in a number, such as the dashes of a phone number: they may be
    // removed when the field loses the focus.
    const auto length = [this](QStringView text) {
      return std::ranges::count_if(text, [this](QChar sign) { return allows(restrict, sign); });
    };
    const QString whole = entry.text.left(start) + typed + entry.text.last(behind);
    auto excess = isPlain && maxChars >= MOBILE_LENGTH && beginsMobile(whole) ? 0 : length(whole) - maxChars;
    while (!typed.isEmpty() && (excess > 0 || typed.back().isHighSurrogate())) {
      excess -= allows(restrict, typed.back());
      typed.chop(1);
      // Report the cut only if a part of the typed text was added. If nothing was added, the user sees that the field
      // has not changed.
      entry.isCut = !typed.isEmpty();
    }
  }
  if (typed == given) return entry;
  entry.text.replace(start, entry.cursor - start, typed);
  entry.anchor = entry.cursor = int(start + typed.size());
  return entry;
}

TextField::TextField(Lines lines) : lines_(lines) {
  addEventListener(TouchEvent::CLICK, listener(this, &TextField::onClick));
  addEventListener(Stage::FOCUS_IN, listener(this, &TextField::onFocusIn));
  addEventListener(Stage::FOCUS_OUT, listener(this, &TextField::onFocusOut));
  // While the user edits the text, the native widget scrolls it, and `scroll_` is not updated. At an end of the text,
  // the widget passes the mouse wheel on to this field. Update `scroll_` first: otherwise, it might still find room to
  // scroll the text, and the form around the field would not scroll.
  addEventListener(TouchEvent::WHEEL, Listener([this](EventObject&) {
                     if (editor_) scroll_.setPosition(editor_->scrolled());
                   }));
  scroll_.onMove = [this] {
    if (editor_) editor_->scrollTo(scroll_.position());
    repaint();
  };
}

TextField::~TextField() = default;

void TextField::createChildren() {
  if (!oneLine()) scroll_.attach(this);
}

void TextField::setText(const QString& text) {
  if (text == entry_.text) return;
  entry_ = {text, int(text.size()), int(text.size())};
  scroll_.setPosition(0);
  if (editor_) editor_->show(entry_);
  changed();
}

void TextField::changed() {
  TextStyle style = style_;
  if (text().isEmpty())
    style.color = 0xff000000 | promptColor_;
  else if (rules_.displayPassword)
    style.bold = true;
  style.wrap = !oneLine();
  style.maxLines = oneLine() ? 1 : 0;
  shown_.setStyle(style);
  shown_.setText(text().isEmpty()         ? prompt_
                 : rules_.displayPassword ? QString(text().size(), QChar(TextEditor::PASSWORD_DOT))
                                          : text());
  if (editor_) editor_->adapt();
  invalidateLayout();
  repaint();
}

QRectF TextField::textArea() const {
  return QRectF(0, 0, width(), height()).marginsRemoved(padding_);
}

double TextField::lineHeight() const {
  TextBlock line;
  line.setStyle(shown_.style());
  line.setText("字");
  return line.preferredSize().height();
}

double TextField::heightFor(double width) const {
  const double inside = std::max(1.0, width - padding_.left() - padding_.right());
  return std::max(lineHeight(), shown_.preferredSize(inside).height()) + padding_.top() + padding_.bottom();
}

double TextField::baseline() const {
  const double free = oneLine() ? textArea().height() - lineHeight() : 0;
  return std::floor(free / 2) + std::round(shown_.baseline());
}

void TextField::measure() {
  setMeasuredSize(std::ceil(CHARS_WIDE * style_.sizePx + padding_.left() + padding_.right()),
                  std::ceil(lineHeight() * (oneLine() ? 1 : LINES_HIGH) + padding_.top() + padding_.bottom()));
}

void TextField::updateDisplayList(double, double) {
  const QRectF area = textArea();
  if (!oneLine()) {
    scroll_.setMaximum(std::max(0.0, shown_.preferredSize(area.width()).height() - area.height()));
    scroll_.enabled = scroll_.maximum() > 0;
    scroll_.leastRoom = lineHeight() / 2;
  }
  if (editor_) editor_->place(area);
  if (std::exchange(cursorMoved_, false) && focused()) showCursor();
}

// Scrolls the form so that the line with the cursor is visible, also when a new line has made the field higher.
void TextField::showCursor() {
  const QRectF area = textArea();
  const double scrolled = editor_ ? editor_->scrolled() : scroll_.position();
  QRectF line = shown_.rectOf(entry_.cursor, area).translated(0, -scrolled);
  line.moveTop(std::clamp(line.top(), area.top(), std::max(area.top(), area.bottom() - line.height())));
  for (Scroller* around = scrollerAround(*this); around; around = scrollerAround(*around))
    around->ensureVisible(*this, line);
}

void TextField::paint(QPainter& painter) {
  if (editor_ && editor_->seen()) return;
  QRectF area = textArea();
  if (oneLine()) {
    const double height = lineHeight();
    area = QRectF(area.x(), area.y() + std::floor((area.height() - height) / 2), area.width(), height);
    return shown_.paint(painter, area);
  }
  if (scroll_.maximum() <= 0) return shown_.paint(painter, area);
  painter.setClipRect(area, Qt::IntersectClip);
  shown_.paint(painter, area.translated(0, -scroll_.position()));
}

// The functions below handle what the user types.

void TextField::typed(TextEntry entry) {
  const auto held = weak_from_this().lock();
  const QString former = entry_.text;
  entry_ = rules_.permitted(former, std::move(entry), oneLine());
  if (editor_ && editor_->entry().text != entry_.text) editor_->correct(entry_);
  const bool isCut = std::exchange(entry_.isCut, false);
  if (entry_.text != former) {
    cursorMoved_ = true;
    runAsUserInput([this] { changed(); });
    dispatchEvent(EventObject(EventObject::CHANGE));
  }
  if (isCut) dispatchEvent(EventObject(CUT, true));
}

// Tidies up a text of one line when the user has finished it: removes the blanks around it, and brings a phone number
// into the form of asDialled(), such as 13812345678 for +86 138-1234-5678. A text of many lines is left as it is.
void TextField::tidyUp() {
  if (!oneLine() || rules_.displayPassword || text() == found_) return;
  QString seen = asDialled(text().trimmed());
  // Remove a forbidden character after the last digit, such as a unit. Treat "." as "。": a dictated number may end
  // with "。", which permitted() has replaced by a decimal point.
  if (seen.size() > 1 && isFigure(seen[seen.size() - 2]) && !multiplies(seen.back()) &&
      !allows(rules_.restrict, seen.back() == u'.' ? u'。' : seen.back()))
    seen.chop(1);
  if (seen == text()) return;
  setText(seen);
  dispatchEvent(EventObject(EventObject::CHANGE));
}

void TextField::readEditor() {
  if (editor_) entry_ = editor_->entry();
}

void TextField::insertText(const QString& text) {
  if (!rules_.editable) return;
  readEditor();
  TextEntry entry = entry_;
  const int from = std::min(entry.anchor, entry.cursor), to = std::max(entry.anchor, entry.cursor);
  entry.text.replace(from, to - from, text);
  entry.anchor = entry.cursor = from + int(text.size());
  typed(entry);
}

void TextField::pressKey(Qt::Key key) {
  if (key == Qt::Key_Return || key == Qt::Key_Enter) {
    if (!oneLine() && !rules_.returnEnters) return insertText("\n");
    tidyUp();
    runAsUserInput([this] { dispatchEvent(EventObject(ENTER)); });
  } else if (key == Qt::Key_Backspace && rules_.editable) {
    readEditor();
    if (entry_.anchor == entry_.cursor && entry_.cursor > 0) {
      const bool pair = entry_.cursor > 1 && entry_.text[entry_.cursor - 1].isLowSurrogate();
      entry_.anchor = entry_.cursor - (pair ? 2 : 1);
    }
    insertText({});
  }
}

void TextField::finishComposing() {
  if (!rules_.autoCorrect) return;  // keep the letters as they were typed, for example in an account name
  // The event loop runs during this call, so the field may lose its editor, or be removed from the tree.
  const auto held = shared_from_this();
  chooseFirstCandidate([this] { return editor_ && editor_->composing(); });
}

void TextField::showMenu(const QPoint& at) {
  setFocus();
  if (editor_) editor_->showMenu(at);
}

void TextField::selectRange(int anchor, int cursor) {
  const int end = int(text().size());
  entry_.anchor = std::clamp(anchor, 0, end);
  entry_.cursor = std::clamp(cursor, 0, end);
  if (editor_) editor_->show(entry_);
}

// Focus

void TextField::setFocus() {
  if (stage() && rules_.editable) stage()->setFocus(this);
}

bool TextField::moveFocus(Stage& stage, bool forward) {
  std::vector<TextField*> fields;
  const auto collect = [&](const Element& parent, const auto& below) -> void {
    for (int i = 0; i < parent.numChildren(); ++i) {
      auto* const field = dynamic_cast<TextField*>(parent.childAt(i).get());
      if (field && field->rules().editable && withinReach(*field)) fields.push_back(field);
      below(*parent.childAt(i), below);
    }
  };
  collect(stage, collect);
  if (fields.empty()) return false;
  if (!forward) std::reverse(fields.begin(), fields.end());
  const auto now = std::find(fields.begin(), fields.end(), stage.focus());
  const auto next = now == fields.end() ? fields.begin() : now + 1;
  TextField& field = next == fields.end() ? *fields.front() : **next;
  for (Scroller* around = scrollerAround(field); around; around = scrollerAround(*around)) around->ensureVisible(field);
  field.setFocus();
  return true;
}

bool TextField::focused() const {
  return stage() && stage()->focus() == this;
}

void TextField::onClick(TouchEvent& event) {
  if (focused()) return;
  if (!text().isEmpty() && !rules_.displayPassword) {
    const QPointF at = fromStage(event.at()) + QPointF(0, scroll_.position());
    entry_.anchor = entry_.cursor = shown_.cursorAt(at, textArea());
  }
  setFocus();
  cursorMoved_ = true;
  invalidateDisplayList();
}

void TextField::onTouchElsewhere(TouchEvent& event) {
  if (isStrayTap()) return;
  if (stage() && !contains(dynamic_cast<Element*>(event.target()))) stage()->setFocus(nullptr);
}

void TextField::onFocusIn(EventObject&) {
  stage()->addEventListener(TouchEvent::DOWN, listener(this, &TextField::onTouchElsewhere), true);
  found_ = text();
  if (!stage()->host() || !rules_.editable) return;
  editor_ = TextEditor::open(*this);
  editor_->place(textArea());
  editor_->show(entry_);
  editor_->scrollTo(scroll_.position());
}

void TextField::onFocusOut(EventObject&) {
  if (stage()) stage()->removeEventListener(TouchEvent::DOWN, listener(this, &TextField::onTouchElsewhere), true);
  if (editor_) {
    editor_->commit();
    readEditor();
    scroll_.setPosition(editor_->scrolled());
    editor_ = nullptr;
    repaint();
  }
  tidyUp();
}

}  // namespace velmora
