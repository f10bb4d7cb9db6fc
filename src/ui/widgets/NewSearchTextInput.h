#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/TextInput.h"
#include "ui/widgets/SearchInputEvent.h"

namespace velmora {

// A search field with a magnifier. After each edit by the user, it sends SearchInputEvent::CHANGE, which bubbles. Give
// the field a size, as it has none of its own.
class NewSearchTextInput : public Component {
 public:
  // Returns the text that is shown now. setText() replaces it in the next commit pass.
  QString text() const { return textInput ? textInput->text() : QString(""); }
  void setText(const QString& text);
  const QString& prompt() const { return prompt_; }
  void setPrompt(const QString& prompt);
  void setBorderColor(QRgb color);
  // Has no effect: the field draws no clear button.
  bool isShowClearButton() const { return isShowClearButton_; }
  void setIsShowClearButton(bool show) { isShowClearButton_ = show && !isIOS; }

  int maxChars = 100;  // greatest length of the text; set it before this widget is added to a parent
  std::shared_ptr<TextInput> textInput;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  void onChange(EventObject&);

  std::shared_ptr<Group> icon_;
  QString prompt_ = "搜索";
  std::optional<QString> newText_;
  std::optional<QRgb> borderColor_;
  bool isShowClearButton_ = false;
};

}  // namespace velmora
