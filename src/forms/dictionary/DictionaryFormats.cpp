/*
 * Reads category lists from XML, and converts localities and parameters to JSON and back. Each
 * textOf() writes the keys that localitiesOf() or parametersOf() reads, so a key must be changed
 * on both sides, and texts stored with the old key would then lose that value. The JSON readers
 * refuse a text that is not a list, but merely skip items in it that are not objects.
 */
#include "forms/dictionary/DictionaryFormats.h"

#include <pugixml.hpp>

#include "utils/JSONUtil.h"
#include "utils/Json.h"

namespace velmora::DictionaryFormats {
namespace {

QString childText(pugi::xml_node node, const char* name) {
  return QString::fromUtf8(node.child_value(name)).trimmed();
}

// True only for an element that is present but blank: a cid of nothing but spaces counts, a
// missing cid does not.
bool hasEmpty(pugi::xml_node node, const char* name) {
  return node.child(name) && childText(node, name).isEmpty();
}

std::shared_ptr<PublicationTypeData> categoryOf(pugi::xml_node node) {
  const auto category = std::make_shared<PublicationTypeData>(
      PublicationTypeData{childText(node, "cname"), childText(node, "cversion"), childText(node, "cid").toInt()});
  // Child categories are read one level deep and take over the cateID of their parent.
  for (const pugi::xml_node child : node.children("childCategory")) {
    const PublicationTypeData kind{.type = childText(child, "cname"),
                                   .version = childText(child, "cversion"),
                                   .cateID = category->cateID,
                                   .des = childText(child, "ctype"),
                                   .hasParentNode = true};
    // This is stricter than hasEmpty(): a child is also dropped if its name or version is missing
    // altogether.
    if (!kind.type.isEmpty() && !kind.version.isEmpty())
      category->childTypes.push_back(std::make_shared<PublicationTypeData>(kind));
  }
  return category;
}

QList<Json> objectsOf(const Json& list) {
  QList<Json> objects = list.items();
  objects.removeIf([](const Json& item) { return !item.isObject(); });
  return objects;
}

// Keeps a null text apart from an empty one. QJsonValue would turn a null QString into an empty
// string, so null has to be written explicitly.
QJsonValue textOrNull(const QString& text) {
  return text.isNull() ? QJsonValue() : QJsonValue(text);
}

QJsonObject jsonOf(const UnitParam& parameter) {
  QJsonArray rules, choices;
  for (const UnitParameterRegex& rule : parameter.unitParameterRegexs)
    rules.append(QJsonObject{{"regexText", textOrNull(rule.regexText)}, {"errorText", textOrNull(rule.errorText)}});
  for (const UnitParaControlValues& choice : parameter.paraControlValuess)
    choices.append(QJsonObject{{"paraInstanceID", choice.paraInstanceID},
                               {"value", textOrNull(choice.value)},
                               {"text", textOrNull(choice.text)}});
  // The length is unsigned, so it is widened to qint64: 3000000000 stays positive, where an int
  // would overflow.
  return {{"parameterID", parameter.parameterID},
          {"cateID", parameter.cateID},
          {"parameterName", textOrNull(parameter.parameterName)},
          {"valueType", textOrNull(parameter.valueType)},
          {"length", qint64(parameter.length)},
          {"defaultValue", textOrNull(parameter.defaultValue)},
          {"isNull", parameter.isNull},
          {"createControlType", textOrNull(parameter.createControlType)},
          {"describe", textOrNull(parameter.describe)},
          {"unitParameterRegexs", rules},
          {"paraControlValuess", choices}};
}

UnitParam parameterOf(const Json& json) {
  UnitParam parameter;
  parameter.parameterID = json["parameterID"].toInt();
  parameter.cateID = json["cateID"].toInt();
  parameter.parameterName = json["parameterName"].text();
  parameter.valueType = json["valueType"].text();
  // Read as a whole number because the length can exceed the range of int; without a usable number
  // it becomes 0.
  parameter.length = quint32(json["length"].wholeNumber().value_or(0));
  parameter.defaultValue = json["defaultValue"].text();
  parameter.isNull = json["isNull"].toInt();
  parameter.createControlType = json["createControlType"].text();
  parameter.describe = json["describe"].text();
  for (const Json& rule : objectsOf(json["unitParameterRegexs"]))
    parameter.unitParameterRegexs.append({rule["regexText"].text(), rule["errorText"].text()});
  // The values fill the struct by position, so their order here must follow the order of its
  // members.
  for (const Json& choice : objectsOf(json["paraControlValuess"]))
    parameter.paraControlValuess.append(
        {choice["paraInstanceID"].toInt(), choice["value"].text(), choice["text"].text()});
  return parameter;
}

}  // namespace

std::optional<PublicationTypes> categoriesOf(const QString& document) {
  pugi::xml_document xml;
  if (!xml.load_string(document.toUtf8())) return std::nullopt;
  PublicationTypes categories;
  for (const pugi::xml_node node : xml.child("public").children("category"))
    if (!hasEmpty(node, "cname") && !hasEmpty(node, "cversion") && !hasEmpty(node, "cid"))
      categories.push_back(categoryOf(node));
  // Well-formed XML of another kind, without a "public" root or usable categories, gets past the
  // parser and is refused here. DictionaryLoader relies on this to recognise foreign pages.
  if (categories.empty()) return std::nullopt;
  return categories;
}

// For no localities the text must equal EMPTY_LIST, because DictionaryManager compares with it to
// decide whether to store the answer.
QString textOf(const QList<DispLocal>& localities) {
  QJsonArray list;
  for (const DispLocal& place : localities)
    list.append(
        QJsonObject{{"displocal_id", place.displocal_id}, {"displocal_name", textOrNull(place.displocal_name)}});
  return JSONUtil::encode(list);
}

std::optional<std::vector<DispLocal>> localitiesOf(const QString& text) {
  const Json list = Json::parse(text);
  // An empty list is valid and gives an empty vector, so a place without children is not taken for
  // a failure.
  if (!list.isList()) return std::nullopt;
  std::vector<DispLocal> localities;
  for (const Json& place : objectsOf(list))
    localities.push_back({place["displocal_id"].toInt(), place["displocal_name"].text()});
  return localities;
}

QString textOf(const QList<UnitParam>& parameters) {
  QJsonArray list;
  for (const UnitParam& parameter : parameters) list.append(jsonOf(parameter));
  return JSONUtil::encode(list);
}

std::optional<UnitParams> parametersOf(const QString& text) {
  const Json list = Json::parse(text);
  if (!list.isList()) return std::nullopt;
  UnitParams parameters;
  // If an id occurs twice, the later object replaces the earlier one, and the map sorts by id:
  // objects with the ids 7, 3, 7 give two entries, first 3, then 7 with the data of the last
  // object.
  for (const Json& json : objectsOf(list)) parameters[json["parameterID"].toInt()] = parameterOf(json);
  return parameters;
}

}  // namespace velmora::DictionaryFormats
