#pragma once

#include "forms/builder/FormTemplate.h"
#include "forms/builder/IParm.h"
#include "forms/builder/ParameterString.h"
#include "forms/dictionary/DictionaryFormats.h"
#include "ui/component/Group.h"

namespace velmora {

// The widgets of a template, one below the other, and the ways to their values: by the id of a parameter, and by the
// data keys that the template gives. What is asked of an id or a key that it lacks is empty, or is not done.
class TemplateForm : public VGroup {
 public:
  struct Objection {
    IParm* field;
    QString text;
  };

  TemplateForm();

  // Once. A widget whose id has a description becomes a field. False at an item that the registry lacks, or that binds
  // events of a widget without any; what was built until then stays.
  [[nodiscard]] bool build(const FormTemplate& source, const FormRegistry& registry,
                           const UnitParams& descriptions = {});

  // A widget raised an event that the template binds to this action.
  std::function<void(FormPart& part, const QString& action, const EventObject& event)> onEvent;

  // Both in the template's order.
  const std::vector<std::shared_ptr<FormPart>>& parts() const { return parts_; }
  const std::vector<IParm*>& fields() const { return fields_; }

  IParm* getItemByID(int id) const;
  QString getValueByID(int id) const;  // as it is shown
  void setValueByID(int id, const QString& value);

  // A key reads as the values of all its widgets, and is written into the first.
  FormPart* getItemByKey(const QString& key) const;
  QString getValueByKey(const QString& key) const;
  void setValueByKey(const QString& key, const QString& value);

  // Of the first field whose value may not be published; the later ones are not asked.
  std::optional<Objection> judgeRegexs();
  // The names and values of the fields that are not sent apart.
  ParameterString parameters() const;

 private:
  struct Binding {
    FormPart* part;
    QString property;
  };

  bool buildInto(Element& container, const std::vector<FormTemplate::Item>& items, const FormRegistry& registry,
                 const UnitParams& descriptions);
  bool setUp(FormPart& part, const FormTemplate::Item& item);

  std::vector<std::shared_ptr<FormPart>> parts_;
  std::vector<IParm*> fields_;
  QHash<QString, QList<Binding>> bindings_;
  QHash<QString, QString> separators_;
};

}  // namespace velmora
