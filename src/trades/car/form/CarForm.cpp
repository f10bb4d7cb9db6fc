#include "car/form/CarForm.h"

#include "car/form/ParmCarTextArea.h"
#include "car/form/ParmToggleSwitchComponent.h"
#include "car/form/ParmUploadImageComponent.h"
#include "forms/fields/ParmComboBox.h"
#include "forms/fields/ParmGroupRadioButton.h"
#include "forms/fields/ParmLayout.h"
#include "forms/fields/PostWidgets.h"

namespace velmora {
namespace {

using CarChoices = QList<UnitParaControlValues>;

constexpr double CAR_BLOCK_GAP = 20;
constexpr int CASCADE[] = {CarParameter::BRAND, CarParameter::SERIES, CarParameter::MODEL};
constexpr struct CarAttribute {
  int id;
  const char* name;
  int parentId;
} CAR_ATTRIBUTES[] = {
    {2539, "ObjectType", CarParameter::SERIES},   {5870, "madein", CarParameter::SERIES},
    {6808, "chexibieming", CarParameter::SERIES}, {5871, "displacement", CarParameter::MODEL},
    {5872, "gearbox", CarParameter::MODEL},       {5880, "kucheid", CarParameter::MODEL},
};
constexpr char COLOR_NAME[] = "cheshenyanse", MODEL_COLOR_NAME[] = "chexingyanse";
constexpr char MODEL_COLORS[] = "modelColors";  // a draft's key for the colours in which the selected model is built
// The text that edits() returns first if the dealer has changed brand, series, model or colour. takeEdits() then clears
// the former car's data before it enters the new values.
constexpr char OTHER_CAR[] = "otherCar";
constexpr char NO_TITLE[] = "无标题";
constexpr char WHO_POSTS[] = "identity";
constexpr const char* WRITTEN_KEYS[] = {"title", "description", "phone", "linkname", WHO_POSTS};
constexpr int YEAR_DIGITS = 4, VALUE_BEFORE_JANUARY = 515680;

FormRegistry carWidgets() {
  const QString package = "com.velmora.mobile.buss.car.view.componets.";
  FormRegistry widgets = postWidgets();
  widgets[package + "ParmToggleSwitchComponent"] = makeFormPart<ParmToggleSwitchComponent>;
  widgets[package + "ParmCarTextArea"] = makeFormPart<ParmCarTextArea>;
  widgets[package + "ParmUploadImageComponent"] = makeFormPart<ParmUploadImageComponent>;
  return widgets;
}

QString unlessNull(const QString& text) {
  return text == "null" ? QString() : text;
}

// Sets the choices and the value. It empties the field first, since a field ignores the value that it has already.
void setChoices(IParm& field, const CarChoices& choices, const QString& value = {}) {
  field.setDefaultValue({});
  field.param.paraControlValuess = choices;
  field.setDefaultValue(value);
}

// Fills in a field from a draft, which contains the value and the text of each field.
void restoreField(IParm& field, const QString& value, const QString& text) {
  if (auto* const photo = dynamic_cast<ParmUploadImageComponent*>(&field)) {
    photo->setDefaultValue(value);
    if (value.isEmpty() && !text.isEmpty()) photo->choose(text);
    return;
  }
  const CarChoices& choices = field.param.paraControlValuess;
  const auto shown = std::ranges::find(choices, text, &UnitParaControlValues::text);
  if (dynamic_cast<ParmComboBox*>(&field) && shown == choices.end() && !value.isEmpty())
    return setChoices(field, CarChoices(choices) << UnitParaControlValues{0, value, text}, value);
  field.setDefaultValue(shown == choices.end() ? text : shown->value);
}

// Sets the field to a value of the stored post. If the field has no choice with this value yet, the matching one from
// `additional` becomes its only choice, so that the field can show the text.
void showStoredValue(IParm& field, const QString& value, const CarChoices& additional) {
  const auto isIt = [&](const UnitParaControlValues& choice) { return choice.value == value; };
  const auto told = std::find_if(additional.rbegin(), additional.rend(), isIt);
  const bool addsIt = told != additional.rend() && dynamic_cast<ParmComboBox*>(&field) &&
                      std::ranges::none_of(field.param.paraControlValuess, isIt);
  addsIt ? setChoices(field, {*told}, value) : field.setDefaultValue(value);
}

}  // namespace

bool CarForm::setUp(const FormPlan& plan) {
  setGap(CAR_BLOCK_GAP);
  if (!build(plan.templet, carWidgets(), plan.descriptions)) return false;
  for (IParm* const field : fields())
    if (auto* const toggle = dynamic_cast<ParmToggleSwitchComponent*>(field)) toggle->select(false);
  colorItem_ = getItemByID(CarParameter::COLOR);
  if (!colorItem_) colorItem_ = getItemByID(CarParameter::MODEL_COLOR);
  if (colorItem_) {
    colorArr_ = colorItem_->param.paraControlValuess;
    setColors(colorItem_->param.parameterID, colorArr_);
  }
  showSomeType(true);
  return true;
}

void CarForm::showSomeType(bool required) {
  for (const auto& part : parts())
    if (auto* const block = dynamic_cast<IndependentGroup*>(part.get())) {
      block->setVisible(!block->needHide && block->isOptional != required);
      block->setIncludeInLayout(block->visible());
    }
}

bool CarForm::isRequired(const Element& row) {
  if (const auto* const block = dynamic_cast<const IndependentGroup*>(&row)) return !block->isOptional;
  return !row.parent() || isRequired(*row.parent());
}

void CarForm::offer(const PostContact& contact) {
  if (getValueByKey("phone").isEmpty()) setValueByKey("phone", contact.phone);
  if (getValueByKey("linkname").isEmpty()) setValueByKey("linkname", contact.name);
}

std::optional<TemplateForm::Objection> CarForm::validateParameters() {
  if (const auto objection = judgeRegexs()) return objection;
  auto* const who = dynamic_cast<ParmGroupRadioButton*>(getItemByKey(WHO_POSTS));
  if (who && who->defaultValue().isEmpty()) return Objection{who, "请选择个人或商家"};
  auto* const description = dynamic_cast<ParmCarTextArea*>(getItemByKey("description"));
  const QString text = description ? description->judgeWithRegexs() : QString();
  return text.isEmpty() ? std::nullopt : std::optional(Objection{description, text});
}

ParmUploadImageComponent* CarForm::licence() const {
  return dynamic_cast<ParmUploadImageComponent*>(getItemByID(CarParameter::LICENCE_PHOTO));
}

// Brand, series and model

void CarForm::choose(IParm& field, const CarChoices& choices, const QString& value) {
  const QString former = field.defaultValue();
  setChoices(field, choices, value);
  if (field.defaultValue() != former && std::ranges::count(CASCADE, field.param.parameterID))
    forgetBelow(field.param.parameterID);
}

// Clears the fields and properties that depend on the parameter `parentId`, which is BRAND, SERIES or MODEL. The ids of
// these three rise in this order. After a change of the model, the colours stay until those of the new model are read.
void CarForm::forgetBelow(int parentId) {
  for (const int id : CASCADE)
    if (IParm* const field = getItemByID(id); field && id > parentId) setChoices(*field, {});
  for (const CarAttribute& attribute : CAR_ATTRIBUTES)
    if (attribute.parentId >= parentId) attributes_.remove(attribute.id);
  if (parentId != CarParameter::MODEL) setColors(CarParameter::COLOR, colorArr_);
}

void CarForm::takeDependents(int parentId, const UnitParams& dependents) {
  for (const CarAttribute& attribute : CAR_ATTRIBUTES)
    if (const CarChoices told = dependents[attribute.id].paraControlValuess;
        attribute.parentId == parentId && !told.isEmpty())
      attributes_[attribute.id] = told.first().value;
  if (const CarChoices colors = dependents[CarParameter::MODEL_COLOR].paraControlValuess;
      parentId == CarParameter::MODEL && !colors.isEmpty())
    setColors(CarParameter::MODEL_COLOR, colors);
}

bool CarForm::knowsItsModel() const {
  return std::ranges::any_of(CAR_ATTRIBUTES, [this](const CarAttribute& attribute) {
    return attribute.parentId == CarParameter::MODEL && !attributes_[attribute.id].isEmpty();
  });
}

// Sets the choices of the colour field: colours of any car (COLOR) or those of the selected model (MODEL_COLOR). The
// selected colour stays if the new choices have one with the same name.
void CarForm::setColors(int parameterID, const CarChoices& colors) {
  if (!colorItem_) return;
  const auto same = std::ranges::find(colors, colorItem_->defaultValue(), &UnitParaControlValues::text);
  const QString value = same == colors.end() ? QString() : same->value;
  colorItem_->param.parameterID = parameterID;
  colorItem_->param.parameterName = parameterID == CarParameter::COLOR ? COLOR_NAME : MODEL_COLOR_NAME;
  setChoices(*colorItem_, colors, value);
}

// Composing the post's title

QString CarForm::carName() const {
  QString name;
  for (const int id : CASCADE) {
    const QString part = unlessNull(getValueByID(id));
    // Without the space, series 3 and a model of 2023 would read "32023".
    const bool wouldJoin = !name.isEmpty() && name.back().isDigit() && !part.isEmpty() && part.front().isDigit();
    name += wouldJoin ? ' ' + part : part;
  }
  return name;
}

QString CarForm::composedTitle() const {
  const QString free = unlessNull(getValueByKey("title"));
  const QString title = free.isEmpty() ? carName() : carName() + '-' + free;
  return title.isEmpty() ? NO_TITLE : title;
}

QString CarForm::getPostTitle() const {
  const QString composed = composedTitle();
  return storedTitle_.isEmpty() || composed != composedThen_ ? composed : storedTitle_;
}

std::optional<QString> CarForm::freePartOf(const QString& title) const {
  const QString name = carName().remove(' ');
  for (qsizetype dash = title.indexOf('-');; dash = title.indexOf('-', dash + 1)) {
    const bool isName = title.left(dash).remove(' ') == name;  // the site may have added spaces
    if (isName && dash >= 0) return title.mid(dash + 1);
    if (dash < 0) return isName ? std::optional(QString()) : std::nullopt;
  }
}

// Posts and drafts

void CarForm::addAttributes(ParameterString& values) const {
  for (const CarAttribute& attribute : CAR_ATTRIBUTES) values.add({attribute.name, attributes_[attribute.id]});
}

ParameterString CarForm::getPublicationData() const {
  ParameterString values = parameters();
  addAttributes(values);
  values.add({"xbsx", "0"});
  values.add({"xinxibianhao", "STHM26"});
  values.add({"escqrnv2", "0"});
  values.add({"type", "0"});
  values.add({"erscpinpai", getValueByID(CarParameter::MODEL)});
  values.add({FinishedCarPost::IS_PAID, "0"});

  const QString registered = getValueByID(CarParameter::FIRST_REGISTRATION), month = registered.mid(YEAR_DIGITS);
  if (month == "前") {
    values.add({"buytime", "1994"});
  } else if (!registered.isEmpty()) {
    values.add({"buytime", registered.left(YEAR_DIGITS)});
    values.add({"shangpaiyuefen", QString::number(qint64(month.toInt()) + VALUE_BEFORE_JANUARY)});
  }
  return values;
}

PublishData CarForm::filled(PublishData record, const ParameterString& values) const {
  record.data = values.text();
  record.title = getPostTitle();
  record.description = getValueByKey("description");
  record.phone = getValueByKey("phone");
  record.contacts = getValueByKey("linkname");
  return record;
}

void CarForm::addEntry(ParameterString& values, const IParm& field) {
  const auto* const photo = dynamic_cast<const ParmUploadImageComponent*>(&field);
  if (!field.isGlobal)
    values.add({field.param.parameterName, field.sendValue(), photo ? photo->localImg() : field.defaultValue()});
}

void CarForm::addCar(ParameterString& values) const {
  addAttributes(values);
  if (!colorItem_ || colorItem_->param.parameterID != CarParameter::MODEL_COLOR) return;
  QStringList colors{MODEL_COLORS};
  for (const UnitParaControlValues& color : colorItem_->param.paraControlValuess) colors << color.value << color.text;
  values.add(colors);
}

PublishData CarForm::toDraft(PublishData record) const {
  ParameterString values;
  for (const IParm* const field : fields()) addEntry(values, *field);
  addCar(values);
  values.add({WHO_POSTS, getValueByKey(WHO_POSTS)});
  return filled(std::move(record), values);
}

QStringList CarForm::entries() const {
  QStringList all;
  for (const IParm* const field : fields()) {
    const auto* const photo = dynamic_cast<const ParmUploadImageComponent*>(field);
    all += photo && !photo->localImg().isEmpty() ? photo->localImg() : field->defaultValue();
  }
  for (const char* key : WRITTEN_KEYS) all += getValueByKey(key);
  return all;
}

void CarForm::restore(const QString& values) {
  const auto entries = ParameterString::read(values);
  const QStringList kept = entries[MODEL_COLORS];
  CarChoices colors;
  for (qsizetype i = 0; i + 1 < kept.size(); i += 2) colors += {0, kept[i], kept[i + 1]};
  if (!colors.isEmpty() || !entries[MODEL_COLOR_NAME].value(0).isEmpty()) setColors(CarParameter::MODEL_COLOR, colors);
  for (IParm* const field : fields())
    if (const auto entry = entries.find(field->param.parameterName); entry != entries.end())
      restoreField(*field, entry->value(0), entry->value(1));
  for (const CarAttribute& attribute : CAR_ATTRIBUTES)
    if (entries.contains(attribute.name)) attributes_[attribute.id] = entries[attribute.name].value(0);
}

// Enters a value that the dealer has chosen or typed before. Unlike setValueByKey(), it does not lock the choice
// between private person and merchant, so that the dealer can still change it.
void CarForm::bringBack(const QString& key, const QString& value) {
  auto* const who = dynamic_cast<ParmGroupRadioButton*>(getItemByKey(key));
  who ? who->bringBack(value) : setValueByKey(key, value);
}

void CarForm::initDataFromDraftBox(const PublishData& draft) {
  restore(draft.data);
  bringBack(WHO_POSTS, ParameterString::read(draft.data)[WHO_POSTS].value(0));
  setValueByKey("title",
                freePartOf(draft.title).value_or(draft.title.contains('-') ? draft.title.section('-', -1) : QString()));
  setValueByKey("description", draft.description);
  setValueByKey("phone", draft.phone);
  setValueByKey("linkname", draft.contacts);
}

void CarForm::showPost(const StoredCarPost& post) {
  setValueByKey("description", post.content);
  for (const auto& [id, value] : post.params) {
    if (id == CarParameter::MODEL_COLOR) setColors(id, post.modelColors);
    if (std::ranges::count(CAR_ATTRIBUTES, id, &CarAttribute::id)) attributes_[id] = value;
    for (IParm* const field : fields())
      if (field->param.parameterID == id) showStoredValue(*field, value, post.paramsAdditional);
  }
  setValueByKey("title", freePartOf(post.title).value_or(post.title.section('-', 1, 1)));
  if (!post.phone.isEmpty()) setValueByKey("phone", post.phone);
  // The stored post does not say whether a private person or a merchant posts. So untick both boxes, and let the dealer
  // choose again. Exception: if the app knows that the dealer is a merchant, it has ticked and locked the box for
  // merchants, and bringBack() changes nothing.
  bringBack(WHO_POSTS, {});
  storedTitle_ = post.title;
  composedThen_ = composedTitle();
}

// If the dealer has edited brand, series, model or colour, the result contains all four fields, since together they
// describe one car.
QStringList CarForm::edits(const Edited<QStringList>& written) const {
  const size_t count = fields().size();
  const auto isTouched = [&](size_t place) {
    return written.isTouched([place](const QStringList& all) { return all.value(qsizetype(place)); });
  };
  const auto isOfCar = [&](size_t i) {
    return fields()[i] == colorItem_ || std::ranges::count(CASCADE, fields()[i]->param.parameterID);
  };
  bool isOtherCar = false;
  for (size_t i = 0; i < count; ++i) isOtherCar |= isOfCar(i) && isTouched(i);

  ParameterString values;
  for (size_t i = 0; i < count; ++i)
    if (isTouched(i) || (isOtherCar && isOfCar(i))) addEntry(values, *fields()[i]);
  if (isOtherCar) addCar(values);
  QStringList all{isOtherCar ? OTHER_CAR : "", values.text()};
  for (size_t i = 0; i < std::size(WRITTEN_KEYS); ++i)
    if (isTouched(count + i)) all << WRITTEN_KEYS[i] << getValueByKey(WRITTEN_KEYS[i]);
  return all;
}

void CarForm::takeEdits(const QStringList& edits) {
  if (edits.value(0) == OTHER_CAR) forgetBelow(CarParameter::BRAND);
  restore(edits.value(1));
  for (qsizetype i = 2; i + 1 < edits.size(); i += 2) bringBack(edits[i], edits[i + 1]);
}

}  // namespace velmora
