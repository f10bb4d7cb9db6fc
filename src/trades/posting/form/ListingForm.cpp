#include "posting/form/ListingForm.h"

#include "forms/fields/PostWidgets.h"

namespace velmora {
namespace {

constexpr double BLOCK_GAP = 20;
constexpr char AREA_IDS[] = "localids";  // key in a draft; its value is "district id,business area id"

// Whether the merchant cannot see the field, because it or an element around it is invisible. Such a field contains a
// constant of the template or a composed text, which a draft must not replace.
bool isHidden(const Element* field, const Element& form) {
  return field != &form && (!field->visible() || isHidden(field->parent(), form));
}

}  // namespace

ListingForm::ListingForm(int cateID, bool isVipPost) : cateID_(cateID), isVipPost_(isVipPost) {
  setGap(BLOCK_GAP);
}

bool ListingForm::setUp(const PostFormPlan& plan) {
  if (!build(plan.templet, postWidgets(), plan.descriptions)) return false;
  IParm* const size = cateID_ == PostCategory::JOINT_RENT ? getItemByID(*IPARM_area.idIn(cateID_)) : nullptr;
  for (IParm* const required : {dynamic_cast<IParm*>(getItemByKey("phone")), size})
    if (required) required->param.isNull = 0;
  return true;
}

// Fills in the contact. For a member's post, locks the phone field if it contains the number registered with the
// membership. The merchant can edit any other number there.
void ListingForm::offer(const PostContact& contact) {
  const QString shown = getValueByKey("phone");
  if (!contact.phone.isEmpty() && (shown.isEmpty() || shown == offeredPhone_))
    setValueByKey("phone", offeredPhone_ = contact.phone);
  FormPart* const phone = getItemByKey("phone");
  if (phone && isVipPost_ && contact.isMembers && getValueByKey("phone") == contact.phone) {
    phone->setProperty("isCanEdit", "false");
    phone->setLook("color", "0x99928D");
  }
  if (getValueByKey("linkname").isEmpty()) setValueByKey("linkname", contact.name);
}

QString ListingForm::valueOf(const ParameterKey& key) const {
  return has(key) ? getValueByID(*key.idIn(cateID_)) : QString();
}

void ListingForm::setValueOf(const ParameterKey& key, const QString& value) {
  if (has(key)) setValueByID(*key.idIn(cateID_), value);
}

void ListingForm::setArea(const PostArea& area, const QString& between) {
  area_ = area;
  setValueOf(IPARM_dizhi, area.text(between).trimmed());
}

int ListingForm::localityIn(int cityId) const {
  for (const int id : {area_.zone.displocal_id, area_.district.displocal_id})
    if (id > 0) return id;
  return cityId;
}

// Composing the title, the description and the advert from other fields

QString ListingForm::phrase(const ParameterKey& key, const QString& behind) const {
  const QString value = valueOf(key);
  return value.isEmpty() ? value : value + behind;
}

void ListingForm::setTitle(const QString& title) {
  setValueByKey("title", title);
  setValueByKey("description", title + "，此信息来自VelmoraAPP。");
}

void ListingForm::setInfoTitle() {
  const QString community = phrase(IPARM_xiaoqu, " "), size = phrase(IPARM_area, "m²");
  switch (cateID_) {
    case PostCategory::ENTIRE_RENT:
      return setTitle(phrase(IPARM_dizhi, " ") + community + phrase(IPARM_huxingshi, "室"));
    case PostCategory::JOINT_RENT:
      return setTitle(community + phrase(IPARM_woshi, ",") + size);
    case PostCategory::SECOND_HAND_HOUSE:
      return setTitle(community + phrase(IPARM_huxingshi, "室 ") + size);
    default:
      return setTitle({});
  }
}

void ListingForm::setBSSInfoTitle() {
  const ParameterKey& place = cateID_ == PostCategory::OFFICE_BUILDING ? IPARM_loupan : IPARM_diduan;
  setTitle(phrase(IPARM_dizhi, " ") + phrase(place, " ") + phrase(IPARM_mianji, "m²"));
}

QString ListingForm::getHouseIntroduction() const {
  const QString rooms = phrase(IPARM_huxingshi, "室") + phrase(IPARM_huxingting, "厅");
  QStringList parts{rooms.isEmpty() ? rooms : "房屋介绍：房子是" + rooms, phrase(IPARM_Floor, "楼")};
  parts.removeAll(QString());
  return parts.join(',');
}

QString ListingForm::getRoomIntoduction() const {
  const QString tenants = valueOf(IPARM_xianzhi);
  return "说说出租间：出租间是" + valueOf(IPARM_woshi) + (tenants.isEmpty() ? tenants : ',' + tenants);
}

void ListingForm::setInfoDescription() {
  if (!isHome()) return;
  QStringList lines;
  if (cateID_ == PostCategory::JOINT_RENT) lines += getRoomIntoduction();
  if (const QString house = getHouseIntroduction(); !house.isEmpty()) lines += house;
  if (!lines.isEmpty())
    lines << "交通线路：小区交通便利，有多条公交线路经过，方便您出行回家。"
          << "周边配套：周边配套丰富，饭店、超市等生活设施一应俱全，轻松满足您生活所需！";
  setValueByKey("description", lines.join('\n'));
}

void ListingForm::setInfoGuanggao() {
  setValueOf(IPARM_yijuhua, cateID_ == PostCategory::JOINT_RENT ? getRoomIntoduction() : getHouseIntroduction());
}

// Converting the form to and from posts and drafts

ParameterString ListingForm::getPublicationData() const {
  ParameterString values = parameters();
  if (isHome()) values.add({"jushishuru", valueOf(IPARM_huxingshi)});
  if (cateID_ == PostCategory::SECOND_HAND_HOUSE) values.add({"type", "0"});
  return values;
}

PublishData ListingForm::filled(PublishData record, const ParameterString& values) const {
  record.data = values.text();
  record.title = getValueByKey("title");
  record.description = getValueByKey("description");
  record.phone = getValueByKey("phone");
  record.contacts = getValueByKey("linkname");
  return record;
}

PublishData ListingForm::toDraft(PublishData record) const {
  ParameterString values = getPublicationData();
  values.add({AREA_IDS, QString("%1,%2").arg(area_.district.displocal_id).arg(area_.zone.displocal_id)});
  return filled(std::move(record), values);
}

void ListingForm::initDataFromDraftBox(const PublishData& draft) {
  const auto values = ParameterString::read(draft.data);
  for (IParm* const field : fields())
    if (!isHidden(&field->element(), *this)) field->setDefaultValue(values[field->param.parameterName].value(0));
  const QStringList ids = values[AREA_IDS].value(0).split(',');
  area_ = {{ids.value(0).toInt(), {}}, {ids.value(1).toInt(), {}}};
  isHome() ? setInfoTitle() : setBSSInfoTitle();
  // A hidden description is not restored from the draft, but composed again. The line above has already composed a
  // title and, from the title, a description. If the draft has another description, setInfoDescription() had composed
  // it.
  if (getValueByKey("description") != draft.description) setInfoDescription();
  for (const auto& [key, text] : {std::pair("title", draft.title), {"description", draft.description}})
    if (FormPart* const his = getItemByKey(key); his && !isHidden(&his->element(), *this)) setValueByKey(key, text);
  if (valueOf(IPARM_yijuhua).isEmpty()) setInfoGuanggao();
  setValueByKey("linkname", draft.contacts);
  setValueByKey("phone", draft.phone);
}

}  // namespace velmora
