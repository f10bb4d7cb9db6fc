#include "runtime/TextEditor.h"

#include <QtGui/QInputMethod>
#include <QtGui/QKeyEvent>
#include <QtGui/QTextBlock>
#include <QtWidgets/QApplication>
#include <QtWidgets/QLineEdit>
#include <QtWidgets/QMenu>
#include <QtWidgets/QProxyStyle>
#include <QtWidgets/QScrollBar>
#include <QtWidgets/QTextEdit>

#include "runtime/Guard.h"
#include "runtime/Stage.h"
#include "text/TextFont.h"

namespace velmora {
namespace {

// Gives a widget a cursor that is visible at any density, and the password dots that a TextField draws.
class InputStyle : public QProxyStyle {
 public:
  int cursorWidth = 1;

  int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override {
    return metric == PM_TextCursorWidth ? cursorWidth : QProxyStyle::pixelMetric(metric, option, widget);
  }
  int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                QStyleHintReturn* data) const override {
    if (hint == SH_LineEdit_PasswordCharacter) return TextEditor::PASSWORD_DOT;
    return QProxyStyle::styleHint(hint, option, widget, data);
  }
};

int cursorWidthFor(const TextStyle& style) {
  return std::max(1, int(toPixels(style.sizePx) / 15));
}

// Returns the font for a native widget, whose font size must be a whole number of pixels. The letter spacing makes up
// for the rounding, so that no letter moves when the user begins to edit the text.
QFont widgetFontFor(TextStyle style) {
  style.sizePx = toPixels(style.sizePx);
  style.letterSpacingPx = toPixels(style.letterSpacingPx);
  QFont font = textFont(style);
  if (style.letterSpacingPx == 0)
    font.setLetterSpacing(QFont::PercentageSpacing, 100 * style.sizePx / font.pixelSize());
  return font;
}

// A Qt input widget with callbacks for events that Qt only passes to subclasses.
template <class Base>
class Input : public Base {
 public:
  std::function<void()> onEnter;  // if set, handles the return key; Shift+Return still breaks a line in a QTextEdit
  std::function<void()> onLeft;   // the keyboard focus went to another widget of the window
  std::function<void(bool forward)> onTab;
  std::function<void(bool composing)> onComposing;
  std::function<void()> onPress;
  std::function<void()> onUndo, onRedo;  // called if the widget itself has nothing to undo or redo
  // Called when a vertical stroke begins, at each of its movements, and when it ends. TextEditor passes these touches
  // on to the stage, so that the text or the form scrolls, and no text is selected.
  std::function<void(void (Stage::*touch)(const QPointF&), const QPointF& onDesktop)> onStroke;
  Qt::EnterKeyType enterKey = Qt::EnterKeyDefault;

  void showMenu(const QPoint& at) {
    QMenu* const menu = Base::createStandardContextMenu();
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu->popup(at);
  }
  QVariant inputMethodQuery(Qt::InputMethodQuery query) const override {
    return query == Qt::ImEnterKeyType ? QVariant(enterKey) : Base::inputMethodQuery(query);
  }

 protected:
  void keyPressEvent(QKeyEvent* event) override {
    if (event->matches(QKeySequence::Undo) && !canUndo()) return onUndo();
    if (event->matches(QKeySequence::Redo) && !canRedo()) return onRedo();
    const bool breaksLine = std::is_same_v<Base, QTextEdit> && event->modifiers() & Qt::ShiftModifier;
    if (!onEnter || breaksLine || (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter))
      return Base::keyPressEvent(event);
    event->accept();
    onEnter();
  }
  void mousePressEvent(QMouseEvent* event) override {
    touch_ = event->button() == Qt::LeftButton ? UNDECIDED : SELECTING;
    downAt_ = event->globalPosition();
    downTicks_ = Clock::instance().ticks();
    onPress();
    Base::mousePressEvent(event);
  }
  void mouseMoveEvent(QMouseEvent* event) override {
    const QPointF at = event->globalPosition(), way = (at - downAt_) * fromPixels(1);
    if (touch_ == UNDECIDED) {
      if (std::hypot(way.x(), way.y()) < Stage::SLOP) return;
      const bool hasRested = Clock::instance().ticks() - downTicks_ >= REST_TO_SELECT_MS;
      touch_ = hasRested || std::abs(way.x()) >= std::abs(way.y()) ? SELECTING : STROKING;
      if (touch_ == STROKING) {
        QMouseEvent up(QEvent::MouseButtonRelease, event->position(), at, Qt::LeftButton, {}, {});
        Base::mouseReleaseEvent(&up);
        onStroke(&Stage::touchDown, downAt_);
      }
    }
    touch_ == STROKING ? onStroke(&Stage::touchMove, at) : Base::mouseMoveEvent(event);
  }
  void mouseReleaseEvent(QMouseEvent* event) override {
    if (std::exchange(touch_, SELECTING) != STROKING) return Base::mouseReleaseEvent(event);
    onStroke(&Stage::touchUp, event->globalPosition());
  }
  void inputMethodEvent(QInputMethodEvent* event) override {
    onComposing(!event->preeditString().isEmpty());
    Base::inputMethodEvent(event);
  }
  bool focusNextPrevChild(bool next) override {
    onTab(next);
    return true;
  }
  void focusOutEvent(QFocusEvent* event) override {
    Base::focusOutEvent(event);
    const Qt::FocusReason reason = event->reason();
    const bool back =
        reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason || reason == Qt::MenuBarFocusReason;
    if (!back && onLeft) onLeft();
  }

 private:
  static constexpr qint64 REST_TO_SELECT_MS = 500;

  bool canUndo() const {
    if constexpr (std::is_same_v<Base, QTextEdit>)
      return Base::document()->isUndoAvailable();
    else
      return Base::isUndoAvailable();
  }
  bool canRedo() const {
    if constexpr (std::is_same_v<Base, QTextEdit>)
      return Base::document()->isRedoAvailable();
    else
      return Base::isRedoAvailable();
  }

  // Whether the current touch selects text or scrolls the form (STROKING). Between touches it is SELECTING, so that the
  // user can select text with the second tap of a double tap: Qt does not call mousePressEvent() for that tap.
  enum { UNDECIDED, SELECTING, STROKING } touch_ = SELECTING;
  QPointF downAt_;
  qint64 downTicks_ = 0;
};

Qt::EnterKeyType enterKeyOf(const QString& label) {
  return label == "done"     ? Qt::EnterKeyDone
         : label == "go"     ? Qt::EnterKeyGo
         : label == "next"   ? Qt::EnterKeyNext
         : label == "search" ? Qt::EnterKeySearch
         : label == "send"   ? Qt::EnterKeySend
                             : Qt::EnterKeyDefault;
}

Qt::InputMethodHints hintsOf(const TextRules& rules) {
  Qt::InputMethodHints hints;
  if (rules.softKeyboardType == "number") hints |= Qt::ImhDigitsOnly;
  if (rules.softKeyboardType == "punctuation") hints |= Qt::ImhPreferNumbers;
  if (rules.autoCapitalize == "none") hints |= Qt::ImhNoAutoUppercase;
  if (!rules.autoCorrect) hints |= Qt::ImhNoPredictiveText;
  if (rules.displayPassword) hints |= Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoPredictiveText;
  return hints;
}

class LineEditor : public TextEditor {
 public:
  explicit LineEditor(TextField& field) : TextEditor(field), input_(lay(std::make_unique<Input<QLineEdit>>())) {
    input_->setFrame(false);
    input_->onEnter = bound([this] { guarded("enter", [this] { field_.pressKey(Qt::Key_Return); }); });
    QObject::connect(input_, &QLineEdit::textEdited, input_, bound([this](const QString&) { onTyped(); }));
    LineEditor::adapt();
  }

  TextEntry entry() const override {
    const int cursor = input_->cursorPosition();
    if (!input_->hasSelectedText()) return {input_->text(), cursor, cursor};
    const int start = input_->selectionStart(), end = input_->selectionEnd();
    return {input_->text(), cursor == start ? end : start, cursor};
  }
  void show(const TextEntry& entry) override {
    if (input_->text() != entry.text) input_->setText(entry.text);
    input_->setCursorPosition(entry.cursor);
    if (entry.anchor != entry.cursor) input_->setSelection(entry.anchor, entry.cursor - entry.anchor);
  }
  void adapt() override {
    adaptWidget(*input_);
    const TextStyle::Align align = field_.style().align;
    input_->setAlignment(Qt::AlignVCenter | (align == TextStyle::CENTER  ? Qt::AlignHCenter
                                             : align == TextStyle::RIGHT ? Qt::AlignRight
                                                                         : Qt::AlignLeft));
    input_->setEchoMode(field_.rules().displayPassword ? QLineEdit::Password : QLineEdit::Normal);
    input_->setInputMethodHints(hintsOf(field_.rules()));
  }
  void showMenu(const QPoint& at) override { input_->showMenu(at); }
  // Places the widget so that its text is exactly where the field draws it. QLineEdit centres its text vertically, and
  // leaves 2 pixels free on the left and on the right.
  void place(const QRectF& area) override {
    const QFontMetrics font = input_->fontMetrics();
    const int own = (qRound(toPixels(area.height())) - font.height() + 1) / 2 + font.ascent();
    TextEditor::place(
        area.adjusted(fromPixels(-2), 0, fromPixels(2), 0).translated(0, field_.baseline() - fromPixels(own)));
  }

 private:
  Input<QLineEdit>* const input_;
};

class AreaEditor : public TextEditor {
 public:
  explicit AreaEditor(TextField& field) : TextEditor(field), input_(lay(std::make_unique<Input<QTextEdit>>())) {
    input_->setFrameStyle(QFrame::NoFrame);
    input_->viewport()->setAutoFillBackground(false);
    input_->document()->setDocumentMargin(0);
    input_->setAcceptRichText(false);
    input_->setTabChangesFocus(true);
    input_->setCursorWidth(cursorWidthFor(field.style()));
    input_->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    input_->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    QObject::connect(input_, &QTextEdit::textChanged, input_, bound([this] {
                       if (!showing_) onTyped();
                     }));
    AreaEditor::adapt();
  }

  TextEntry entry() const override {
    const QTextCursor cursor = input_->textCursor();
    return {input_->toPlainText(), cursor.anchor(), cursor.position()};
  }
  void show(const TextEntry& entry) override {
    showing_ = true;
    if (input_->toPlainText() != entry.text) {
      input_->setPlainText(entry.text);
      setLineHeight();
      input_->document()->clearUndoRedoStacks();
    }
    QTextCursor cursor = input_->textCursor();
    cursor.setPosition(entry.anchor);
    cursor.setPosition(entry.cursor, QTextCursor::KeepAnchor);
    input_->setTextCursor(cursor);
    showing_ = false;
  }
  void adapt() override {
    showing_ = true;
    adaptWidget(*input_);
    input_->setInputMethodHints(hintsOf(field_.rules()) | Qt::ImhMultiLine);
    setLineHeight();
    showing_ = false;
    input_->onEnter = nullptr;
    if (field_.rules().returnEnters)
      input_->onEnter = bound([this] { guarded("enter", [this] { field_.pressKey(Qt::Key_Return); }); });
  }
  // Places the widget so that its text is exactly where the field draws it. QTextEdit has the baseline at 80% of the
  // line height, since setLineHeight() sets a fixed one.
  void place(const QRectF& area) override {
    TextEditor::place(area.translated(0, field_.baseline() - std::round(field_.lineHeight() * 0.8)));
  }
  void showMenu(const QPoint& at) override { input_->showMenu(at); }
  double scrolled() const override { return fromPixels(input_->verticalScrollBar()->value()); }
  void scrollTo(double position) override { input_->verticalScrollBar()->setValue(int(toPixels(position))); }

 private:
  void setLineHeight() {
    const double height = toPixels(field_.lineHeight());
    QTextCursor all(input_->document());
    if (all.blockFormat().lineHeight() == height) return;
    QTextBlockFormat format;
    format.setLineHeight(height, QTextBlockFormat::FixedHeight);
    all.select(QTextCursor::Document);
    all.mergeBlockFormat(format);
  }

  Input<QTextEdit>* const input_;
  bool showing_ = false;
};

}  // namespace

std::unique_ptr<TextEditor> TextEditor::open(TextField& field) {
  if (field.oneLine()) return std::make_unique<LineEditor>(field);
  return std::make_unique<AreaEditor>(field);
}

template <class Widget>
Widget* TextEditor::lay(std::unique_ptr<Widget> widget) {
  Widget* const laid = widget.get();
  native_ = std::make_unique<NativeWidget>(field_, std::move(widget), QRectF(0, 0, field_.width(), field_.height()));
  auto* const look = new InputStyle;
  look->cursorWidth = cursorWidthFor(field_.style());
  look->setParent(laid);
  laid->setStyle(look);
  laid->onLeft = bound([this] { onLeft(); });
  laid->onUndo = bound([this] { undo(); });
  laid->onRedo = bound([this] { redo(); });
  laid->onPress = bound([this] { pressed_ = entry(); });
  laid->onStroke = bound([this](auto touch, const QPointF& onDesktop) { onStroke(touch, onDesktop); });
  laid->onComposing = bound([this](bool composing) { composing_ = composing; });
  laid->onTab =
      bound([this](bool forward) { guarded("tab", [&] { TextField::moveFocus(*field_.stage(), forward); }); });
  laid->setFocus();
  return laid;
}

template <class Widget>
void TextEditor::adaptWidget(Widget& widget) const {
  TextStyle style = field_.style();
  if (field_.rules().displayPassword && !field_.text().isEmpty()) style.bold = true;
  QPalette palette = widget.palette();
  palette.setColor(QPalette::Base, Qt::transparent);
  palette.setColor(QPalette::Text, QColor::fromRgba(style.color));
  palette.setColor(QPalette::PlaceholderText, QColor::fromRgb(field_.promptColor()));
  widget.setPalette(palette);
  widget.setFont(widgetFontFor(style));
  widget.setPlaceholderText(field_.prompt());
  widget.setReadOnly(!field_.rules().editable);
  widget.enterKey = enterKeyOf(field_.rules().returnKeyLabel);
}

void TextEditor::commit() {
  QGuiApplication::inputMethod()->commit();
}

void TextEditor::correct(const TextEntry& entry) {
  former_.push_back(entry.text);
  show(entry);
}

void TextEditor::undo() {
  while (!former_.empty() && former_.back() == entry().text) former_.pop_back();
  if (former_.empty()) return;
  if (undone_.isEmpty()) undone_ = entry().text;
  const int end = int(former_.back().size());
  show({former_.back(), end, end});
  tell();
}

void TextEditor::redo() {
  if (undone_.isEmpty()) return;
  const int end = int(undone_.size());
  correct({std::exchange(undone_, {}), end, end});
  tell();
}

void TextEditor::onTyped() {
  undone_.clear();
  tell();
}

void TextEditor::tell() {
  guarded("typing", [this] { field_.typed(entry()); });
}

void TextEditor::onStroke(void (Stage::*touch)(const QPointF&), const QPointF& onDesktop) {
  if (touch == &Stage::touchDown) {
    // The touch has moved the cursor before it turned out to be a stroke. So show() the former selection again. This
    // also changes the scroll position, which must be restored afterwards.
    const double position = scrolled();
    if (entry().text == pressed_.text) show(pressed_);
    field_.scroll_.setPosition(position);
    scrollTo(position);
  }
  Stage& stage = *field_.stage();
  (stage.*touch)(stage.host()->mapFromGlobal(onDesktop) * fromPixels(1));
}

void TextEditor::onLeft() {
  guarded("focus", [this] {
    if (field_.focused()) field_.stage()->setFocus(nullptr);
  });
}

}  // namespace velmora
