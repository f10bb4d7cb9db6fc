// Saves pictures of a broker's messages and chat, and of the desk for other trades.
#include "Gallery.h"
#include "localserver/chat/ChatServer.h"

namespace velmora {
namespace {

const GalleryTour firstDay("broker", [](Tour& app) {
  app.server.get<localserver::ChatServer>().customers.pace = localserver::Pace::instant();
  app.logIn(demo::BROKER);
  app.tap("消息");
  app.keep("messages");
  app.tap("王先生");
  app.tap(icon("quickAnswer.png"));
  app.keep("chat");
});

const GalleryTour otherTrades("other", [](Tour& app) {
  app.logIn(demo::OTHER);
  app.keep("desk");
});

}  // namespace
}  // namespace velmora
