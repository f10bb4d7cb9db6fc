#pragma once

#include "forms/publication/PublicationTypeData.h"
#include "model/ShareDataVo.h"

namespace velmora {

struct PublishData;

// Opens the form of that list of categories: the house form for POST_TYPE_HOUSE, else that of used cars.
void openPostForm(const QString& listKey, const std::shared_ptr<PublicationTypeData>& category, int cityId, bool isVip,
                  const std::optional<std::shared_ptr<PublishData>>& draft = {});

// What others get of a post that is shared with them.
ShareDataVo recommendationOf(const QString& title, const QString& link, const QString& picture);

}  // namespace velmora
