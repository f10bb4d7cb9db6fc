#pragma once

#include "forms/builder/FormTemplate.h"
#include "forms/dictionary/DictionaryFormats.h"
#include "forms/screen/PostRecord.h"
#include "mvc/Request.h"

namespace velmora {

class PhotoUploads;

// What a form is built from.
struct FormPlan {
  FormTemplate templet;
  UnitParams descriptions;
};

// Whom customers call.
struct PostContact {
  QString name, phone;
  bool isMembers = false;  // the phone is that of his membership
};

// The form that a post was written in, as long as that is open.
struct PostOrigin {
  std::function<bool()> isChanged = [] { return false; };  // he has written something else since
  std::function<void()> sent = [] {};                      // the post has gone out
  std::function<void()> taken = [] {};                     // the site has it, so that it need not be saved

  // What he has corrected before it was sent does not go out.
  Reply<Nothing> unlessChanged(const Reply<Nothing>& ready) const {
    return [ready, isChanged = isChanged](const Outcome<Nothing>& sent) {
      ready(isChanged() ? Failure{ResultCode::FAIL_CLIENT, "内容已更改，没有发出，请重新提交"} : sent);
    };
  }
};

// A form's values as they stood when he tapped the button, and the draft that they would make. Forms add what the site
// wants besides.
struct FinishedForm {
  PublishData values;
  std::shared_ptr<PhotoUploads> photos = {};
  PublishData draft = {};
  PostOrigin origin = {};

  // Two posts that differ in anything that he has entered are two; the same typed anew is one.
  bool operator==(const FinishedForm& other) const { return contentOf(values) == contentOf(other.values); }
};

namespace PostEvents {
// It takes the place of the draft with the same msgId, and needs no line.
inline constexpr Request<PublishData> SAVE_TO_DRAFT{"saveToDraft"};
inline constexpr ReadRequest<int, QString> GET_CITY_NAME{"getCityName"};
// The site has this version of a draft, and another one is stored by now.
inline constexpr Event<PublishData> FORMER_VERSION_TAKEN{"former_version_taken"};
// The changes that publish a draft, each with a type of its own.
inline constexpr EventName PUBLISH_LISTING{"publish_house_post"}, PUBLISH_CAR{"publish_car_post"};
}  // namespace PostEvents

}  // namespace velmora
