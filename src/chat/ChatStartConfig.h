#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The configuration of the chat: the conversation with a customer, the message list, and the chat's other features.
class ChatStartConfig : public Configuration {
 public:
  ChatStartConfig();

 private:
  // Each function is defined in the folder of its feature.
  void declareFriends();
  void declareSystemMessages();
  void declareTeam();
  void declareImageAssistant();
  void declareCards();
  void declareLeads();
};

}  // namespace velmora
