#pragma once

#include "chat/view/box/MessageBoxBase.h"
#include "ui/component/Button.h"

namespace velmora {

// A note that looks like a message from the partner, but was added by the app: lines of text, one under the other.
class MessageBoxNote : public MessageBoxBase {
 protected:
  std::shared_ptr<TextLabel> addLine(double size, int mostLines, QRgb color = 0xFFFFFF);
  template <class Card>
  const Card& card() const {
    return static_cast<const Card&>(*data()->msgBellData);
  }
  virtual void fill() = 0;

  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

  double room() const { return ownerW - 3 * padding; }
  double side() const { return (ownerW - room()) / 2; }
  QSizeF linesSize() const;

 private:
  std::vector<std::shared_ptr<TextLabel>> lines_;
};

// Shows that the partner has viewed a post, and a button to answer the visit. A tap on the button sends a
// MsgLinkClickEvent; once the visit is answered, it does nothing.
class MessageBoxFKZJ : public MessageBoxNote {
 public:
  MessageBoxFKZJ();

 private:
  void fill() override;
  void measure() override;
  void layoutContents(double width, double height) override;

  const std::shared_ptr<TextLabel> head_, title_;
  const std::shared_ptr<Button> button_;
};

// Shows the message of a customer whom the site has selected for the merchant. The box is no wider than the text.
class MessageBoxYHTJ : public MessageBoxNote {
 public:
  MessageBoxYHTJ();

 private:
  void fill() override;
  void measure() override;

  const std::shared_ptr<TextLabel> text_;
};

// Shows what a recommended customer looks for.
class MessageBoxZNTJ : public MessageBoxNote {
 public:
  MessageBoxZNTJ();

 private:
  void fill() override;

  const std::shared_ptr<TextLabel> head_, title_;
};

}  // namespace velmora
