#pragma once

#include "services/calls/PlainCalls.h"

namespace velmora {

// A residential community whose name fits what was typed. An id of 0 or less says that it lies in none; a missing one
// says nothing.
struct CommunitySuggestion {
  QString name;
  std::optional<int> districtId, businessAreaId;
};

// Asks the site for the communities that a text may mean. Whoever asks holds one; only his newest question is answered.
class CommunityAssociativeManager {
 public:
  // An empty text asks nothing.
  void getCommunity(const QString& text, int cityId, int count, const Reply<QList<CommunitySuggestion>>& reply);

 private:
  PlainCalls web_;
};

}  // namespace velmora
