#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the chat: the conversation with a customer, and the message list.
class ChatStartConfig : public Configuration {
 public:
  ChatStartConfig();

 private:
  // Each stands in the folder of its feature.
  void declareFriends();
  void declareSystemMessages();
  void declareTeam();
  void declareImageAssistant();
  void declareCards();
  void declareLeads();
};

}  // namespace velmora
