#pragma once

#include "model/PostForm.h"
#include "ui/widgets/PickerPanel.h"

namespace velmora {

class ViewNavigator;

using Localities = ListOf<DispLocal2>;

// The start values of a DualSpinnerComponent, and its result.
struct DualSpinnerVO {
  std::shared_ptr<Localities> districts, commerialGroups;  // the lists of the last result; null if there was none
  // The city whose districts are loaded if `districts` or `selectedCommerialGroup` is null.
  int cityID = 0;
  int preDefinedDistrictId = 0;  // id of the district to select after the loading; 0: none
  int preDefinedZoneId = 0;
  // The selected district and zone. In a result, each is null if the picker's list for it was empty.
  std::shared_ptr<DispLocal2> selectedDistrict = std::make_shared<DispLocal2>();
  std::shared_ptr<DispLocal2> selectedCommerialGroup = std::make_shared<DispLocal2>();
};

class DualSpinnerComponentController;

// A picker for a district and one of its zones. It sends "complete" when the user has chosen, with the result in
// historyVO, or "cancel". To begin with an earlier choice, set its result as historyVO before you call show(). A result
// without a zone would leave the picker empty.
class DualSpinnerComponent : public PickerPanel {
 public:
  DualSpinnerComponent();
  ~DualSpinnerComponent() override;

  // Set these before the picker is shown.
  QString interfacetype;  // the source of the zones: a …_LOCATION_SERVICE of the controller class below
  std::shared_ptr<DualSpinnerVO> historyVO;
  // If null, the owner must close the picker after "complete" and "cancel". Any other value makes both close all
  // pop-ups. It has no other use.
  ViewNavigator* parentElement = nullptr;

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

// Loads the districts and zones for a DualSpinnerComponent.
class DualSpinnerComponentController : public CallbackOwner {
 public:
  static constexpr char ESTATE_PUBLISH_LOCATION_SERVICE[] = "estate_publish_location_service";
  static constexpr char VIP_AUCTION_LOCATION_SERVICE[] = "vip_auction_location_service";

  // The functions that fetch the data. The app sets them once.
  struct Sources {
    // Fetches the districts of a city, or the zones of a district; nullopt if that fails.
    std::function<void(int parentId, std::function<void(const std::optional<std::vector<DispLocal>>&)>)> getLocalChild;
    // Sends `parameter`, one field such as "dlid=5", in a POST request to this path of the bidding service, with the
    // user's cookie. `reply` is nullopt if that fails.
    std::function<void(const QString& path, const QString& parameter,
                       std::function<void(const std::optional<QString>& reply)>)>
        bidding;
  };
  static Sources& sources();
  // Selects the first row with that id. Returns false if there is none.
  static bool select(SpinnerList& wheel, int id);

  explicit DualSpinnerComponentController(DualSpinnerComponent& host);

  QString interfacetype = ESTATE_PUBLISH_LOCATION_SERVICE;
  // Whether data is being loaded, so that there is nothing to confirm yet. Stays false while zones are loaded from the
  // bidding service.
  bool isLoading = false;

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
