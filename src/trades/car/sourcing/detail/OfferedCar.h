#pragma once

#include "mvc/Event.h"
#include "utils/Json.h"

namespace velmora {

struct CarAndSeller {
  QString infoId, uid;
};

// The events of a post, newest first; the last entry is its publication.
struct CarHistory {
  struct Entry {
    QString state;  // "发布", "改价" or "刷新"
    QString time;   // the day; empty if the server's date cannot be read
    QString price;  // the price from then on
    QString from = {};
  };

  QString carInfo;
  QList<Entry> entries;
};

// All data of an offered car, as texts for the detail screen.
struct OfferedCar {
  QStringList photoUrls;
  QString brand, series, carInfo;
  QString price, guidePrice;
  QString licensePlate, mileage, effluentStandard, basicData;
  QString annualSurvey, insurance, businessInsurance, accident, maintain;
  QString ownerDescription, ownerName, ownerStyle, phoneNumber;
  QString mUrl;  // the address of its page on the site; empty if there is none
  bool changedPrice = false;
  QList<CarHistory::Entry> historyArr;  // never empty in a car that of() has returned

  // Returns nullopt if `record` is no JSON object.
  static std::optional<OfferedCar> of(const Json& record);
};

namespace CollectCarEvent {
inline constexpr Event<CarAndSeller> SHOW_COLLECT_CAR_DETAIL_VIEW{"show_collect_car_detail_view"};
inline constexpr Event<CarHistory> SHOW_COLLECT_CAR_HISTORY_VIEW{"show_collect_car_history_view"};
}  // namespace CollectCarEvent

}  // namespace velmora
