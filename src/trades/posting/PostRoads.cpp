/*
 * Sends a new post or a draft to the form that suits its category, and fills in the data of a
 * shared post.
 */
#include "posting/PostRoads.h"

#include "events/PostingEvents.h"
#include "model/DictionaryKey.h"
#include "model/PublishData.h"
#include "mvc/Framework.h"
#include "posting/PostingPages.h"

namespace velmora {

void openPostForm(const QString& listKey, const std::shared_ptr<PublicationTypeData>& category, int cityId, bool isVip,
                  const std::optional<std::shared_ptr<PublishData>>& draft) {
  // A draft brings its own category name. If `draft` has a value, its pointer must not be null.
  const QString name = draft ? (*draft)->cateName : category->type;
  Framework& bus = Framework::getInstance();
  if (listKey == DictionaryKey::POST_TYPE_HOUSE)
    bus.broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATION_VIEW, category, name, cityId, isVip, draft);
  else
    bus.broadcast(IMEvent::SHOW_CAR_POST_VIEW, category->cateID, name, cityId, isVip, draft);
}

// The post's title goes into `dis`, below the fixed phrase, and both texts get the same link.
ShareDataVo recommendationOf(const QString& title, const QString& link, const QString& picture) {
  return {.title = "我为大家推荐", .titleLink = link, .imageSource = picture, .dis = title, .disLink = link};
}

}  // namespace velmora
