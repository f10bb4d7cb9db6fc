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
// Send it after each change of the text. It is answered at once, without data. The names come later, in the event
// SUGGESTED, which is not sent if they could not be loaded.
inline constexpr ReadRequest<CommunitySearch, Nothing> SUGGEST{"suggest_communities"};
inline constexpr Event<QStringList> SUGGESTED{"communities_suggested"};
}  // namespace PostAreaEvent

// Reads the names that the community picker offers: those of earlier posts, and those that match what is typed.
class PostAreaModel : public AbstractLogicModel {
 public:
  PostAreaModel();

 private:
  CommunityAssociativeManager suggestions_;
};

}  // namespace velmora
