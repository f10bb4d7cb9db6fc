#pragma once

#include "runtime/TextLabel.h"
#include "ui/component/Component.h"

namespace velmora {

// A line or block of text that takes its look from a style.
class Label : public Component {
 public:
  static constexpr double INSET = 2;  // from the label's top to the text

  Label() { mouseChildren = false; }
  explicit Label(const Style& style, const QString& text = {}) : Label() {
    setStyle(style);
    setText(text);
  }

  const QString& text() const { return text_; }
  void setText(const QString& text) { set(text_, text); }
  // A text with tags for line breaks, bold, font colour and size, and links. The label shows it in place of text() if
  // hasHtmlText is set and this text is not empty. Set hasHtmlText before the label is added to a parent: otherwise,
  // the user cannot tap links.
  const QString& htmlText() const { return htmlText_; }
  void setHtmlText(const QString& html) { set(htmlText_, html); }

  bool hasHtmlText = false;
  // Keeps the text on one line, even if the style has word wrap. Has no effect if the style sets maxLines.
  bool _fixLength = false;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

  std::shared_ptr<TextLabel> _textField;

 private:
  void set(QString& field, const QString& value);
  TextStyle textStyle() const;

  QString text_, htmlText_;
  double limit_ = TextBlock::UNBOUNDED;
};

}  // namespace velmora
