#pragma once

#include "runtime/NativeWidget.h"
#include "runtime/TextField.h"

namespace velmora {

// The platform's own text input, which lies over a TextField while the user types. It supports input methods, selection
// and the clipboard.
class TextEditor : public CallbackOwner {
 public:
  static std::unique_ptr<TextEditor> open(TextField& field);
  // Drops the callbacks first: an input method may send its last letters while the widget loses the focus.
  virtual ~TextEditor() { dropCallbacks(); }
  // Shown in bold for each character of a password. It is a dot of half a character's width.
  static constexpr char16_t PASSWORD_DOT = u'･';

  virtual TextEntry entry() const = 0;
  virtual void show(const TextEntry& entry) = 0;
  // Shows a text that differs from what was typed into the widget: the field's rules have changed it, or the app has
  // inserted something. Also adds the text to `former_` for undo(), since the widget forgets its own undo history each
  // time.
  void correct(const TextEntry& entry);
  // Applies the field's style and rules to the widget.
  virtual void adapt() = 0;
  virtual double scrolled() const { return 0; }
  virtual void scrollTo(double /*position*/) {}
  virtual void showMenu(const QPoint& at) = 0;
  // Whether an input method shows letters that are not part of the text yet.
  bool composing() const { return composing_; }
  // Adds the letters that an input method is composing to the text.
  void commit();
  virtual void place(const QRectF& area) { native_->setArea(area); }
  bool seen() const { return native_->seen(); }

 protected:
  explicit TextEditor(TextField& field) : field_(field), former_{field.text()} {}
  template <class Widget>
  Widget* lay(std::unique_ptr<Widget> widget);
  template <class Widget>
  void adaptWidget(Widget& widget) const;
  void onTyped();
  void undo();
  void redo();
  void onLeft();
  void onStroke(void (Stage::*touch)(const QPointF&), const QPointF& onDesktop);

  TextField& field_;

 private:
  void tell();

  std::unique_ptr<NativeWidget> native_;
  std::vector<QString> former_;  // for undo(): the text when the editing began, and each text that correct() has shown
  QString undone_;               // the text before the first undo(), for redo()
  TextEntry pressed_;            // text and selection when the finger was put down
  bool composing_ = false;
};

}  // namespace velmora
