#pragma once

#include "runtime/Element.h"
#include "runtime/ScrollMotion.h"
#include "text/TextBlock.h"

namespace velmora {

class TextEditor;

// A text with its selection; the cursor is the end that moves.
struct TextEntry {
  QString text;
  int anchor = 0, cursor = 0;
  bool isCut = false;  // there was no room for all that was typed
};

// What may be typed into a text field, and what the device's keyboard should offer for it.
struct TextRules {
  bool editable = true;
  bool returnEnters = false;     // the return key sends ENTER on many lines too; with Shift it begins a new one
  bool displayPassword = false;  // dots instead of the characters
  int maxChars = 0;              // 0: no limit
  // The characters that may be typed, as in "0-9a-z." or "^ " (all but these); empty: all. Another one stays where it
  // makes two numbers of one, so that whoever reads the field judges what was meant.
  QString restrict;
  QString softKeyboardType = "default";  // or "number", "punctuation"
  QString returnKeyLabel = "default";    // or "done", "go", "next", "search", "send"
  QString autoCapitalize = "none";
  bool autoCorrect = true;

  // The entry as the rules let it stand after something was typed into the former text.
  TextEntry permitted(const QString& former, TextEntry entry, bool oneLine) const;
};

// A text that people write, on one line or on many. It draws itself; while it has the stage's focus in a window, the
// platform's own text input lies over it. The rules hold for what is typed, not for setText().
//
// What it holds is seen: marks that nobody sees do not get into one line, a mobile stands there as it is dialled, and
// when the focus or the return key leaves it, the blanks around one line are gone, and blanks alone are nothing.
//
// A tap gives it the focus, a touch elsewhere takes the focus away.
class TextField : public Element {
 public:
  enum Lines { ONE_LINE, MANY_LINES };
  // The return key of a field of one line. Each edit by the user sends CHANGE; setText() sends nothing.
  static constexpr char ENTER[] = "enter";
  // What was typed is longer than maxChars, and its end is missing. It bubbles.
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
  // The room around the text, in pixels.
  const QMarginsF& padding() const { return padding_; }
  void setPadding(const QMarginsF& padding) { change(padding_, padding); }
  const TextRules& rules() const { return rules_; }
  template <class Value>
  void setRule(Value TextRules::*rule, const std::type_identity_t<Value>& value) {
    change(rules_.*rule, value);
  }
  bool oneLine() const { return lines_ == ONE_LINE; }
  double lineHeight() const;
  // Of all its lines and the padding, when it is this wide.
  double heightFor(double width) const;
  // Of the first line, below the top of the padding's inside.
  double baseline() const;

  void setFocus();
  // The Tab key: the next field that can be touched, or scrolled to, takes the focus; the first one after the last.
  // False without any.
  static bool moveFocus(Stage& stage, bool forward);
  bool focused() const;
  void selectRange(int anchor, int cursor);
  void selectAll() { selectRange(0, int(text().size())); }

  // As if the user typed it: at the cursor, in place of what is selected.
  void insertText(const QString& text);
  // The return key or the backspace key.
  void pressKey(Qt::Key key);
  // What an input method is composing in it becomes the text that it offers first.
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
  QString found_;  // the text when it took the focus
  QString prompt_;
  TextStyle style_;
  QRgb promptColor_ = 0x97928E;
  QMarginsF padding_;
  TextRules rules_;
  TextBlock shown_;      // the text, or the prompt
  ScrollMotion scroll_;  // for what many lines have below their area
  std::unique_ptr<TextEditor> editor_;
  bool cursorMoved_ = false;
};

}  // namespace velmora
