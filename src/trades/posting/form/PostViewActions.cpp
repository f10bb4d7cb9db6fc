#include "forms/fields/PickChoice.h"
#include "forms/fields/ShownParm.h"
#include "posting/PostingPages.h"
#include "posting/form/PostView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/DualSpinnerComponent.h"

namespace velmora {

void PostView::eventsHanlder(FormPart& part, const QString& action) {
  const auto is = [&](std::initializer_list<const char*> names) { return std::ranges::count(names, action) > 0; };
  constexpr char AREA_AND_TITLE[] = "quyuchange,titlechange";
  constexpr char ALL_TEXTS[] = "titleChange,descriptionChange,guanggaochange";
  constexpr char BOTH_TEXTS[] = "descriptionChange,guanggaochange";

  if (auto* const field = dynamic_cast<IParm*>(&part)) {
    if (is({"payType", "hezuqingkuang", "decoration", "direction", "roomType", "typeSelectClick", "vocationSelectClick",
            "type"}))
      pickChoice(*field);
    if (is({"communityclick"})) pickFurniture(*field);
  }
  if (is({"areaSelectClick"})) pickCommunity();
  if (is({"businessSelectClick"})) districtTextClickHandler();

  // An action can name several steps, such as AREA_AND_TITLE. They run in the order of the lines below.
  if (is({"quyuchange", AREA_AND_TITLE})) setBusiness();
  if (is({"titleChange", AREA_AND_TITLE, ALL_TEXTS})) form_->setInfoTitle();
  if (is({"descriptionChange", ALL_TEXTS, BOTH_TEXTS})) form_->setInfoDescription();
  if (is({"guanggaochange", ALL_TEXTS, BOTH_TEXTS})) form_->setInfoGuanggao();
  if (is({"businessTittleChange", "ShopTittleChange", "storeTittleChange"})) form_->setBSSInfoTitle();

  if (is({"zujinFocusIn"})) clearNegotiable("zujin");
  if (is({"zhuangrangFocusIn"})) clearNegotiable("zhuanrangfei");
  if (is({"priceFocusIn"})) clearNegotiable("MinPrice");
}

// Lets the merchant tick furniture, since a template can ask for it. The ticks are not stored: the site has no format
// for several choices.
void PostView::pickFurniture(const IParm& field) {
  std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>> items;
  for (const UnitParaControlValues& choice : field.param.paraControlValuess)
    items.emplace_back(std::make_shared<CheckListRenderLabelAndSelectedVo>())->label = choice.text;
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_HOUSE_FURNITURE_WINDOW, std::function<void()>([] {}), items);
}

void PostView::pickCommunity() {
  const std::function<void(const QString&)> chosen =
      bound([this](const QString& name) { form_->setValueOf(IPARM_xiaoqu, name); });
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_AREASELECT_WINDOW, chosen, record_.cityId);
}

void PostView::districtTextClickHandler() {
  const auto picker = std::make_shared<DualSpinnerComponent>();
  picker->historyVO = std::make_shared<DualSpinnerVO>();
  picker->historyVO->cityID = record_.cityId;
  picker->historyVO->preDefinedDistrictId = form_->area().district.displocal_id;
  picker->historyVO->preDefinedZoneId = form_->area().zone.displocal_id;
  picker->parentElement = &ViewNavigator::instance();
  picker->addEventListener(EventObject::COMPLETE, listener(this, &PostView::onDistrictPicked));
  picker->show();
}

void PostView::onDistrictPicked(EventObject& event) {
  const DualSpinnerVO& picked = *static_cast<DualSpinnerComponent*>(event.target())->historyVO;
  if (!picked.selectedDistrict) return DLogger::log("获取地点历史错误，需要处理，不可删除此提示");
  PostArea area{*picked.selectedDistrict};
  if (picked.selectedCommerialGroup) area.zone = *picked.selectedCommerialGroup;
  ++areaChoices_;
  form_->setArea(area, " ");
}

// Reads the district and the business area of the selected community, and enters them in the form. Those of the former
// community are cleared at once.
void PostView::setBusiness() {
  const int choice = ++areaChoices_;
  const CommunityQuery query{form_->valueOf(IPARM_xiaoqu), record_.cityId};
  form_->setArea({});
  if (query.name.isEmpty()) return;
  ask(PostFormEvent::GET_AREA, query, Cover::NONE, [this, choice](const PostArea& area) {
    if (choice == areaChoices_) fillIn([&] { form_->setArea(area); });
  }).orElse([](const Failure&) {});
}

void PostView::clearNegotiable(const QString& key) {
  if (form_->getValueByKey(key) == ShownParm::NEGOTIABLE) form_->setValueByKey(key, {});
}

}  // namespace velmora
