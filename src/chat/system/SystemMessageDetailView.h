#pragma once

#include "chat/system/SystemMessageText.h"
#include "screens/Screen.h"

namespace velmora {

// One system message in full, with the answers that it allows. The screen closes when its message is deleted.
class SystemMessageDetailView : public Screen {
 public:
  explicit SystemMessageDetailView(const std::shared_ptr<SystemMessage>& message);

 private:
  void fill();
  void show(const SystemMessageText& text);
  std::shared_ptr<Label> addText(const Style& style, const QString& text = {});
  void addPicture();
  void answer(int ackVal);
  void askForReason();
  void askToDelete();

  const std::shared_ptr<SystemMessage> message_;
  const std::shared_ptr<VGroup> column_;
  std::shared_ptr<Label> msgContentTxt_;
  QString reason_;  // the merchant's reason for the last refusal, shown again if they retry
};

}  // namespace velmora
