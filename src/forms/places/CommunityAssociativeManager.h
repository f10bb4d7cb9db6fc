#pragma once

#include "services/calls/PlainCalls.h"

namespace velmora {

// A residential community whose name matches the typed text. An id is nullopt if it is unknown, and 0 or less if the
// community has no district or no business area.
struct CommunitySuggestion {
  QString name;
  std::optional<int> districtId, businessAreaId;
};

// Asks the site for the communities that match a text. Each caller has its own instance, which answers only the latest
// request.
class CommunityAssociativeManager {
 public:
  // Requests up to `count` communities that match `text`. Does nothing for an empty text: `reply` is not called.
  void getCommunity(const QString& text, int cityId, int count, const Reply<QList<CommunitySuggestion>>& reply);

 private:
  PlainCalls web_;
};

}  // namespace velmora
