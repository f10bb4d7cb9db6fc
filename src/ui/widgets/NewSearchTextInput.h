#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/TextInput.h"
#include "ui/widgets/SearchInputEvent.h"

namespace velmora {

// The search field: a white box with a magnifier and a text input. Each edit by the user sends a
// SearchInputEvent::CHANGE that bubbles. It needs a size.
class NewSearchTextInput : public Component {
 public:
  // What the input shows now; setText() replaces it in the next commit pass.
  QString text() const { return textInput ? textInput->text() : QString(""); }
  void setText(const QString& text);
  const QString& prompt() const { return prompt_; }
  void setPrompt(const QString& prompt);
  void setBorderColor(QRgb color);
  // Has no effect on iOS.
  bool isShowClearButton() const { return isShowClearButton_; }
  void setIsShowClearButton(bool show) { isShowClearButton_ = show && !isIOS; }

  int maxChars = 100;  // set it before the field is added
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
