/*
 * Connects the car catalogue with the form for car posts, in both directions. The constructor
 * writes the catalogue's choices into the shared lists of FormFields, which must already describe
 * the fields of the category, and remembers the ids of the parameters by name. carOf() and
 * parametersOf() translate between parameters and a car, and forEditing() uses the ids and carOf()
 * to prepare a stored post for the form. A car points into the static catalogue and owns none of
 * its entries.
 */
#include "localserver/car/CarFields.h"

#include <QtCore/QRegularExpression>

#include "localserver/posts/FormFields.h"

namespace localserver {
namespace {

struct CarField {
  int id;
  const char* name;
};
constexpr CarField BRAND{5866, "brand"}, SERIES{5867, "chexi"}, MODEL{5868, "carchexing"};
constexpr CarField COLOUR{4917, "cheshenyanse"}, MODEL_COLOUR{6810, "chexingyanse"};
constexpr CarField BODY{2539, "ObjectType"}, ORIGIN{5870, "madein"}, ALIAS{6808, "chexibieming"};
constexpr CarField DISPLACEMENT{5871, "displacement"}, GEARBOX{5872, "gearbox"}, STOCK_NUMBER{5880, "kucheid"};
constexpr int FIRST_COLOUR = 6101;

struct CarOption {
  int id;
  QString value, text;
};
using CarOptions = QList<CarOption>;
// Form fields that follow from the chosen series or model, with their values.
using CarFacts = QList<std::pair<CarField, QString>>;

template <class Entry>
CarOption optionOf(const Entry& entry) {
  return {entry.id, QString::number(entry.value), entry.name};
}

template <class Entry>
CarOptions optionsOf(const QList<Entry>& entries) {
  CarOptions options;
  for (const Entry& entry : entries) options += optionOf(entry);
  return options;
}

template <class Entry>
const Entry* withValue(const QList<Entry>& entries, const QString& value) {
  // A missing value, or text that is no number, becomes 0, which no entry has, so the result is
  // null.
  const auto found = std::ranges::find(entries, value.toInt(), &Entry::value);
  return found == entries.end() ? nullptr : &*found;
}

CarOptions colourOptions(const QStringList& colours) {
  CarOptions options;
  for (const QString& colour : colours) {
    // The first colour gets 6101, the third 6103. A colour outside the catalogue has index -1 and
    // gets 6100, which carOf() reads back as an empty colour.
    const int id = FIRST_COLOUR + int(CarCatalogue::colours().indexOf(colour));
    options += CarOption{id, QString::number(id), colour};
  }
  return options;
}

CarFacts factsOf(const CarCatalogue::Brand& brand, const CarCatalogue::Series& series) {
  // Bodies count from 0 in the catalogue but from 1 in the form: a hatchback is "1", a van "4".
  return {{BODY, QString::number(series.body + 1)}, {ORIGIN, brand.isImported ? "2" : "1"}, {ALIAS, series.name}};
}

CarFacts factsOf(const CarCatalogue::Model& model) {
  return {{DISPLACEMENT, model.displacement}, {GEARBOX, model.gearbox}, {STOCK_NUMBER, QString::number(model.id)}};
}

// Returns the options as JSON. The default keys are those in the lists of a form; a stored post has other ones.
QJsonArray jsonOf(const CarOptions& options, const char* idKey = "paraInstanceID", const char* valueKey = "value") {
  QJsonArray list;
  for (const auto& [id, value, text] : options) list += QJsonObject{{idKey, id}, {valueKey, value}, {"text", text}};
  return list;
}

QJsonArray dependentsOf(const CarField& listed, const CarOptions& options, const CarFacts& facts = {}) {
  QJsonArray fields;
  const auto add = [&](const CarField& field, const CarOptions& choices) {
    fields +=
        QJsonObject{{"parameterID", field.id}, {"parameterName", field.name}, {"paraControlValuess", jsonOf(choices)}};
  };
  add(listed, options);
  // A fact becomes a list with a single choice, which has the id of its field, and the value as
  // its text.
  for (const auto& [field, value] : facts) add(field, {{field.id, value, value}});
  return fields;
}

// Returns the form fields that depend on a choice in another field. For example, the list of series depends on the
// brand. The keys are "FIELD/CHOICE", as in FormFields::lists.
const QJsonObject& listsByChoice() {
  static const QJsonObject all = [] {
    QJsonObject lists;
    const auto below = [&](const CarField& field, const QString& choice) {
      // Gives a reference into the object, to be assigned at once: a later insertion may
      // invalidate it.
      return lists[QString::number(field.id) + '/' + choice];
    };
    for (const auto& brand : CarCatalogue::brands()) {
      // Brands and series are keyed by name, models by id: "5866/傲雪", but "5868/410003". Two
      // brands of one name would overwrite each other's list.
      below(BRAND, brand.name) = dependentsOf(SERIES, optionsOf(brand.series));
      for (const auto& series : brand.series) {
        below(SERIES, series.name) = dependentsOf(MODEL, optionsOf(series.models), factsOf(brand, series));
        for (const auto& model : series.models)
          below(MODEL, QString::number(model.id)) =
              dependentsOf(MODEL_COLOUR, colourOptions(model.colours), factsOf(model));
      }
    }
    return lists;
  }();
  return all;
}

QString numberIn(const QString& text) {
  // Takes the first number: "5.8万元" gives "5.8". Text without a number gives an empty string.
  return QRegularExpression("[\\d.]+").match(text).captured();
}

}  // namespace

CarFields::CarFields(World& world) {
  QJsonObject& lists = world.get<FormFields>().lists;
  const QString category = QString::number(CarStock::CATEGORY);
  QJsonArray fields;
  for (const QJsonValue& described : lists.value(category).toArray()) {
    // This is a copy, so the finished fields must be put back into the lists after the loop.
    QJsonObject field = described.toObject();
    const int id = ids_[field["parameterName"].toString()] = field["parameterID"].toInt();
    if (id == BRAND.id) field["paraControlValuess"] = jsonOf(optionsOf(CarCatalogue::brands()));
    if (id == COLOUR.id) field["paraControlValuess"] = jsonOf(colourOptions(CarCatalogue::colours()));
    fields += field;
  }
  lists[category] = fields;
  // These fields come with the choice of a series or model. forEditing() drops names without an
  // id, so theirs are entered here.
  for (const CarField& field : {MODEL_COLOUR, BODY, ORIGIN, ALIAS, DISPLACEMENT, GEARBOX, STOCK_NUMBER})
    ids_[field.name] = field.id;

  const QJsonObject& byChoice = listsByChoice();
  for (auto list = byChoice.begin(); list != byChoice.end(); ++list) lists[list.key()] = *list;
}

CarOnSale CarFields::carOf(const Values& parameters) {
  // The colour from the model's own list goes before the general one. 6103 means index 2; a number
  // outside the list gives an empty colour.
  const int colour = parameters.value(MODEL_COLOUR.name, parameters[COLOUR.name]).toInt();
  CarOnSale car{.title = {},
                .price = parameters["minprice"] + "万元",
                .colour = colour < FIRST_COLOUR ? QString() : CarCatalogue::colours().value(colour - FIRST_COLOUR),
                .distance = parameters["rundistance"] + "万公里",
                .registered = parameters["shangpaishijian"].left(4) + "年"};
  const auto* const brand = withValue(CarCatalogue::brands(), parameters[BRAND.name]);
  const auto* const series = brand ? withValue(brand->series, parameters[SERIES.name]) : nullptr;
  car.model = series ? withValue(series->models, parameters[MODEL.name]) : nullptr;
  // Brand and series are set together with the model, so callers need to test the model alone.
  if (car.model) std::tie(car.brand, car.series) = std::pair(brand, series);
  return car;
}

CarFields::Values CarFields::parametersOf(const CarOnSale& car) {
  // A car keeps the year of its registration but no month, so a fixed one is filled in: "2019年"
  // becomes "201906".
  Values parameters{{"minprice", numberIn(car.price)},
                    {"rundistance", numberIn(car.distance)},
                    {"shangpaishijian", numberIn(car.registered) + "06"},
                    {(car.model ? MODEL_COLOUR : COLOUR).name, colourOptions({car.colour}).first().value}};
  // Without a model, brand and series may be null, so the lines below must not run.
  if (!car.model) return parameters;
  parameters[BRAND.name] = optionOf(*car.brand).value;
  parameters[SERIES.name] = optionOf(*car.series).value;
  parameters[MODEL.name] = optionOf(*car.model).value;
  for (const auto& [field, value] : factsOf(*car.brand, *car.series) + factsOf(*car.model))
    parameters[field.name] = value;
  return parameters;
}

QJsonObject CarFields::forEditing(const Values& parameters) const {
  QJsonArray params;
  // Parameters without a known id and empty ones are left out.
  for (const auto& [name, value] : parameters.asKeyValueRange())
    if (ids_.contains(name) && !value.isEmpty()) params += QJsonObject{{"I", ids_[name]}, {"V", value}};
  QJsonObject post{{"params", params}};
  if (const CarOnSale car = carOf(parameters); car.model) {
    post["paramsAdditional"] = jsonOf({optionOf(*car.brand), optionOf(*car.series), optionOf(*car.model)}, "I", "V");
    post["paraControlValuess"] = jsonOf(colourOptions(car.model->colours), "I", "V");
  }
  return post;
}

}  // namespace localserver
