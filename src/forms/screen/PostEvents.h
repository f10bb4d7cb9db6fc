#pragma once

#include "forms/builder/FormTemplate.h"
#include "forms/dictionary/DictionaryFormats.h"
#include "forms/screen/PostRecord.h"
#include "mvc/Request.h"

namespace velmora {

class PhotoUploads;

// The template and the field descriptions from which a form is built.
struct FormPlan {
  FormTemplate templet;
  UnitParams descriptions;
};

// The contact whom customers call about a post.
struct PostContact {
  QString name, phone;
  bool isMembers = false;  // for house posts: whether `phone` is the number registered with the merchant's membership
};

// Tells the form in which a post was written how the sending goes on, and tells the sender whether the form was edited.
// Has no effect once that form is closed.
struct PostOrigin {
  std::function<bool()> isChanged = [] { return false; };  // whether the form was edited after it was submitted
  std::function<void()> sent = [] {};                      // call it right before the post is sent
  std::function<void()> taken = [] {};                     // call it when the site has the post; may close the form

  // Returns a callback for the end of the photo upload, which calls `ready`. If the merchant has edited the post during
  // the upload, `ready` gets a failure, and the post is not sent.
  Reply<Nothing> unlessChanged(const Reply<Nothing>& ready) const {
    return [ready, isChanged = isChanged](const Outcome<Nothing>& sent) {
      ready(isChanged() ? Failure{ResultCode::FAIL_CLIENT, "内容已更改，没有发出，请重新提交"} : sent);
    };
  }
};

// A post as it was when the merchant tapped the publish button: `values` for the site, `draft` for the draft box.
struct FinishedForm {
  PublishData values;
  std::shared_ptr<PhotoUploads> photos = {};
  PublishData draft = {};
  PostOrigin origin = {};

  // Whether the merchant has entered the same content. While a post is being sent, an equal one is ignored: it comes
  // from a second tap on the publish button.
  bool operator==(const FinishedForm& other) const { return contentOf(values) == contentOf(other.values); }
};

namespace PostEvents {
// Stores a draft, in place of the stored one with the same msgId. It needs no connection.
inline constexpr Request<PublishData> SAVE_TO_DRAFT{"saveToDraft"};
inline constexpr ReadRequest<int, QString> GET_CITY_NAME{"getCityName"};
// Sent when the site has accepted a post, but the draft stored on the device is another version by now. Carries the
// accepted version.
inline constexpr Event<PublishData> FORMER_VERSION_TAKEN{"former_version_taken"};
// The names of the changes that publish a post about a house or a car. The changes themselves are declared beside their
// forms, for example in PostFormEvents.h.
inline constexpr EventName PUBLISH_LISTING{"publish_house_post"}, PUBLISH_CAR{"publish_car_post"};
}  // namespace PostEvents

}  // namespace velmora
