#pragma once

#include "runtime/Element.h"
#include "runtime/ScrollMotion.h"
#include "text/TextBlock.h"

namespace velmora {

class TextEditor;

// A text and its selection, from `anchor` to `cursor`. `cursor` is the end that moves. Both are equal if nothing is
// selected.
struct TextEntry {
  QString text;
  int anchor = 0, cursor = 0;
  bool isCut = false;  // only the beginning of the typed text was added, since the rest exceeded maxChars
};

// Rules for the text that may be typed into a field, and for what the device's keyboard offers.
struct TextRules {
  bool editable = true;
  bool returnEnters = false;     // the return key sends ENTER in a field of many lines, too; Shift+Return starts a line
  bool displayPassword = false;  // dots instead of the characters
  int maxChars = 0;              // 0: no limit
  // The characters that may be typed, such as "0-9a-z." or "^ " (all but blanks); empty: all. Other characters are
  // removed, unless that could change a number: "1.5" must not become "15". So the text may still contain forbidden
  // characters, and the code that reads it must handle them. They do not count for maxChars.
  QString restrict;
  QString softKeyboardType = "default";  // or "number", "punctuation"
  QString returnKeyLabel = "default";    // or "done", "go", "next", "search", "send"
  QString autoCapitalize = "none";
  bool autoCorrect = true;

  // Applies the rules to an entry after something was typed into the former text. Returns the corrected entry.
  TextEntry permitted(const QString& former, TextEntry entry, bool oneLine) const;
};

// A text field for one line or for many. While it has the focus in a window, the platform's own text input lies over
// it. The rules (TextRules) apply to typed text, and not to setText().
//
// In a field of one line, invisible characters are removed from typed text, and a mobile number is brought into the
// form for dialling: +86 138-1234-5678 becomes 13812345678. Blanks around the text are removed when the field loses the
// focus or the user presses return. None of this applies to passwords, or to a text that the user has not changed.
//
// A tap gives the field the focus, and a touch elsewhere takes the focus away.
class TextField : public Element {
 public:
  enum Lines { ONE_LINE, MANY_LINES };
  // Sent when the user presses return; in a field of many lines only if returnEnters is set. Each edit by the user
  // sends EventObject::CHANGE, while setText() sends nothing.
  static constexpr char ENTER[] = "enter";
  // Sent when only the beginning of a typed text was added, since the rest exceeded maxChars. It bubbles.
  static constexpr char CUT[] = "cut";

  explicit TextField(Lines lines = ONE_LINE);
  ~TextField() override;

  const QString& text() const { return entry_.text; }
  void setText(const QString& text);
  const QString& prompt() const { return prompt_; }
  // Shown while the text is empty.
  void setPrompt(const QString& prompt) { change(prompt_, prompt); }
  const TextStyle& style() const { return style_; }
  void setStyle(const TextStyle& style) { change(style_, style); }
  QRgb promptColor() const { return promptColor_; }
  void setPromptColor(QRgb color) { change(promptColor_, color); }
  // The room around the text, in design units.
  const QMarginsF& padding() const { return padding_; }
  void setPadding(const QMarginsF& padding) { change(padding_, padding); }
  const TextRules& rules() const { return rules_; }
  template <class Value>
  void setRule(Value TextRules::*rule, const std::type_identity_t<Value>& value) {
    change(rules_.*rule, value);
  }
  bool oneLine() const { return lines_ == ONE_LINE; }
  double lineHeight() const;
  // Returns the height of all lines and the padding if the field is this wide.
  double heightFor(double width) const;
  // Returns the distance from the top of the text area, inside the padding, to the baseline of the first line.
  double baseline() const;

  void setFocus();
  // Moves the focus to the next text field that the user can touch or scroll to; to the previous one if `forward` is
  // false. The first field follows the last one. Returns false if there is no such field.
  static bool moveFocus(Stage& stage, bool forward);
  bool focused() const;
  void selectRange(int anchor, int cursor);
  void selectAll() { selectRange(0, int(text().size())); }

  // Inserts the text as if the user had typed it: at the cursor, in place of the selection.
  void insertText(const QString& text);
  // Acts as if the user had pressed the return key or the backspace key.
  void pressKey(Qt::Key key);
  // If the user is composing letters with an input method, replaces them by its first suggestion. Other events are
  // handled meanwhile, and may remove the field from the stage. Does nothing without autoCorrect.
  void finishComposing();
  // Takes the focus and opens the platform's menu (cut, copy, paste) at this point of the desktop.
  void showMenu(const QPoint& at);

 protected:
  void createChildren() override;
  void measure() override;
  void updateDisplayList(double width, double height) override;
  void paint(QPainter& painter) override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  friend class TextEditor;
  template <class Value>
  void change(Value& field, const Value& value) {
    if (field == value) return;
    field = value;
    changed();
  }
  void changed();
  void typed(TextEntry entry);
  void tidyUp();
  void readEditor();
  QRectF textArea() const;
  void showCursor();
  void onClick(TouchEvent& event);
  void onTouchElsewhere(TouchEvent& event);
  void onFocusIn(EventObject& event);
  void onFocusOut(EventObject& event);

  const Lines lines_;
  TextEntry entry_;
  QString found_;  // the text when the field got the focus
  QString prompt_;
  TextStyle style_;
  QRgb promptColor_ = 0x97928E;
  QMarginsF padding_;
  TextRules rules_;
  TextBlock shown_;      // what the field draws: the text or its password dots; the prompt if the text is empty
  ScrollMotion scroll_;  // for a text of many lines that is higher than the field
  std::unique_ptr<TextEditor> editor_;
  bool cursorMoved_ = false;
};

}  // namespace velmora
