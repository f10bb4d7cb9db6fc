#pragma once

#include "forms/publish/PostPublishManger.h"
#include "forms/screen/PostEvents.h"

namespace velmora {

// What a form is built from, and the contact that it starts with.
struct PostFormPlan : FormPlan {
  PostContact contact;
};

// Where in its city a post lies. An id of 0 is none.
struct PostArea {
  DispLocal district = {}, zone = {};

  QString text(const QString& between = {}) const { return district.displocal_name + between + zone.displocal_name; }
};

// Where the merchant is.
struct PostSurroundings {
  QString community;
  std::optional<PostArea> area;
};

// In which area does this community lie? Where the site does not say, the former one stays.
struct CommunityQuery {
  QString name;
  int cityId = 0;
  PostArea former;
};

// A form's values as they are to be published.
struct FinishedPost {
  PublishData values;
  QString version;  // of the template
  int localityId = 0;
  QStringList pictures;  // paths on the picture site
};

namespace PostFormEvent {
inline constexpr ReadRequest<std::shared_ptr<PublicationTypeData>, PostFormPlan> GET_PLAN{"get_post_form",
                                                                                          FormPlan::DEADLINE_MS};
inline constexpr ReadRequest<Nothing, PostContact> GET_CONTACT{"get_post_contact"};
inline constexpr ReadRequest<int, PostSurroundings> GET_SURROUNDINGS{"get_post_surroundings", 60'000};  // in this city
inline constexpr ReadRequest<CommunityQuery, PostArea> GET_AREA{"get_community_area", 30'000};
inline constexpr Request<QString> REMEMBER_COMMUNITY{"remember_community"};
// No request, for its answer must also reach a form that is covered meanwhile. A post that is refused fails.
inline constexpr Event<FinishedPost, Reply<PublicationResult>> PUBLISH_POST{"publish_house_post"};
}  // namespace PostFormEvent

}  // namespace velmora
