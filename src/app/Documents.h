#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The documents of the modules: each names its beans, their collaborators and what they listen to. The entry point
// makes them all; an event that no document takes is not delivered.

// Application shell, settings, contacts, posting, customer book, invitations, recommendations, side menu.
class VelmoraBaseConfig : public Configuration {
 public:
  VelmoraBaseConfig();
};

// The conversation with a customer, and the message list.
class ChatStartConfig : public Configuration {
 public:
  ChatStartConfig();
};

}  // namespace velmora
