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

// In which area does this community lie?
struct CommunityQuery {
  QString name;
  int cityId = 0;

  bool operator==(const CommunityQuery&) const = default;
};

struct FinishedPost : FinishedForm {
  QString version;  // of the template
  int localityId = 0;
  bool isFromDraftBox = false;
};

// A post that the site has taken.
struct TakenPost {
  PublicationResultData result;
  PublishData values;
  QString picture;  // the path of the photo that came last

  QString words() const { return result.isInReview ? "信息审核中，您可以查看新信息" : "发布成功，快去管理信息吧！"; }
};

namespace PostFormEvent {
inline constexpr ReadRequest<std::shared_ptr<PublicationTypeData>, PostFormPlan> GET_PLAN{"get_post_form", 30'000};
inline constexpr ReadRequest<Nothing, PostContact> GET_CONTACT{"get_post_contact"};
inline constexpr ReadRequest<int, PostSurroundings> GET_SURROUNDINGS{"get_post_surroundings"};  // in this city
inline constexpr ReadRequest<CommunityQuery, PostArea> GET_AREA{"get_community_area"};
inline constexpr Request<QString> REMEMBER_COMMUNITY{"remember_community"};
// A draft goes once the site has its post.
inline constexpr Change<FinishedPost, TakenPost> PUBLISH{PostEvents::PUBLISH_LISTING.text, "发布", 30'000};
}  // namespace PostFormEvent

}  // namespace velmora
