#pragma once

#include "mvc/Event.h"
#include "utils/Json.h"

namespace velmora {

struct CarAndSeller {
  QString infoId, uid;
};

// What has happened to a post, newest first; the last entry is its publication.
struct CarHistory {
  struct Entry {
    QString state;  // "发布", "改价" or "刷新"
    QString time;   // the day; empty where the server's cannot be read
    QString price;  // that held from then on
    QString from = {};
  };

  QString carInfo;
  QList<Entry> entries;
};

// All that a seller has said of his car, in the words of the screen.
struct OfferedCar {
  QStringList photoUrls;
  QString brand, series, carInfo;
  QString price, guidePrice;
  QString licensePlate, mileage, effluentStandard, basicData;
  QString annualSurvey, insurance, businessInsurance, accident, maintain;
  QString ownerDescription, ownerName, ownerStyle, phoneNumber;
  QString mUrl;  // its page on the site
  bool changedPrice = false;
  QList<CarHistory::Entry> historyArr;  // never empty

  // Nothing for what is no record.
  static std::optional<OfferedCar> of(const Json& record);
};

namespace CollectCarEvent {
inline constexpr Event<CarAndSeller> SHOW_COLLECT_CAR_DETAIL_VIEW{"show_collect_car_detail_view"};
inline constexpr Event<CarHistory> SHOW_COLLECT_CAR_HISTORY_VIEW{"show_collect_car_history_view"};
}  // namespace CollectCarEvent

}  // namespace velmora
