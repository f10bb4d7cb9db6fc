#pragma once

#include "forms/publication/PublicationTypeData.h"
#include "model/ShareDataVo.h"

namespace velmora {

struct PublishData;

// Opens the form for a post in this category: for houses if `listKey` is POST_TYPE_HOUSE, otherwise for used cars.
void openPostForm(const QString& listKey, const std::shared_ptr<PublicationTypeData>& category, int cityId, bool isVip,
                  const std::optional<std::shared_ptr<PublishData>>& draft = {});

// Returns what a shared post looks like to those who get it.
ShareDataVo recommendationOf(const QString& title, const QString& link, const QString& picture);

}  // namespace velmora
