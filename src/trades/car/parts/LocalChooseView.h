#pragma once

#include "car/parts/CityList.h"
#include "runtime/BusyIndicator.h"
#include "services/calls/WebCalls.h"
#include "ui/widgets/PickerPanel.h"

namespace velmora {

struct CityChoice {
  CityVO city;
  QString caption;  // the city's name, or the province's for a whole one
};

// A wheel of provinces and one of their cities. They fetch the list whenever they come on the screen without one. The
// first failure is a hint, which closes their pop-up; later ones stand in their place and leave the pop-up usable.
class CityWheels : public SpinnerListContainerSkin {
 public:
  explicit CityWheels(const CityOptions& options = {});

  // What they stand on, which is remembered. Nothing while there is no city to choose.
  std::optional<CityChoice> confirm();
  // Back to what was confirmed last.
  void recoverOption();

 protected:
  void addedToStage() override;
  void updateDisplayList(double width, double height) override;

 private:
  void getAllProvince();
  void showFailure();
  void showCities();

  const CityOptions options_;
  const std::shared_ptr<ListOf<ProvinceVO>> provinceDatas_ = std::make_shared<ListOf<ProvinceVO>>();
  const std::shared_ptr<SpinnerList> provinceList_, cityList_;
  const std::shared_ptr<BusyIndicator> busyIndicator_;
  const std::shared_ptr<Label> failure_;
  int confirmedProvince_ = 0, confirmedCity_ = 0;
  bool isLoading_ = false, hasFailed_ = false;
  WebCalls web_;
};

// Those wheels as a pop-up. Either button closes it; after "确定" the choice is told. Who keeps the picker finds its
// wheels as they were left, and saves the next fetch.
//
//   picker_ = std::make_shared<LocalChooseView>(CityOptions{.includeAll = false}, bound([this](const CityChoice& …
//   picker_->show();
class LocalChooseView : public PickerPanel {
 public:
  LocalChooseView(const CityOptions& options, std::function<void(const CityChoice&)> chosen);

  void show();

 private:
  void onButton(EventObject& event);

  const std::function<void(const CityChoice&)> chosen_;
};

}  // namespace velmora
