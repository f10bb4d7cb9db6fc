#pragma once

#include "runtime/NativeWidget.h"
#include "runtime/TextField.h"

namespace velmora {

// The platform's text input over a text field while it is edited: it brings input methods, selection and clipboard.
class TextEditor : public CallbackOwner {
 public:
  static std::unique_ptr<TextEditor> open(TextField& field);
  virtual ~TextEditor() = default;
  // What stands for the characters of a password, in bold: a dot of half a character's width.
  static constexpr char16_t PASSWORD_DOT = u'･';

  virtual TextEntry entry() const = 0;
  virtual void show(const TextEntry& entry) = 0;
  // The same for what was typed otherwise. The platform's own undo ends there, and undo() leads on.
  void correct(const TextEntry& entry);
  // Takes over the field's style and rules.
  virtual void adapt() = 0;
  virtual double scrolled() const { return 0; }
  virtual void scrollTo(double /*position*/) {}
  virtual void showMenu(const QPoint& at) = 0;
  // An input method shows letters that are not yet text.
  bool composing() const { return composing_; }
  // What an input method still holds becomes text.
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
  std::vector<QString> former_;  // the text that it found, and the corrected ones
  QString undone_;               // what stood there before undo() led back
  TextEntry pressed_;            // as it was when the finger came down
  bool composing_ = false;
};

}  // namespace velmora
