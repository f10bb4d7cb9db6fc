#pragma once

#include "ui/component/Component.h"
#include "ui/component/IMScrollableStageText.h"

namespace velmora {

// A text field with one line. It sends EventObject::CHANGE after each edit by the user, and also TextField::ENTER,
// Stage::FOCUS_IN and Stage::FOCUS_OUT.
class TextInput : public Component {
 public:
  // The kinds of text fields. Each draws its text itself. Only while the user types, the platform's own input field
  // lies over it.
  enum Skin {
    IMScrollingStageTextInputSkin,  // gives up the focus when the soft keyboard is closed
    TextInputSkin,                  // for forms: keeps the focus when the soft keyboard is closed
  };

  TextInput();
  explicit TextInput(const Style& style, const QString& prompt = {}) : TextInput() {
    setStyle(style);
    setPrompt(prompt);
  }

  const QString& text() const { return textField->text(); }
  void setText(const QString& text) { textField->setText(text); }
  // Shown while the field is empty.
  const QString& prompt() const { return textField->prompt(); }
  void setPrompt(const QString& prompt) { textField->setPrompt(prompt); }
  bool editable() const { return rules().editable; }
  void setEditable(bool editable) { textField->setRule(&TextRules::editable, editable); }
  const QString& autoCapitalize() const { return rules().autoCapitalize; }
  void setAutoCapitalize(const QString& kind) { textField->setRule(&TextRules::autoCapitalize, kind); }
  bool autoCorrect() const { return rules().autoCorrect; }
  void setAutoCorrect(bool correct) { textField->setRule(&TextRules::autoCorrect, correct); }
  const QString& softKeyboardType() const { return rules().softKeyboardType; }
  void setSoftKeyboardType(const QString& type) { textField->setRule(&TextRules::softKeyboardType, type); }
  const QString& restrict() const { return rules().restrict; }
  void setRestrict(const QString& characters) { textField->setRule(&TextRules::restrict, characters); }
  int maxChars() const { return rules().maxChars; }
  void setMaxChars(int count) { textField->setRule(&TextRules::maxChars, count); }
  bool displayPassword() const { return rules().displayPassword; }
  void setDisplayPassword(bool password) { textField->setRule(&TextRules::displayPassword, password); }
  double paddingLeft() const { return textField->padding().left(); }
  void setPaddingLeft(double padding);
  // A new label takes effect in the next commit pass.
  const QString& returnKeyLabel() const { return rules().returnKeyLabel; }
  void setReturnKeyLabel(const QString& label);

  Skin editSkin() const { return textField->leavesWithKeyboard ? IMScrollingStageTextInputSkin : TextInputSkin; }
  void setEditSkin(Skin skin) { textField->leavesWithKeyboard = skin == IMScrollingStageTextInputSkin; }

  // Puts the cursor into the field, which opens the soft keyboard. Does nothing if the field is not on the stage, or
  // not editable.
  void setFocus() { textField->setFocus(); }
  void selectRange(int anchor, int active) { textField->selectRange(anchor, active); }

  const std::shared_ptr<IMScrollableStageText> textField;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const TextRules& rules() const { return textField->rules(); }
  void passOn(EventObject& event);

  QString returnKeyLabel_ = "default";
};

}  // namespace velmora
