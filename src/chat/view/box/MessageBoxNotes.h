#pragma once

#include "chat/view/box/MessageBoxBase.h"
#include "ui/component/Button.h"

namespace velmora {

// A note that the app has put into the conversation in the partner's name: lines of text, one under the other.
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

// The partner has looked at a post. Its button tells a MsgLinkClickEvent until the visit is answered.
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

// What a selected customer wrote. It is no wider than that.
class MessageBoxYHTJ : public MessageBoxNote {
 public:
  MessageBoxYHTJ();

 private:
  void fill() override;
  void measure() override;

  const std::shared_ptr<TextLabel> text_;
};

// What a recommended customer looks for.
class MessageBoxZNTJ : public MessageBoxNote {
 public:
  MessageBoxZNTJ();

 private:
  void fill() override;

  const std::shared_ptr<TextLabel> head_, title_;
};

}  // namespace velmora
