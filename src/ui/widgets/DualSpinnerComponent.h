#pragma once

#include "model/PostForm.h"
#include "ui/widgets/PickerPanel.h"

namespace velmora {

class ViewNavigator;

using Localities = ListOf<DispLocal2>;

// What a district and zone picker starts from, and its result.
struct DualSpinnerVO {
  std::shared_ptr<Localities> districts, commerialGroups;  // null until there was a result
  int cityID = 0;                // whose districts are loaded when there is nothing to restore
  int preDefinedDistrictId = 0;  // to select once they are there
  int preDefinedZoneId = 0;
  // Null when nothing was there to choose.
  std::shared_ptr<DispLocal2> selectedDistrict = std::make_shared<DispLocal2>();
  std::shared_ptr<DispLocal2> selectedCommerialGroup = std::make_shared<DispLocal2>();
};

class DualSpinnerComponentController;

// Picks a district, and one of its zones. Show it from the bottom and listen for "complete", with the result in
// historyVO, and "cancel". Pass a result back as historyVO to open the picker as it was left.
class DualSpinnerComponent : public PickerPanel {
 public:
  DualSpinnerComponent();
  ~DualSpinnerComponent() override;

  // Set these before it is shown.
  QString interfacetype;  // where the zones come from: see the controller
  std::shared_ptr<DualSpinnerVO> historyVO;
  ViewNavigator* parentElement = nullptr;  // set: the picker closes the pop-ups itself

  const std::shared_ptr<Localities> dataLeftside, dataRightside;
  std::shared_ptr<SpinnerList> leftSpinner, rightSpinner;

 protected:
  void createChildren() override;
  void creationComplete() override;

 private:
  bool restore();
  void onConfirm(EventObject&);
  void onCancel(EventObject&);
  void end(const char* type);

  std::unique_ptr<DualSpinnerComponentController> controller_;
};

// Loads what the picker shows.
class DualSpinnerComponentController : public CallbackOwner {
 public:
  static constexpr char ESTATE_PUBLISH_LOCATION_SERVICE[] = "estate_publish_location_service";
  static constexpr char VIP_AUCTION_LOCATION_SERVICE[] = "vip_auction_location_service";

  // Who answers; the app sets them once.
  struct Sources {
    // The children of a city or district. Nothing when they cannot be had.
    std::function<void(int parentId, std::function<void(const std::optional<std::vector<DispLocal>>&)>)> getLocalChild;
    // Posts the parameter to that path of the bidding service, with the user's cookie. Nothing when the request failed.
    std::function<void(const QString& path, const QString& parameter,
                       std::function<void(const std::optional<QString>& reply)>)>
        bidding;
  };
  static Sources& sources();
  // The first row with that id; false when there is none.
  static bool select(SpinnerList& wheel, int id);

  explicit DualSpinnerComponentController(DualSpinnerComponent& host);

  QString interfacetype = ESTATE_PUBLISH_LOCATION_SERVICE;
  bool isLoading = false;  // what he may want is still to come

  void tryLoadByCityId();
  // Loads the zones of the selected district.
  void leftSpinnerChangeHandler();

 private:
  void onLeftChange(EventObject&) { leftSpinnerChangeHandler(); }
  void loadDisplayZones();
  void loadAuctionZones();
  bool lacksZonesOf(int districtId) const;

  DualSpinnerComponent& host_;
};

}  // namespace velmora
