/*
 * Builds the chat services in dependency order, because later ones hold references to earlier
 * ones, and then sets how the customers behave.
 */
#include "localserver/chat/ChatServer.h"

namespace localserver {

ChatServer::ChatServer(World& world)
    : mailbox(world.get<IMServer>()),
      friends(world.get<IMServer>(), world.get<UserService>(), mailbox),
      messages(world.get<IMServer>(), world.get<UserService>(), friends, mailbox),
      peers(world.get<IMServer>(), world.get<UserService>(), mailbox),
      voices(world.get<HttpServer>()),
      customers(world.get<UserService>(), friends, messages, peers, world.get<WebServices>(), voices, mailbox) {
  // Without this option customers only receive. With it they answer, so they must be shown online.
  if (!world.options.lively)
    customers.pace = Pace::silent();
  else
    customers.beThere();
}

const World::Member<ChatServer> chatServer;

}  // namespace localserver
