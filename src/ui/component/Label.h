#pragma once

#include "runtime/TextLabel.h"
#include "ui/component/Component.h"

namespace velmora {

// A line or block of text that takes its look from a style.
class Label : public Component {
 public:
  static constexpr double INSET = 2;  // of the text from the label's top

  Label() { mouseChildren = false; }
  explicit Label(const Style& style, const QString& text = {}) : Label() {
    setStyle(style);
    setText(text);
  }

  const QString& text() const { return text_; }
  void setText(const QString& text) { set(text_, text); }
  // The safe subset of markup: line breaks, bold, font colour and size, links. It shows when hasHtmlText is set.
  const QString& htmlText() const { return htmlText_; }
  void setHtmlText(const QString& html) { set(htmlText_, html); }

  bool hasHtmlText = false;
  bool _fixLength = false;  // one line, unless the style limits the lines otherwise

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
