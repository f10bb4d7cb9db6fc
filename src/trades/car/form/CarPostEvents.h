#pragma once

#include "forms/screen/PostEvents.h"
#include "forms/screen/PostRecord.h"

namespace velmora {

// The parameters of a car post that the form knows by their ids.
namespace CarParameter {
enum : int {
  BRAND = 5866,
  SERIES = 5867,
  MODEL = 5868,
  COLOR = 4917,        // any car's
  MODEL_COLOR = 6810,  // one in which the chosen model was built
  FIRST_REGISTRATION = 7603,
  LICENCE_PHOTO = 7064,
};
}

// Which of the templates a form needs.
struct CarTempletQuery {
  int cateID = 0;
  bool isVipNote = false, isUpdate = false;

  bool operator==(const CarTempletQuery&) const = default;
};

// What a new post costs the dealer.
struct CarPostQuota {
  quint32 count = 0;  // posts that are still free
  quint32 cost = 0;   // yuan for each further one
  bool needsConsent = false;
};

// What depends on this choice of a brand, a series or a model?
struct CarCascadeQuery {
  int cityId = 0, parentId = 0;
  QString text;
  QString instanceId = {};  // of a model, whose name other series have too

  bool operator==(const CarCascadeQuery&) const = default;
};

// A post as the site has it, to be edited.
struct StoredCarPost {
  QStringList pictures;  // paths on the picture site
  QString content, title, phone;
  std::optional<int> dispCity;
  QList<std::pair<int, QString>> params;          // the values by their parameters
  QList<UnitParaControlValues> paramsAdditional;  // the chosen ones of lists that the form has not loaded
  QList<UnitParaControlValues> modelColors;

  // The path under which a picture is published.
  static QString inFullSize(QString path) {
    const QString small = "tiny";
    const qsizetype at = path.indexOf(small);
    return at < 0 ? path : path.replace(at, small.size(), "big");
  }
};

struct FinishedCarPost : FinishedForm {
  static constexpr char IS_PAID[] = "shifoufufeifabu";  // a parameter of its values

  // The photo of the licence: a parameter, whose value is known once the site has it.
  std::shared_ptr<PhotoUploads> licence = {};
  QString licenceName = {};
  bool isBiz = false;
  bool isPaid = false;                 // he has agreed to its price
  quint32 freePosts = 0;               // before this one
  std::optional<QString> infoID = {};  // of the post that it changes
  // Into the post as it stands right before: its values, and its photos at the site.
  std::function<void(const StoredCarPost& now, PublishData& values, QStringList& pictures)> layOver = {};

  // Of an edit each version counts.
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
// For the post of this record. It also fails, with the words for it, when he could not pay for the post.
inline constexpr ReadRequest<PublishData, CarPostQuota> LOAD_REFRESH_NUM{"loadRefreshNum", 30'000};
// The same right before he is asked whether to pay.
inline constexpr Request<PublishData, CarPostQuota> GET_PRICE{"get_price_of_car_post", 30'000};
inline constexpr ReadRequest<int, PostContact> GET_VIP_CONTACT{"getVipContact"};   // in this category
inline constexpr ReadRequest<Nothing, bool> GET_USER_IDENTITY{"getUserIdentity"};  // whether he is a merchant
inline constexpr ReadRequest<QString, StoredCarPost> GET_CAR_DATA{"getCarData", 30'000};
// For the list of the series or the models, and for what a model brings along.
inline constexpr Request<CarCascadeQuery, UnitParams> CHE_XI_CLICK{"cheXiClick"};
inline constexpr Request<CarCascadeQuery, UnitParams> CHE_XING_CHANGE{"cheXingChange"};
inline constexpr Change<FinishedCarPost> PUBLISH{PostEvents::PUBLISH_CAR.text, "发布", 30'000};
inline constexpr Change<FinishedCarPost> EDIT{"edit_car_post", "修改", 30'000};
}  // namespace CarPostEvents

}  // namespace velmora
