/*
 * Lets the recruiter pick a district and then one of its business areas, or take the located place
 * with one tap. Both levels use the same request, with the id of the city or of the district as
 * parent, and the same show(), whose `take` tells what a tap does. The steps fill workAreaVo, a
 * copy of the area passed in, and finish() answers with it.
 */
#include "zp/jobs/pickers/ZPDispLocalListView.h"

#include "zp/cities/LocatedPlace.h"

namespace velmora {
namespace {

constexpr char DISTRICTS_FAILED[] = "服务器处理失败";

}  // namespace

ZPDispLocalListViewModel::ZPDispLocalListViewModel() {
  serve(ZPJobEvent::GET_LOCAL_DATA, [this](int parentId, const Reply<ZPDistricts>& reply) {
    filterDatas->getLocal(parentId, [reply](const Outcome<ZPDistricts>& parts) {
      if (!parts) return reply(parts);
      ZPDistricts named = *parts;
      // Drops entries without a name and the one for "any", because a job needs a definite place.
      named.removeIf([](const ZPDistrict& part) { return part.label.isEmpty() || part.label == ResumeOption::ANY; });
      reply(named);
    });
  });
}

ZPDispLocalListView::ZPDispLocalListView(const ZPWorkAreaVo& area, OnWorkArea chosen)
    : Screen("选择区域"), workAreaVo(area), chosen_(std::move(chosen)) {
  list_->fillParent();
  offerLocated();
  ask(ZPJobEvent::GET_LOCAL_DATA, area.cityId, Cover::BUSY, [this](const ZPDistricts& districts) {
    // In a city without districts, use the city as the district.
    if (districts.isEmpty() && workAreaVo.dispLocalName.isEmpty()) {
      workAreaVo.dispLocalId = workAreaVo.cityId;
      workAreaVo.dispLocalName = workAreaVo.cityName;
    }
    // Without districts, show() finishes at once, and the answer has the former district or, if
    // there was none, the city.
    show(districts, &ZPDispLocalListView::takeDistrict);
  }).orSay(DISTRICTS_FAILED);
}

void ZPDispLocalListView::offerLocated() {
  std::optional<ZPWorkAreaVo> place = locatedPlace();
  if (!place || place->dispLocalName.isEmpty()) return;
  if (workAreaVo.ispromotion && place->cityId != workAreaVo.cityId) return;  // a premium job stays in its city
  // A tap replaces the whole of workAreaVo, so the values that must survive it are copied into the
  // located place first.
  place->address = workAreaVo.address;
  place->addressId = workAreaVo.addressId;
  place->ispromotion = workAreaVo.ispromotion;
  located_ = add<LocatedPlaceRow>("当前位置", place->districtText());
  located_->setTop(headerBar->headBarHeight);
  located_->addEventListener(TouchEvent::CLICK, [this, place](EventObject&) {
    workAreaVo = *place;
    finish();
  });
  // Moves the list down by the height of the row, which would cover its top otherwise.
  setBodyTop(headerBar->headBarHeight + LocatedPlaceRow::HEIGHT);
}

void ZPDispLocalListView::show(const ZPDistricts& places, void (ZPDispLocalListView::*take)(const ZPDistrict&)) {
  // Nothing to choose at this level means that the choice is complete, as with a district that has
  // no business areas.
  if (places.isEmpty()) return finish();
  Choices choices;
  for (const ZPDistrict& place : places) {
    // The value is the place's index, since size() is read before the new choice is added: "0",
    // "1" and so on. onChoice uses it to look up the place in its own copy of the list.
    choices.push_back(std::make_shared<Choice>(place.label, QString::number(choices.size())));
    choices.back()->isChildren = take == &ZPDispLocalListView::takeDistrict;
  }
  list_->setChoices(choices);
  list_->onChoice = [this, places, take](const auto& choice) { (this->*take)(places[choice->value.toInt()]); };
}

// Sets the district, and lets the recruiter choose one of its business areas. If these cannot be read, the district is
// not set, and the recruiter can choose another one.
void ZPDispLocalListView::takeDistrict(const ZPDistrict& district) {
  ask(ZPJobEvent::GET_LOCAL_DATA, int(district.id), Cover::BUSY, [this, district](const ZPDistricts& areas) {
    workAreaVo.dispLocalId = int(district.id);
    workAreaVo.dispLocalName = district.label;
    // A business area chosen earlier may belong to another district. It must not remain if the
    // recruiter gets no areas to choose from here.
    workAreaVo.commerialGroupId = -1;
    workAreaVo.commerialGroupName.clear();
    moveTo(district);
    // The located place is offered beside the districts only, so the list takes over its room.
    if (located_) located_->setVisible(false);
    setBodyTop(headerBar->headBarHeight);
    show(areas, &ZPDispLocalListView::takeBusinessArea);
  }).orSay(DISTRICTS_FAILED);
}

void ZPDispLocalListView::takeBusinessArea(const ZPDistrict& area) {
  workAreaVo.commerialGroupId = int(area.id);
  workAreaVo.commerialGroupName = area.label;
  moveTo(area);
  finish();
}

// Runs for the district and again for the business area, so the position is that of the smallest
// place chosen.
void ZPDispLocalListView::moveTo(const ZPDistrict& place) {
  workAreaVo.longitude = place.longitude;
  workAreaVo.latitude = place.latitude;
}

void ZPDispLocalListView::finish() {
  closeAfter([this] { chosen_(workAreaVo); });
}

}  // namespace velmora
