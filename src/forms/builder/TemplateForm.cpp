/*
 * Turns a template into a tree of widgets and then reads, writes and checks their values. build()
 * walks the items depth first: the registry makes each part, setUp() applies its properties and
 * events, and a part with a description becomes a field before its children are built. Lookups by
 * key go through bindings_, while lookups by id, the checks and the published parameters go
 * through fields_. Both hold bare pointers to widgets that parts_ owns, so a part must stay in
 * parts_ as long as the form is used.
 */
#include "forms/builder/TemplateForm.h"

namespace velmora {

TemplateForm::TemplateForm() {
  setPercentWidth(100);
}

bool TemplateForm::build(const FormTemplate& source, const FormRegistry& registry, const UnitParams& descriptions) {
  separators_ = source.separators;
  return buildInto(*this, source.items, registry, descriptions);
}

bool TemplateForm::buildInto(Element& container, const std::vector<FormTemplate::Item>& items,
                             const FormRegistry& registry, const UnitParams& descriptions) {
  for (const FormTemplate::Item& item : items) {
    const auto maker = registry.find(item.type);
    if (maker == registry.end()) return false;
    const std::shared_ptr<FormPart> part = parts_.emplace_back(maker->second());
    if (!setUp(*part, item)) return false;
    container.addChild(std::dynamic_pointer_cast<Element>(part));

    auto* const field = dynamic_cast<IParm*>(part.get());
    // An empty id converts to 0, so the isEmpty() check below keeps a widget without an id from
    // taking a description stored under 0.
    const auto description = descriptions.find(part->id.toInt());
    if (field && !part->id.isEmpty() && description != descriptions.end()) {
      fields_.push_back(field);
      field->describeAs(*description);
    }
    // Items nested in a part that holds none are skipped without an error. Otherwise they become
    // children of this part's element, but still join the form's flat lists.
    if (part->holdsItems() && !buildInto(part->element(), item.items, registry, descriptions)) return false;
  }
  return true;
}

bool TemplateForm::setUp(FormPart& part, const FormTemplate::Item& item) {
  for (const auto& [key, value] : item.properties) part.setProperty(key, value);
  for (const auto& [key, value] : item.styles) part.setLook(key, value);
  for (const auto& [key, property] : item.dataKeys) bindings_[key].append({&part, property});

  QMap<QString, QString> eventKey;  // of several actions for one event type, the last one counts
  for (const auto& [type, action] : item.events) eventKey[type] = action;
  // Events on a part that has none make the template invalid, which ends the whole build.
  if (!eventKey.isEmpty() && !part.hasEvents()) return false;
  // The listener looks at onEvent only when an event arrives, so onEvent can also be set or
  // changed after build().
  for (const QString& type : eventKey.keys())
    part.element().addEventListener(type, bound([this, &part, action = eventKey[type]](EventObject& event) {
                                      if (onEvent) onEvent(part, action, event);
                                    }));
  return true;
}

IParm* TemplateForm::getItemByID(int id) const {
  const auto found = std::ranges::find(fields_, id, [](const IParm* field) { return field->param.parameterID; });
  return found == fields_.end() ? nullptr : *found;
}

QString TemplateForm::getValueByID(int id) const {
  const IParm* const field = getItemByID(id);
  return field ? field->defaultValue() : QString();
}

// Unlike getItemByID(), which stops at the first match, this sets every field with the id.
void TemplateForm::setValueByID(int id, const QString& value) {
  for (IParm* const field : fields_)
    if (field->param.parameterID == id) field->setDefaultValue(value);
}

FormPart* TemplateForm::getItemByKey(const QString& key) const {
  // A key gets into bindings_ only together with a binding, so the list of a key that is present
  // has a first element.
  return bindings_.contains(key) ? bindings_[key].first().part : nullptr;
}

QString TemplateForm::getValueByKey(const QString& key) const {
  QStringList values;
  for (const auto& [part, property] : bindings_.value(key)) values += part->property(property);
  // Two widgets with the values 3 and 5 give "3|5", or "3,5" if the template sets "," as the
  // separator of this key.
  return values.join(separators_.value(key, "|"));
}

void TemplateForm::setValueByKey(const QString& key, const QString& value) {
  if (FormPart* const part = getItemByKey(key)) part->setProperty(bindings_[key].first().property, value);
}

std::optional<TemplateForm::Objection> TemplateForm::judgeRegexs() {
  for (IParm* const field : fields_)
    if (const QString text = field->judgeWithRegexs(); !text.isEmpty()) return Objection{field, text};
  return std::nullopt;
}

ParameterString TemplateForm::parameters() const {
  ParameterString values;
  for (const IParm* const field : fields_)
    if (!field->isGlobal) values.add({field->param.parameterName, field->sendValue()});
  return values;
}

}  // namespace velmora
