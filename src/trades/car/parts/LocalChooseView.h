#pragma once

#include "car/parts/CityList.h"
#include "runtime/BusyIndicator.h"
#include "services/calls/WebCalls.h"
#include "ui/widgets/PickerPanel.h"

namespace velmora {

struct CityChoice {
  CityVO city;
  QString caption;  // the text to show: the name of the city, or of the whole province or country
};

// Two wheels to choose a province and one of its cities. They load the cities when they are shown for the first time.
// If that fails, the pop-up closes with a hint. If it fails again when the pop-up is reopened, the pop-up stays open
// with an error text.
class CityWheels : public SpinnerListContainerSkin {
 public:
  explicit CityWheels(const CityOptions& options = {});

  // Returns and remembers the selected city; nullopt if the list is empty.
  std::optional<CityChoice> confirm();
  // Turns the wheels back to the city that was confirmed last.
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

// A pop-up to choose a city. A tap on "确定" calls `chosen`. Keep the picker as a member, so that its wheels keep their
// positions and the cities are loaded only once.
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
