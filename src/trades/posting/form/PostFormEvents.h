#pragma once

#include "forms/publish/PostPublishManger.h"
#include "forms/screen/PostEvents.h"

namespace velmora {

// The data from which a form is built, and the contact that is filled in when the form opens.
struct PostFormPlan : FormPlan {
  PostContact contact;
};

// The district and the business area of a post. An id of 0 means that there is none.
struct PostArea {
  DispLocal district = {}, zone = {};

  QString text(const QString& between = {}) const { return district.displocal_name + between + zone.displocal_name; }
};

// The community where the merchant is now, and its area if it is known.
struct PostSurroundings {
  QString community;
  std::optional<PostArea> area;
};

// Asks for the district and the business area in which this community lies.
struct CommunityQuery {
  QString name;
  int cityId = 0;

  bool operator==(const CommunityQuery&) const = default;
};

struct FinishedPost : FinishedForm {
  QString version;  // the version of the form's template
  int localityId = 0;
  bool isFromDraftBox = false;
};

// A post that the site has accepted, though it may still be in review.
struct TakenPost {
  PublicationResultData result;
  PublishData values;
  QString picture;  // path of one of the photos, for sharing the post; empty if there are none

  QString words() const { return result.isInReview ? "信息审核中，您可以查看新信息" : "发布成功，快去管理信息吧！"; }
};

namespace PostFormEvent {
inline constexpr ReadRequest<std::shared_ptr<PublicationTypeData>, PostFormPlan> GET_PLAN{"get_post_form", 30'000};
inline constexpr ReadRequest<Nothing, PostContact> GET_CONTACT{"get_post_contact"};
inline constexpr ReadRequest<int, PostSurroundings> GET_SURROUNDINGS{"get_post_surroundings"};  // carries a city's id
inline constexpr ReadRequest<CommunityQuery, PostArea> GET_AREA{"get_community_area"};
inline constexpr Request<QString> REMEMBER_COMMUNITY{"remember_community"};
// Publishes a post, and deletes its draft when the site has accepted it. Exception: a post from the draft box keeps its
// draft if the site reviews it first, since the site may still refuse it.
inline constexpr Change<FinishedPost, TakenPost> PUBLISH{PostEvents::PUBLISH_LISTING.text, "发布", 30'000};
}  // namespace PostFormEvent

}  // namespace velmora
