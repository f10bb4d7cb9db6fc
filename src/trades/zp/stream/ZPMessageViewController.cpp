/*
 * Sorts requests by event type between two models: the listed ones go straight to
 * recentMessageListModel, the others to model.
 */
#include "zp/stream/ZPMessageViewController.h"

#include "events/ChatListEvent.h"
#include "model/MessageFeed.h"

namespace velmora {

void ZPMessageViewController::req(const HandleTokenPtr& token) {
  using namespace ChatListEvent;
  // Built once, on the first call. A type that is not listed here goes to model, as GET_NEWS_DATA
  // does.
  static const QStringList OF_THE_HUB{INIT_ZHAOPIN_LIST_DATA,
                                      TO_VELMORATUANDUI,
                                      TO_SYSTEM_MESSAGE,
                                      TO_FANGKEZUJI,
                                      TO_ZHINENGTUIJIAN,
                                      TO_YONGHUTUIJIAN,
                                      TO_CHAT_VIEW_FROM_RECENT_MESSAGE,
                                      DELETE_MODEL};
  token->req(OF_THE_HUB.contains(token->eventType) ? recentMessageListModel : model);
}

}  // namespace velmora
