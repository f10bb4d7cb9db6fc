#pragma once

#include "forms/places/CommunityAssociativeManager.h"
#include "mvc/BeanBase.h"

namespace velmora {

struct CommunitySearch {
  QString text;
  int cityId = 0;

  bool operator==(const CommunitySearch&) const = default;
};

namespace PostAreaEvent {
inline constexpr ReadRequest<Nothing, QStringList> GET_RECENT{"get_recent_communities"};
// One for each change of the text. The answer is SUGGESTED, so that none has to wait for the one before it.
inline constexpr ReadRequest<CommunitySearch, Nothing> SUGGEST{"suggest_communities"};
inline constexpr Event<QStringList> SUGGESTED{"communities_suggested"};
}  // namespace PostAreaEvent

// The names that the community picker offers: those of earlier posts, and those that fit a text.
class PostAreaModel : public AbstractLogicModel {
 public:
  PostAreaModel();

 private:
  CommunityAssociativeManager suggestions_;
};

}  // namespace velmora
