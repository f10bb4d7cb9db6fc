/*
 * Exercises an editable text field on a stage of 400 by 600, both on its own and inside a platform
 * window. Without a window, text, keys and touches go straight to the field or the stage. Once
 * openWindow has run, a focused field is edited by a QLineEdit or QTextEdit, which the tests look
 * up in the window and feed with Qt events, then compare with what the field holds. The fixture
 * shares one stage, one window and two event counters among the helpers, and the clock is moved on
 * by hand before positions that depend on frames are read.
 */
#include "runtime/TextField.h"

#include <gmock/gmock.h>
#include <private/qinputmethod_p.h>

#include <QtGui/QKeyEvent>
#include <QtWidgets/QLineEdit>
#include <QtWidgets/QMenu>
#include <QtWidgets/QScrollBar>
#include <QtWidgets/QTextEdit>

#include "runtime/Scroller.h"
#include "runtime/UserInput.h"
#include "runtime/Window.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

void frames(int count = 1) {
  Clock::instance().advance(qint64(count) * Clock::FRAME_MS);
}

// The event is delivered synchronously, so it may live on the stack, and the widget has handled
// the key when this returns. No release follows.
void press(QWidget* widget, int key, const QString& text = {}) {
  QKeyEvent down(QEvent::KeyPress, key, {}, text);
  QApplication::sendEvent(widget, &down);
}

// The key code is 0 because the text alone matters here. Each UTF-16 unit becomes a key press of
// its own, so a character such as an emoji would arrive in two halves.
void type(QWidget* widget, const QString& text) {
  for (const QChar character : text) press(widget, 0, character);
}

class TextFieldTest : public testing::Test {
 protected:
  // A one-line field covers x 20 to 320 and y 100 to 160, and one with many lines reaches down to
  // y 300. The tests rely on this: {30, 120} hits either, while {10, 10} and {300, 500} miss both.
  // The counters add up over all fields of a test, so a test that checks one step must set them
  // back first.
  std::shared_ptr<TextField> addField(TextField::Lines lines = TextField::ONE_LINE) {
    const auto field = stage->add<TextField>(lines);
    field->setWidth(300);
    field->setHeight(lines == TextField::ONE_LINE ? 60 : 200);
    field->move(20, 100);
    field->addEventListener(EventObject::CHANGE, Listener([this](EventObject&) { ++changes; }));
    field->addEventListener(TextField::ENTER, Listener([this](EventObject&) { ++enters; }));
    frames();
    return field;
  }
  // Adds a form that is 1500 high, in a scroller that is `height` high. Returns both.
  auto addForm(double height) {
    // At a height of 600, the form can scroll by 900. While the scroll position is 0, a place in
    // the form is the same as on the stage, so a field moved from the stage into the form stays
    // where it was.
    const auto scroller = stage->add<Scroller>();
    scroller->setWidth(400);
    scroller->setHeight(height);
    const auto form = std::make_shared<Container>();
    form->setHeight(1500);
    scroller->setViewport(form);
    return std::pair(scroller, form);
  }
  // Returns the platform's text input in the window; null if nothing is being edited.
  template <class Widget>
  Widget* input() const {
    // A widget still counts as visible to Qt when it is covered or lies outside the window, so
    // this tells whether editing goes on, not whether the user can see the input. The result
    // belongs to the window and should be looked up again after anything that may end the editing.
    const auto all = window->findChildren<Widget*>();
    for (Widget* one : all)
      if (one->isVisible()) return one;
    return nullptr;
  }
  // Widgets get the keyboard focus only in an active window, hence the wait. A failed ASSERT
  // leaves just this helper, and the calling test goes on.
  void openWindow() {
    window = std::make_unique<Window>(stage);
    window->show();
    window->activateWindow();
    ASSERT_TRUE(waitFor([this] { return window->isActiveWindow(); }));
  }

  // Declared before the window, so that the window, which is built on the stage, is destroyed
  // first.
  std::shared_ptr<Stage> stage = std::make_shared<Stage>(400, 600);
  std::unique_ptr<Window> window;
  int changes = 0, enters = 0;
};

TEST_F(TextFieldTest, rules_hold_for_what_is_typed) {
  // A maxChars of 0 sets no limit, and an empty restrict lets every character through.
  struct Case {
    QString before, typed;
    int maxChars;
    QString restrict, after;
  };
  // Signs outside the restriction stay where dropping them would change the number: "89.5" must
  // not become 895, nor "10-5" become 15. A mobile number loses its country code and separators
  // before the limit counts, so "+86 138-0013 8000" fits into 11. Lengths are in UTF-16 units: "好"
  // takes one and "😀" two, which makes 3 and is too long for a limit of 2. In restrict, a leading
  // "^" excludes what follows, and a backslash makes "-" or "^" an ordinary character.
  const Case cases[] = {
      {"", "010-8888 转 6", 0, "0-9", "010-8888转6"},  // without "转", it would be another number
      {"", "89.5", 7, "0-9", "89.5"},
      {"30", "～", 0, "0-9", "30~"},
      {"", "10-5", 0, "1-9", "10-5"},
      {"", " 2，930", 0, "0-9", "2930"},
      {"", "3.5万元", 0, "0-9.", "3.5万"},  // "万" (10,000) stays, or the amount would be far too small
      {"", "１２", 0, "", "12"},
      {"", "\u202d+86 138-0013 8000\u202c", 11, "0-9", "13800138000"},
      {"", "021 5888 1234", 0, "", "02158881234"},
      {"", "+86-138-0013-8000", 0, "", "13800138000"},
      {"", "1-380-013-8000", 0, "", "13800138000"},
      {"", "15000-200000", 0, "", "15000-200000"},  // not a mobile number
      {"", "29\n30\t31\n", 0, "0-9", "29 30 31"},   // cells copied from a spreadsheet
      {"", "1😀2", 0, "0-9", "12"},
      {"138", " 0013 8000", 0, "", "13800138000"},
      {"", "０。５，", 0, "0-9.", "0.5"},
      {"", "a b c", 0, "^ ", "abc"},
      {"", "a-b^c", 0, "a\\-\\^", "a-^"},
      {"", "a-305", 0, "\\\\-0-9", "-305"},
      {"12", "34567", 4, "", "1234"},
      {"1234", "5", 4, "", "1234"},
      {"好", "😀", 2, "", "好"},  // a character that fits only in part is left out
      {"", "两行\r\n文字\r\n", 0, "", "两行 文字"},
      {"已有的长文字", "x", 3, "", "已有的长文字"},  // a longer text that was set by code stays
  };
  for (const Case& one : cases) {
    const auto field = addField();
    field->setText(one.before);
    // The rules come after setText, so the text that is already there may be longer than the
    // limit.
    field->setRule(&TextRules::maxChars, one.maxChars);
    field->setRule(&TextRules::restrict, one.restrict);
    // Reset only now, so that the setters above don't count. One insertion is to give one change
    // however many characters it brings, and none if the text stays the same.
    changes = 0;
    field->insertText(one.typed);
    EXPECT_EQ(field->text(), one.after) << qPrintable(one.typed);
    EXPECT_EQ(changes, one.after == one.before ? 0 : 1) << qPrintable(one.typed);
  }
}

TEST_F(TextFieldTest, what_finds_no_room_is_told) {
  int cuts = 0;
  // Listens on the stage rather than on the field, so the notice has to travel up to it.
  stage->addEventListener(TextField::CUT, Listener([&](EventObject&) { ++cuts; }));
  const auto field = addField();
  field->setRule(&TextRules::maxChars, 7);
  field->insertText("293");
  // Three digits and five more make 8, one over the limit: four zeros go in, the last is cut, and
  // that is told once.
  field->insertText("00000");
  EXPECT_EQ(field->text(), "2930000");
  EXPECT_EQ(cuts, 1);
  field->insertText("0");  // no second notice: the user sees that the key does nothing
  EXPECT_EQ(cuts, 1);
}

TEST_F(TextFieldTest, a_number_means_the_same_pasted_and_typed_key_by_key) {
  const std::pair<QString, QString> cases[] = {{"89.5", "89.5"},
                                               {"3万5", "3万5"},
                                               {"3万", "3万"},
                                               {"1k5", "1k5"},
                                               {"30～50", "30~50"},
                                               {"3000。", "3000"},
                                               {"3000元", "3000"},
                                               {"2930元/月", "2930"},
                                               {"2,930", "2930"},
                                               {"138-0000-1003", "13800001003"},
                                               {"010-87654321转801", "010-87654321转801"}};
  // Typed key by key, "3000元" can't be judged until it is known that no digit follows the "元". The
  // texts are therefore compared only after the focus has gone, which is when leftovers at the end
  // are dropped.
  for (const auto& [text, meant] : cases)
    for (const bool isPasted : {true, false}) {
      const auto field = addField();
      field->setRule(&TextRules::restrict, "0-9");
      field->setFocus();
      if (isPasted)
        field->insertText(text);
      else
        for (const QChar key : text) field->insertText(key);
      stage->setFocus(nullptr);
      EXPECT_EQ(field->text(), meant) << qPrintable(text) << (isPasted ? " pasted" : " typed");
    }
  const auto field = addField();
  field->setRule(&TextRules::restrict, "0-9");
  field->setText("34");
  field->selectRange(0, 0);
  // The "元" stays since digits follow it: without it, 12 and 34 would run together into 1234.
  field->insertText("12元");
  EXPECT_EQ(field->text(), "12元34");
  field->setText("30");
  for (const char* key : {"——", "50"}) field->insertText(key);  // a Chinese keyboard's dash is two signs
  EXPECT_EQ(field->text(), "30—50");

  // Now the point itself is allowed, yet one at the very end still goes with the focus.
  field->setRule(&TextRules::restrict, "0-9.");
  field->setFocus();
  field->selectAll();
  field->insertText("3000。");
  stage->setFocus(nullptr);
  EXPECT_EQ(field->text(), "3000");
}

TEST_F(TextFieldTest, a_mobile_may_be_typed_with_its_country) {
  const std::pair<QString, QString> cases[] = {
      {"8613800001003", "13800001003"},      {"+86 138 0000 1003", "13800001003"},
      {"0086-138-0000-1003", "13800001003"}, {"８６１３８００００１００３", "13800001003"},
      {"13800001003。", "13800001003"},      {"8612345", "8612345"},
      {"86138000010", "86138000010"},        {"86123456789012", "86123456789"},
      {"138000010035", "13800001003"},
  };
  // With a limit of 11, the 13 digits of "8613800001003" must find room while they are typed, or
  // the last two would be lost before the 86 can be taken off. Where the rest can't be a mobile
  // number, as in "86123456789012", the limit cuts as usual, to "86123456789". A number that is
  // too short, such as "86138000010", keeps its 86.
  for (const char* restrict : {"0-9", ""})
    for (const auto& [text, meant] : cases) {
      const auto field = addField();
      field->setRule(&TextRules::restrict, restrict);
      field->setRule(&TextRules::maxChars, 11);
      field->setFocus();
      for (const QChar key : text) field->insertText(key);
      // The return key completes the entry, and only then is it certain that the leading 86 is a
      // country code.
      field->pressKey(Qt::Key_Return);
      EXPECT_EQ(field->text(), meant) << qPrintable(text);
    }
  const auto field = addField();
  // What follows the digits shows that this is no phone number, so nothing is taken off.
  for (const QChar key : QString("8613800001003@163.com")) field->insertText(key);
  EXPECT_EQ(field->text(), "8613800001003@163.com");
  // A limit below 11 has no room for a mobile number, so no digits beyond it are let in.
  field->setRule(&TextRules::maxChars, 7);
  field->setText({});
  for (const QChar key : QString("861300000")) field->insertText(key);
  EXPECT_EQ(field->text(), "8613000");
  // 14 digits are typed. The 86 and 11 more make 13, which is let in although the limit is 12, and
  // the 14th is refused. The 86 is still there because neither the return key nor a loss of focus
  // has ended the entry.
  field->setRule(&TextRules::maxChars, 12);
  field->setText({});
  for (const QChar key : QString("86130000000000")) field->insertText(key);
  EXPECT_EQ(field->text(), "8613000000000") << "a mobile, and no more";
}

TEST_F(TextFieldTest, the_cursor_stays_where_a_number_is_mended) {
  const auto field = addField();
  field->setText("138 0000 103");
  // The cursor stands behind "138 0000 1". The "0" completes 11 digits, the two blanks go, and the
  // cursor must move back by two, to behind "138000010". Only then does the "5" land before "03".
  field->selectRange(10, 10);
  field->insertText("0");
  field->insertText("5");
  EXPECT_EQ(field->text(), "138000010503");
}

TEST_F(TextFieldTest, blanks_that_nobody_sees_go_with_the_focus_or_the_return_key) {
  struct Case {
    TextField::Lines lines;
    const char *found, *typed, *left;
  };
  // Blanks are trimmed only from one line that the user has changed. In many lines they stay, even
  // if there is nothing else.
  for (const Case& one : std::initializer_list<Case>{{TextField::ONE_LINE, "", " VLM1234 ", "VLM1234"},
                                                     // Unchanged, since the same text was there before.
                                                     {TextField::ONE_LINE, "张三 ", "张三 ", "张三 "},
                                                     {TextField::MANY_LINES, "", " \n ", " \n "}}) {
    const auto field = addField(one.lines);
    field->setText(one.found);
    field->setFocus();
    field->selectAll();
    field->insertText(one.typed);
    // The return key would add a line break to many lines, so those are left by taking the focus
    // away. The cast gives both branches the type void.
    one.lines == TextField::ONE_LINE ? field->pressKey(Qt::Key_Return) : void(stage->setFocus(nullptr));
    EXPECT_EQ(field->text(), one.left);
  }
}

TEST_F(TextFieldTest, typing_replaces_the_selection_and_keys_work_without_a_window) {
  const auto field = addField();
  field->setText("望京西园三区");
  // The range runs from the third character up to, but not including, the fifth: "西园".
  field->selectRange(2, 4);
  field->insertText("花园");
  EXPECT_EQ(field->text(), "望京花园三区");
  field->pressKey(Qt::Key_Backspace);
  EXPECT_EQ(field->text(), "望京花三区");
  field->selectAll();
  // "😀" is two UTF-16 units, and a single backspace must remove both, or half a character would
  // remain.
  field->insertText("好😀");
  field->pressKey(Qt::Key_Backspace);
  EXPECT_EQ(field->text(), "好");
  field->pressKey(Qt::Key_Return);
  EXPECT_EQ(enters, 1);
  field->setRule(&TextRules::editable, false);
  field->insertText("不");
  EXPECT_EQ(field->text(), "好");

  const auto area = addField(TextField::MANY_LINES);
  area->insertText("第一行");
  // In many lines, the return key breaks the line and sends no ENTER, so the count stays at the 1
  // that came from the first field.
  area->pressKey(Qt::Key_Return);
  area->insertText("第二行");
  EXPECT_EQ(area->text(), "第一行\n第二行");
  EXPECT_EQ(enters, 1);
}

TEST_F(TextFieldTest, a_tap_gives_the_focus_and_a_touch_elsewhere_takes_it) {
  const auto field = addField();
  const auto other = stage->add<Element>();
  other->setWidth(400);
  other->setHeight(50);
  other->addEventListener(TouchEvent::CLICK, Listener([](EventObject&) {}));
  stage->tap({30, 120});
  EXPECT_TRUE(field->focused());
  // A second tap on the field must not take the focus away again.
  stage->tap({40, 130});
  EXPECT_TRUE(field->focused());
  // No touchUp follows: the touch alone ends the editing, before it is known whether it becomes a
  // tap.
  stage->touchDown({10, 10});
  EXPECT_FALSE(field->focused());
}

TEST_F(TextFieldTest, in_a_window_the_platform_edits) {
  openWindow();
  const auto field = addField();
  field->setRule(&TextRules::restrict, "0-9");
  field->setRule(&TextRules::maxChars, 11);
  EXPECT_EQ(input<QLineEdit>(), nullptr);
  stage->tap({30, 120});
  auto* const line = input<QLineEdit>();
  ASSERT_TRUE(line);
  // The letter and the dashes are refused, and the widget's own text has to be corrected along
  // with the field's, or the two would drift apart.
  type(line, "a138-0013-8000");
  EXPECT_EQ(field->text(), "13800138000");
  EXPECT_EQ(line->text(), "13800138000");
  press(line, Qt::Key_Return);
  EXPECT_EQ(enters, 1);
  // The selection is made in the widget, but the text is inserted through the field, which must
  // replace what the widget has selected. The widget is still in use here, so the return key alone
  // doesn't end the editing.
  line->setSelection(0, 3);
  field->insertText("139");
  EXPECT_TRUE(line->text().startsWith("139"));

  bool back = false;
  stage->addEventListener(KeyEvent::KEY_DOWN, Listener([&](EventObject& event) {
                            back = dynamic_cast<KeyEvent&>(event).key == KeyEvent::BACK;
                          }));
  // The key goes to the editing widget, which has to let it through to the stage as BACK.
  press(line, Qt::Key_Escape);
  EXPECT_TRUE(back) << "the back key still belongs to the app";

  // A touch outside the field ends the editing, and the text stays.
  const QString typed = field->text();
  // Sent to the window instead of the widget, at a point below the field.
  QMouseEvent touch(QEvent::MouseButtonPress, {300, 500}, {300, 500}, Qt::LeftButton, Qt::LeftButton, {});
  QApplication::sendEvent(window.get(), &touch);
  EXPECT_FALSE(field->focused());
  EXPECT_EQ(input<QLineEdit>(), nullptr);
  EXPECT_EQ(field->text(), typed);
}

// An input method that offers "周六" for "zhouliu".
class Pinyin : public QPlatformInputContext {
 public:
  // Installs itself first, so that it is already the active input method when the letters arrive.
  // They come as a preedit text: the widget shows them, but they are not yet part of its text.
  explicit Pinyin(QObject* input) : input_(input) {
    of(this);
    QInputMethodEvent letters("zhouliu", {});
    QApplication::sendEvent(input, &letters);
  }
  // The application holds a plain pointer to this object, which has to be cleared before the
  // object goes.
  ~Pinyin() override { of(nullptr); }
  bool isValid() const override { return true; }
  // Space picks the offered word, and returning true keeps the blank itself from being typed. A
  // plain commit enters the letters as they are, so the resulting text tells which of the two ways
  // was taken.
  bool filterEvent(const QEvent* key) override {
    const bool isSpace = static_cast<const QKeyEvent*>(key)->key() == Qt::Key_Space;
    if (isSpace) choose("周六");
    return isSpace;
  }
  void commit() override { choose("zhouliu"); }

 private:
  static void of(Pinyin* method) { QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = method; }
  void choose(const QString& text) {
    QInputMethodEvent chosen;
    chosen.setCommitString(text);
    // The target is cleared before the event is sent. If the widget asks again while it handles
    // the event, or later, nothing is sent, so the letters can't follow the chosen word into the
    // text.
    if (QObject* const input = std::exchange(input_, nullptr)) QApplication::sendEvent(input, &chosen);
  }

  QObject* input_;
};

TEST_F(TextFieldTest, a_tap_elsewhere_chooses_what_the_input_method_offers_unless_letters_are_meant) {
  openWindow();
  for (const auto lines : {TextField::ONE_LINE, TextField::MANY_LINES})
    for (const bool correct : {true, false}) {
      const auto field = addField(lines);
      field->setRule(&TextRules::autoCorrect, correct);
      field->setFocus();
      // The field needs the focus first, since its editing widget is the one that has to receive
      // the letters. The method lives for one round, so the next round starts without an input
      // method.
      const Pinyin method(QApplication::focusWidget());
      QMouseEvent touch(QEvent::MouseButtonPress, {300, 500}, {300, 500}, Qt::LeftButton, Qt::LeftButton, {});
      QApplication::sendEvent(window.get(), &touch);
      EXPECT_EQ(field->text(), correct ? "周六" : "zhouliu");
      field->removeFromParent();
    }
}

// An input method that answers only when it is asked a second time: by then, the field has ended the editing.
struct LatePinyin : Pinyin {
  using Pinyin::Pinyin;
  // Keeps silent the first time, so its letters arrive with the second request.
  void commit() override {
    if (++asked > 1) Pinyin::commit();
  }
  int asked = 0;
};

TEST_F(TextFieldTest, letters_that_come_after_the_editing_are_ignored) {
  openWindow();
  for (const auto lines : {TextField::ONE_LINE, TextField::MANY_LINES}) {
    const auto field = addField(lines);
    field->setFocus();
    const LatePinyin method(QApplication::focusWidget());
    stage->setFocus(nullptr);
    // Proves that the letters were really sent late. Without this, an empty text could just mean
    // that nothing had come.
    EXPECT_EQ(method.asked, 2);
    EXPECT_EQ(field->text(), "");
    field->removeFromParent();
  }
}

TEST_F(TextFieldTest, undo_leads_back_over_what_was_corrected) {
  openWindow();
  for (const auto lines : {TextField::ONE_LINE, TextField::MANY_LINES}) {
    const auto field = addField(lines);
    // Text that is set by code is where undo ends: a further undo at "8" changes nothing.
    field->setText("8");
    field->setRule(&TextRules::restrict, "0-9");
    field->setFocus();
    QWidget* const widget =
        lines == TextField::ONE_LINE ? static_cast<QWidget*>(input<QLineEdit>()) : input<QTextEdit>();
    ASSERT_TRUE(widget);
    const auto undo = [&] {
      QKeyEvent down(QEvent::KeyPress, Qt::Key_Z, Qt::ControlModifier);
      QApplication::sendEvent(widget, &down);
      return field->text();
    };
    // The rule drops the commas, but each still divides the steps of undo: 56, 34 and 12 go one
    // after the other.
    type(widget, "12,34,56");
    ASSERT_EQ(field->text(), "8123456");
    EXPECT_EQ(undo(), "81234");
    EXPECT_EQ(undo(), "812");
    EXPECT_EQ(undo(), "8");
    EXPECT_EQ(undo(), "8");
    QKeyEvent redo(QEvent::KeyPress, Qt::Key_Z, Qt::ControlModifier | Qt::ShiftModifier);
    // One redo is expected to lead from "8" straight to "81234", not just to "812". Once "5" has
    // been typed, there is nothing left to redo, and the same key must leave the new text alone.
    QApplication::sendEvent(widget, &redo);
    EXPECT_EQ(field->text(), "81234") << "nothing is lost by a slip";
    type(widget, "5");
    QApplication::sendEvent(widget, &redo);
    EXPECT_EQ(field->text(), "812345") << "nor what he has typed since";
    field->removeFromParent();
  }
}

TEST_F(TextFieldTest, the_platform_input_follows_its_field_and_leaves_while_it_is_covered_or_slides) {
  openWindow();
  const auto box = stage->add<Container>();
  box->setClipped(true);
  box->setWidth(400);
  box->setHeight(300);
  const auto field = addField(TextField::MANY_LINES);
  box->addElement(field);
  frames(2);
  stage->tap({30, 120});
  auto* const area = input<QTextEdit>();
  ASSERT_TRUE(area);
  // The part of the widget that its parents don't clip, in the window's coordinates. It is empty
  // if nothing of it is left.
  const auto shown = [&] {
    return area->visibleRegion().boundingRect().translated(area->mapTo(window.get(), QPoint()));
  };
  // The widget may lie a little above or below the field: it is placed so that its text is where the field draws it.
  const auto liesAt = [&](const QRect& area) {
    // Each rectangle, widened by 3, must contain the other, so no edge may be off by more than 3
    // pixels. The parameter hides the widget of the same name, but shown() still refers to the
    // widget.
    return shown().adjusted(-3, -3, 3, 3).contains(area) && area.adjusted(-3, -3, 3, 3).contains(shown());
  };
  EXPECT_TRUE(liesAt(QRect(20, 100, 300, 200)));
  type(area, "abc");

  box->move(0, -40);
  frames(2);
  EXPECT_TRUE(liesAt(QRect(20, 60, 300, 200))) << "a jump is followed at once";
  // The field now reaches from y 160 to 360 in the window. The box is 300 high and starts at -40,
  // so it ends at 260 and leaves 100 of the field.
  field->setY(200);
  frames(10);
  EXPECT_TRUE(liesAt(QRect(20, 160, 300, 100))) << "the box cuts it off";

  // Moves in four frames in a row, unlike the single jump above. Meanwhile the widget is out of
  // sight but still takes keys, and it returns once the box has been at rest for some frames.
  for (int i = 1; i < 5; ++i) {
    box->move(i * 20, -40);
    frames();
  }
  EXPECT_TRUE(shown().isEmpty() || !shown().intersects(window->rect())) << "it slides";
  type(area, "d");
  EXPECT_EQ(field->text(), "abcd") << "what is typed meanwhile counts";
  frames(10);
  EXPECT_TRUE(shown().intersects(window->rect()));

  // Half transparent and without listeners, yet it counts as a cover. The platform's widget would
  // otherwise lie on top of it.
  const auto cover = stage->add<Element>();
  cover->graphics().beginFill(0, 0.5);
  cover->graphics().drawRect(0, 0, 400, 600);
  frames(2);
  EXPECT_FALSE(shown().intersects(window->rect()));
  cover->removeFromParent();
  frames(2);
  EXPECT_TRUE(shown().intersects(window->rect()));

  box->setVisible(false);
  frames(2);
  EXPECT_FALSE(shown().intersects(window->rect()));
  box->setVisible(true);
  frames(2);
  EXPECT_TRUE(shown().intersects(window->rect()));
  EXPECT_EQ(area->toPlainText(), "abcd");

  // Removes the box, not the field itself: losing its place on the stage through a parent ends the
  // editing too.
  stage->removeChild(box.get());
  EXPECT_EQ(input<QTextEdit>(), nullptr);
  EXPECT_EQ(field->text(), "abcd");
}

TEST_F(TextFieldTest, the_return_key_enters_many_lines_where_it_is_asked_to) {
  openWindow();
  const auto field = addField(TextField::MANY_LINES);
  field->setRule(&TextRules::returnEnters, true);
  // The height for an empty text, to compare with that of two lines later.
  const double one = field->heightFor(300);
  field->setFocus();
  auto* const area = input<QTextEdit>();
  ASSERT_TRUE(area);
  type(area, "您好");
  // Carries the "\r" of a real return key, so a break that slips into the text would be noticed.
  press(area, Qt::Key_Return, "\r");
  EXPECT_EQ(enters, 1);
  EXPECT_EQ(field->text(), "您好");
  QKeyEvent breaks(QEvent::KeyPress, Qt::Key_Return, Qt::ShiftModifier, "\r");
  QApplication::sendEvent(area, &breaks);
  type(area, "在吗");
  EXPECT_EQ(field->text(), "您好\n在吗");
  EXPECT_EQ(enters, 1);
  EXPECT_EQ(field->heightFor(300), one + field->lineHeight());
  // The rule changes in the middle of editing and must hold for the very next key.
  field->setRule(&TextRules::returnEnters, false);
  press(area, Qt::Key_Return, "\r");
  EXPECT_EQ(field->text(), "您好\n在吗\n");
}

TEST_F(TextFieldTest, the_text_stays_in_its_place_when_editing_begins) {
  openWindow();
  // Returns one rectangle around the first two characters of all lines.
  const auto ink = [&] {
    // The strip ends at x 90: the field starts at 20, and two characters of 32 pixels reach to
    // about 84.
    const QImage picture = window->grab(QRect(0, 0, 90, 400)).toImage();
    QRect all;
    for (int y = 0; y < picture.height(); ++y)
      for (int x = 0; x < picture.width(); ++x)
        if (qGray(picture.pixel(x, y)) < 128) all |= QRect(x, y, 1, 1);
    return all;
  };
  for (const auto lines : {TextField::ONE_LINE, TextField::MANY_LINES}) {
    const auto field = addField(lines);
    field->setStyle({.sizePx = 32, .wrap = true});
    field->setText(lines == TextField::ONE_LINE ? "国国国国" : "国国国国\n国国国国\n国国国国");
    frames(2);
    const QRect before = ink();
    // Makes sure that text was drawn at all, or two empty rectangles would compare as equal.
    ASSERT_GT(before.height(), 20);
    field->setFocus();
    frames(2);
    ASSERT_TRUE(input<QLineEdit>() || input<QTextEdit>());
    EXPECT_EQ(ink(), before);
    field->removeFromParent();
  }
}

TEST_F(TextFieldTest, the_right_button_opens_the_menu_and_keeps_the_focus) {
  openWindow();
  const auto rightClick = [&](const QPoint& at) {
    // A right click comes as a press followed by a request for the menu. Both are sent, since the
    // press could take the focus before the menu opens.
    QMouseEvent down(QEvent::MouseButtonPress, at, at, Qt::RightButton, Qt::RightButton, {});
    QApplication::sendEvent(window.get(), &down);
    QContextMenuEvent menu(QContextMenuEvent::Mouse, at, at);
    QApplication::sendEvent(window.get(), &menu);
    return qobject_cast<QMenu*>(QApplication::activePopupWidget());
  };
  for (const auto lines : {TextField::ONE_LINE, TextField::MANY_LINES}) {
    const auto field = addField(lines);
    QMenu* const menu = rightClick({30, 120});
    ASSERT_TRUE(menu);
    // Closed before the next click, or that one would find this menu still open.
    menu->close();
    EXPECT_FALSE(rightClick({300, 500}));
    EXPECT_TRUE(field->focused());
    field->removeFromParent();
  }
}

TEST_F(TextFieldTest, a_click_meets_what_lies_over_the_screen_while_it_is_edited) {
  openWindow();
  const auto field = addField();
  QStringList pressed;
  const auto addLayer = [&](const QString& name) {
    const auto layer = stage->add<Element>();
    layer->setWidth(400);
    layer->setHeight(50);
    layer->addEventListener(TouchEvent::DOWN, Listener([&pressed, name](EventObject&) { pressed += name; }));
    return layer.get();
  };
  addLayer("row");
  // Added after "row" in the same place, so it lies on top and is what the user sees.
  Element* const dimmer = addLayer("dimmer");
  // The dimmer vanishes as soon as the field loses the focus. What the press meets must therefore
  // be found before the focus is taken away, or it would fall through to "row".
  field->addEventListener(Stage::FOCUS_OUT, Listener([dimmer](EventObject&) { dimmer->setVisible(false); }));
  stage->tap({30, 120});
  ASSERT_TRUE(input<QLineEdit>()->hasFocus());

  const QPointF at(10, 10);
  QMouseEvent click(QEvent::MouseButtonPress, at, window->mapToGlobal(at), Qt::LeftButton, Qt::LeftButton, {});
  QApplication::sendEvent(window.get(), &click);
  EXPECT_THAT(pressed, testing::ElementsAre("dimmer"));
  EXPECT_FALSE(field->focused());
  EXPECT_TRUE(window->hasFocus());
}

TEST_F(TextFieldTest, the_second_tap_of_a_double_one_on_what_opens_it_leaves_him_the_keyboard) {
  openWindow();
  const auto field = addField();
  const auto sheet = stage->add<Element>(), opener = stage->add<Element>();
  for (const auto& one : {sheet, opener}) {
    one->setWidth(400);
    one->setHeight(50);
    one->addEventListener(TouchEvent::CLICK, Listener([](EventObject&) {}));
  }
  opener->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) {
                             opener->setVisible(false);
                             field->setFocus();
                           }));
  // `ago` is how long the event has waited before it is handled: its time stamp lies that far
  // behind the clock. The large offset keeps the stamp from falling below zero, and only the
  // distance between stamps matters.
  const auto tap = [&](int ago = 0) {
    const QPointF at(10, 10);
    for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
      QMouseEvent touch(type, at, window->mapToGlobal(at), Qt::LeftButton, Qt::LeftButton, {});
      touch.setTimestamp(quint64(1'000'000 + Clock::instance().ticks() - ago));
      QApplication::sendEvent(window.get(), &touch);
    }
  };
  // In both rounds the taps are stamped 100 ms apart, though the second may be handled much later.
  // It lands on the sheet, since the opener is hidden by then, and must not take the focus. A tap
  // after 2 * REACTION_MS is a new one and does take it.
  for (const int busy : {0, 2 * REACTION_MS}) {  // how long the app is too busy to handle the second tap
    SCOPED_TRACE(busy);
    opener->setVisible(true);
    tap();
    Clock::instance().advance(busy + 100);
    tap(busy);
    EXPECT_TRUE(input<QLineEdit>() && input<QLineEdit>()->hasFocus());
    Clock::instance().advance(2 * REACTION_MS);
    tap();
    EXPECT_FALSE(field->focused());
    // Keeps the first tap of the next round from being taken for the second one of a pair.
    Clock::instance().advance(2 * REACTION_MS);
  }
}

TEST_F(TextFieldTest, tab_scrolls_to_every_field_of_a_form_that_is_not_hidden_or_covered) {
  const auto scroller = stage->add<Scroller>();
  scroller->setWidth(400);
  scroller->setHeight(600);
  const auto form = std::make_shared<Container>();
  scroller->setViewport(form);
  std::vector<std::shared_ptr<TextField>> fields;
  // In a view of 600, the field at 580 is cut off at the bottom and the last one lies wholly
  // below, so both need scrolling. The third is hidden and is skipped, and after the last the
  // focus goes round to the first.
  for (const double y : {100, 580, 1000, 1500}) {
    form->addElement(fields.emplace_back(addField()));
    fields.back()->setY(y);
  }
  fields[2]->setVisible(false);
  frames(2);
  for (const int next : {0, 1, 3, 0}) {
    ASSERT_TRUE(TextField::moveFocus(*stage, true));
    EXPECT_TRUE(fields[next]->focused()) << next;
    // Tests a point just inside the bottom left corner, so the field must be in view down to its
    // lower edge, right after the call and without a frame in between.
    EXPECT_EQ(stage->hit(fields[next]->toStage({1, 59})), fields[next].get()) << next;
  }
  const auto cover = stage->add<Element>();
  cover->graphics().beginFill(0, 0.5);
  cover->graphics().drawRect(0, 0, 400, 600);
  EXPECT_FALSE(TextField::moveFocus(*stage, true));
}

TEST_F(TextFieldTest, a_stroke_from_the_field_that_is_typed_into_scrolls_the_form) {
  openWindow();
  const auto [scroller, form] = addForm(600);
  // Drags the mouse from the widget by `way`. This distance is measured in the window, since the widget may move with
  // the form.
  const auto stroke = [&](QWidget* widget, const QPointF& way, int restMs = 0) {
    const QPointF from = widget->mapTo(window.get(), QPointF(20, 20));
    const auto send = [&](QEvent::Type type, const QPointF& at) {
      // The place is mapped anew for each event. With a fixed place in the widget, the movement of
      // the form would add to that of the mouse.
      QMouseEvent event(type, widget->mapFrom(window.get(), at), window->mapToGlobal(at),
                        type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                        type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, {});
      QApplication::sendEvent(widget, &event);
    };
    send(QEvent::MouseButtonPress, from);
    Clock::instance().advance(restMs);
    for (int i = 1; i <= 5; ++i) send(QEvent::MouseMove, from + way * i / 5);
    send(QEvent::MouseButtonRelease, from + way);
  };
  for (const auto lines : {TextField::ONE_LINE, TextField::MANY_LINES}) {
    const auto field = addField(lines);
    form->addElement(field);
    field->setText(lines == TextField::ONE_LINE ? "国国国国国国国国" : "国国国国国国国国\n国国国国国国国国");
    frames(2);
    field->setFocus();
    frames(2);
    QWidget* const widget =
        lines == TextField::ONE_LINE ? static_cast<QWidget*>(input<QLineEdit>()) : input<QTextEdit>()->viewport();
    const auto selected = [&] {
      return lines == TextField::ONE_LINE ? input<QLineEdit>()->selectedText()
                                          : input<QTextEdit>()->textCursor().selectedText();
    };
    field->selectRange(0, 2);
    // A press in a text normally drops the selection, so this also checks that it is kept when the
    // press turns out to be a stroke.
    stroke(widget, {5, -80});
    EXPECT_GT(scroller->verticalScrollPosition(), 50);
    EXPECT_TRUE(field->focused());
    EXPECT_EQ(selected(), "国国") << "as it was";

    Clock::instance().advance(3000);
    // The form shows 900 to 1500 now, and the field at 100 is far out of view until something is
    // typed.
    scroller->setVerticalScrollPosition(900);
    frames(10);
    field->insertText("中");
    frames(2);
    EXPECT_LE(scroller->verticalScrollPosition(), 100) << "he sees what he types";
    scroller->setVerticalScrollPosition(0);
    frames(10);
    // A stroke that runs mostly sideways selects at once. One that also goes down selects if the
    // finger has rested for 600 ms first.
    for (const auto& [way, rest] : {std::pair(QPointF(60, 5), 0), std::pair(QPointF(45, 50), 600)}) {
      field->selectRange(0, 0);
      stroke(widget, way, rest);
      EXPECT_NE(selected(), "") << rest;
      EXPECT_EQ(scroller->verticalScrollPosition(), 0) << rest;
    }
    field->removeFromParent();
  }

  const auto field = addField(TextField::MANY_LINES);
  field->setText(QString("国\n").repeated(30));
  field->selectRange(0, 0);
  field->setFocus();
  frames(2);
  // This field is not in the form yet, so only its own text can scroll.
  const QScrollBar& text = *input<QTextEdit>()->verticalScrollBar();
  ASSERT_EQ(text.value(), 0);
  QWidget* const widget = input<QTextEdit>()->viewport();
  stroke(widget, {5, -80});
  EXPECT_GT(text.value(), 50) << "a text that is longer than its field moves in it";

  // Whether the text or the form scrolls does not depend on the cursor.
  form->addElement(field);
  field->setFocus();
  frames(2);
  Clock::instance().advance(3000);
  scroller->setVerticalScrollPosition(50);
  field->selectRange(90, 90);
  // Set back after the cursor has been placed, which may scroll the text. At its start, the text
  // can't follow a stroke downwards, so the form has to move from 50 towards 0.
  input<QTextEdit>()->verticalScrollBar()->setValue(0);
  stroke(input<QTextEdit>()->viewport(), {5, 80});
  EXPECT_LT(scroller->verticalScrollPosition(), 50) << "the text is at its start";

  Clock::instance().advance(3000);
  scroller->setVerticalScrollPosition(0);
  const auto turn = [&] {
    const QPoint at = input<QTextEdit>()->mapTo(window.get(), QPoint(20, 20));
    QWheelEvent event(at, window->mapToGlobal(at), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    // Send the event to the window, as Qt does after the editor has ignored it.
    QApplication::sendEvent(window.get(), &event);
  };
  QScrollBar& bar = *input<QTextEdit>()->verticalScrollBar();
  // At its end, the text has nothing left for a wheel turn downwards, so the turn must reach the
  // form.
  bar.setValue(bar.maximum());
  turn();
  EXPECT_EQ(bar.value(), bar.maximum()) << "the text is at its end";
  EXPECT_GT(scroller->verticalScrollPosition(), 0);
}

TEST_F(TextFieldTest, the_form_follows_the_line_that_is_typed) {
  const auto [scroller, form] = addForm(300);
  const auto field = addField(TextField::MANY_LINES);  // in the form, it reaches from y = 100 to y = 300
  form->addElement(field);
  // The form shows 150 to 450, so the first line at 100 lies above the view. Typing has to bring
  // the position to 100 or less.
  scroller->setVerticalScrollPosition(150);
  field->setFocus();
  field->insertText("国");
  frames(2);
  EXPECT_LE(scroller->verticalScrollPosition(), 100);
  scroller->setVerticalScrollPosition(0);
  field->setHeight(500);
  // Makes ten lines in all. The end of the tenth, not that of the field, is to lie at the lower
  // edge of the view, give or take 10.
  field->insertText(QString("\n国").repeated(9));
  frames(2);
  const double bottom = field->y() + 10 * field->lineHeight();
  EXPECT_NEAR(scroller->verticalScrollPosition(), bottom - scroller->height(), 10);
}

TEST_F(TextFieldTest, a_text_that_cannot_scroll_further_leaves_the_stroke_to_the_form) {
  const auto [scroller, form] = addForm(600);
  const auto field = addField(TextField::MANY_LINES);
  form->addElement(field);
  const auto stroke = [&](double way) {
    const double from = scroller->verticalScrollPosition();
    const QPointF at = field->toStage({50, 20});
    stage->touchDown(at);
    for (int i = 1; i <= 5; ++i) stage->touchMove(at + QPointF(0, way * i / 5));
    // The finger rests before it lifts, so that no speed is left to carry the form further. The
    // position is read with no frame after the release.
    Clock::instance().advance(500);
    stage->touchUp(at + QPointF(0, way));
    return scroller->verticalScrollPosition() - from;
  };
  field->setText(QString("国\n").repeated(20));
  frames(2);
  EXPECT_EQ(stroke(-80), 0) << "the text moves";
  EXPECT_EQ(stroke(80), 0);
  // The second stroke has brought the text back to its start. The form hasn't scrolled either, so
  // a negative result means that it is pulled beyond its own start.
  EXPECT_LT(stroke(80), 0) << "the text is at its start, and the form follows the finger";
}

TEST_F(TextFieldTest, a_long_drag_across_it_is_no_tap) {
  const auto field = addField();
  // Both drags end inside the field, so the distance alone decides. The long one comes first,
  // because the short one leaves the field focused.
  for (const double way : {200, 30}) {
    stage->touchDown({30, 120});
    stage->touchMove({30 + way, 120});
    stage->touchUp({30 + way, 120});
    EXPECT_EQ(field->focused(), way == 30);
  }
}

// A field may be removed while the user types in it: the return key may close its screen, or the user may close the
// whole window.
TEST_F(TextFieldTest, a_field_may_go_while_it_is_edited) {
  openWindow();
  const auto field = addField();
  // Empties the stage while the platform's widget is still handling the key. The local pointer
  // keeps the field alive, so its text can be read afterwards.
  field->addEventListener(TextField::ENTER, Listener([&](EventObject&) { stage->removeAllElements(); }));
  field->setFocus();
  type(input<QLineEdit>(), "secret");
  press(input<QLineEdit>(), Qt::Key_Return);
  EXPECT_EQ(input<QLineEdit>(), nullptr);
  EXPECT_EQ(field->text(), "secret");

  const auto next = addField();
  next->setFocus();
  type(input<QLineEdit>(), "x");
  // Destroys the window in the middle of editing: the field must give up the focus but keep the
  // text typed so far.
  window = nullptr;
  EXPECT_FALSE(next->focused());
  EXPECT_EQ(next->text(), "x");

  // A field that asks for the focus again while it is being removed does not get it.
  openWindow();
  const auto stubborn = addField();
  // Captured by reference, since a copy of the shared pointer in the field's own listener would
  // keep the field alive for good.
  stubborn->addEventListener(Stage::FOCUS_OUT, Listener([&](EventObject&) { stubborn->setFocus(); }));
  stubborn->setFocus();
  stubborn->removeFromParent();
  EXPECT_EQ(stage->focus(), nullptr);
}

}  // namespace
}  // namespace velmora
