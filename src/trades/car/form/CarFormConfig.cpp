/*
 * Registers the view model and the controller of the car post form as beans, and opens the form on
 * two events: one for a new post or a draft, the other for editing a post by its id.
 */
#include "car/CarStartConfig.h"
#include "car/form/CarPostView.h"
#include "car/form/CarPostViewModel.h"
#include "events/PostingEvents.h"
#include "model/CarWorkbenchData.h"
#include "model/WorkBenchData.h"

namespace velmora {
namespace {

class CarPostViewController : public ScreenController {
 public:
  void showPostView(int cateID, const QString& cateName, int cityID, bool isVipNote,
                    const std::optional<std::shared_ptr<PublishData>>& draft) {
    // Both an absent draft and a null pointer in `draft` lead to a new, empty record.
    const bool isDraft = draft && *draft;
    open<CarPostView>(isDraft ? **draft : newPostRecord(cateID, cateName, cityID, isVipNote), isDraft);
  }

  void showUpdateView(const QString& infoId) {
    const CarWorkbenchData& dealer = CarWorkbenchData::getInstance();
    // The event brings only the post's id, so the dealer's membership decides which template the
    // form requests.
    const bool isVipNote = WorkBenchData::getInstance().vipType == QrnFatherType::QRN_FATHER_TYPE_QICHE;
    // The city is provisional: once the post is loaded, CarPostView::showPost() replaces it with
    // the post's own, if it has one.
    open<CarPostView>(newPostRecord(dealer.cateID, CarPostViewModel::CATEGORY_NAME, dealer.city_id, isVipNote), false,
                      infoId);
  }
};

}  // namespace

void CarStartConfig::declareCarForm() {
  bean<CarPostViewModel>("carPostViewModel")
      .with(&CarPostViewModel::userInfo, "userInfo")
      .with(&CarPostViewModel::publicTempletManager, "publicTempletManager")
      .with(&CarPostViewModel::publicUnitParamManager, "publicUnitParamManager")
      .with(&CarPostViewModel::cityAddressManager, "cityAddressManager")
      .with(&CarPostViewModel::publicCateGoryManager, "publicCateGoryManager");
  // The model is found by its bean name, which must match the one declared above.
  bean<CarPostViewController>("carPostViewController")
      .with(&ScreenController::model, "carPostViewModel")
      .on(IMEvent::SHOW_CAR_POST_VIEW, &CarPostViewController::showPostView)
      .on(IMEvent::SHOW_CAR_UPDATE_VIEW, &CarPostViewController::showUpdateView);
}

}  // namespace velmora
