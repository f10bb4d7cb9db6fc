#pragma once

#include "forms/screen/PostEvents.h"
#include "forms/screen/PostRecord.h"

namespace velmora {

// Ids of parameters of a car post. CarForm.cpp has further ones in CAR_ATTRIBUTES.
namespace CarParameter {
enum : int {
  BRAND = 5866,
  SERIES = 5867,
  MODEL = 5868,
  COLOR = 4917,        // a colour that any car can have
  MODEL_COLOR = 6810,  // a colour in which the chosen model was built
  FIRST_REGISTRATION = 7603,
  LICENCE_PHOTO = 7064,
};
}

// Selects the template of a form.
struct CarTempletQuery {
  int cateID = 0;
  bool isVipNote = false, isUpdate = false;

  bool operator==(const CarTempletQuery&) const = default;
};

// The price of a new post.
struct CarPostQuota {
  quint32 count = 0;  // how many free posts are left; not read, and always 0, for version 1.0 of the membership
  quint32 cost = 0;   // the price of each further post, in yuan
  bool needsConsent = false;
};

// The brand, series or model whose dependent parameters are read from the server.
struct CarCascadeQuery {
  int cityId = 0, parentId = 0;
  QString text;
  QString instanceId = {};  // tells apart models of the same name in several series; empty for a brand or a series

  bool operator==(const CarCascadeQuery&) const = default;
};

// A post as the site has it, to be edited.
struct StoredCarPost {
  QStringList pictures;  // paths on the picture site
  QString content, title, phone;
  std::optional<int> dispCity;
  QList<std::pair<int, QString>> params;  // parameter ids and their values
  // The texts of some values in `params`, for example that of the series. With such a text, the form can show the value
  // before the field's own choices are loaded.
  QList<UnitParaControlValues> paramsAdditional;
  QList<UnitParaControlValues> modelColors;

  // Returns the path of the full-size picture for the path of a small one. Posts are published with the full-size
  // paths.
  static QString inFullSize(QString path) {
    const QString small = "tiny";
    const qsizetype at = path.indexOf(small);
    return at < 0 ? path : path.replace(at, small.size(), "big");
  }
};

struct FinishedCarPost : FinishedForm {
  static constexpr char IS_PAID[] = "shifoufufeifabu";  // a parameter in values.data: the dealer agrees to pay

  // The photo of the vehicle licence; null if the form has no field for it. When the photo is uploaded, its address is
  // sent in the post's parameter with the name `licenceName`.
  std::shared_ptr<PhotoUploads> licence = {};
  QString licenceName = {};
  bool isBiz = false;
  bool isPaid = false;                 // the dealer has agreed to the price
  quint32 freePosts = 0;               // how many free posts were left before this one
  std::optional<QString> infoID = {};  // id of the post that is edited; nullopt for a new post
  // Called right before an edited post is saved. Applies the dealer's edits to `now`, the post as the site has it then,
  // and writes the result to `values`. If the dealer has not changed the photos, sets `pictures` to those of `now`.
  // Not called if the site's version could not be read. ChangeDefinition::over() says what is saved then.
  std::function<void(const StoredCarPost& now, PublishData& values, QStringList& pictures)> layOver = {};

  // While a form is being sent, an equal one is ignored. So two edits of the same post are equal only if their texts
  // and photos are: otherwise the dealer's second edit would be lost.
  bool operator==(const FinishedCarPost& other) const {
    if (isBiz != other.isBiz) return false;
    return infoID ? infoID == other.infoID && isSamePost(values, other.values) : FinishedForm::operator==(other);
  }
  QString wordsForTaken() const {
    if (infoID) return "修改信息成功";
    return freePosts > 1 ? QString("信息已发布成功，您还可免费发布%1条信息。").arg(freePosts - 1) : "信息已发布成功。";
  }
};

namespace CarPostEvents {
inline constexpr ReadRequest<CarTempletQuery, FormPlan> GET_POST_TEMPLET{"getPostTemplet", 30'000};
// Returns how many posts the dealer can still publish free of charge, and the price after that. If the dealer has to
// agree to the price (needsConsent) but cannot pay it, fails with a text for the dealer.
inline constexpr ReadRequest<PublishData, CarPostQuota> LOAD_REFRESH_NUM{"loadRefreshNum", 30'000};
// Reads the price again, right before the dealer has to agree to it.
inline constexpr Request<PublishData, CarPostQuota> GET_PRICE{"get_price_of_car_post", 30'000};
inline constexpr ReadRequest<int, PostContact> GET_VIP_CONTACT{"getVipContact"};  // carries the post's category id
// Returns whether the user is a merchant in the car trade. The answer is also false if the site does not know.
inline constexpr ReadRequest<Nothing, bool> GET_USER_IDENTITY{"getUserIdentity"};
inline constexpr ReadRequest<QString, StoredCarPost> GET_CAR_DATA{"getCarData", 30'000};
// CHE_XI_CLICK asks for the list of series or models, CHE_XING_CHANGE for the properties and colours of a model.
inline constexpr Request<CarCascadeQuery, UnitParams> CHE_XI_CLICK{"cheXiClick"};
inline constexpr Request<CarCascadeQuery, UnitParams> CHE_XING_CHANGE{"cheXingChange"};
inline constexpr Change<FinishedCarPost> PUBLISH{PostEvents::PUBLISH_CAR.text, "发布", 30'000};
inline constexpr Change<FinishedCarPost> EDIT{"edit_car_post", "修改", 30'000};
}  // namespace CarPostEvents

}  // namespace velmora
