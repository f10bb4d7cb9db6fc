#pragma once

#include "forms/builder/FormTemplate.h"
#include "forms/builder/IParm.h"
#include "forms/builder/ParameterString.h"
#include "forms/dictionary/DictionaryFormats.h"
#include "ui/component/Group.h"

namespace velmora {

// A form that is built from a template of the server. Its values are found by the id of a parameter, or by a key from
// the template. For an unknown id or key, getters return an empty text or null, and setters do nothing.
class TemplateForm : public VGroup {
 public:
  struct Objection {
    IParm* field;
    QString text;
  };

  TemplateForm();

  // Creates the widgets; call it once. A widget becomes one of the fields() only if its id is in `descriptions`.
  // Returns false, and leaves the form incomplete, if the template is invalid, for example if it names a widget that is
  // not in `registry`.
  [[nodiscard]] bool build(const FormTemplate& source, const FormRegistry& registry,
                           const UnitParams& descriptions = {});

  // Called when a widget has sent an event to which the template binds `action`.
  std::function<void(FormPart& part, const QString& action, const EventObject& event)> onEvent;

  // parts() returns all widgets, fields() only those that have a description; both in the template's order.
  const std::vector<std::shared_ptr<FormPart>>& parts() const { return parts_; }
  const std::vector<IParm*>& fields() const { return fields_; }

  IParm* getItemByID(int id) const;
  QString getValueByID(int id) const;  // for a choice, the shown text, not the published value
  void setValueByID(int id, const QString& value);

  // Several widgets can share a key: reading joins the values of all, writing sets only the first one.
  FormPart* getItemByKey(const QString& key) const;
  QString getValueByKey(const QString& key) const;
  void setValueByKey(const QString& key, const QString& value);

  // Returns the first field with an error that must be corrected before publishing; nullopt if there is none. The
  // fields after it are not checked, and so not marked as wrong.
  std::optional<Objection> judgeRegexs();
  // Returns the names and published values of the fields, without those that are sent separately (isGlobal).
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
