#pragma once

#include "car/form/CarPostEvents.h"
#include "forms/builder/TemplateForm.h"
#include "services/changes/Edited.h"

namespace velmora {

class ParmUploadImageComponent;

// The rows of a car post, and what is known of their meaning: what depends on brand, series and model, the title that
// is made of them, and how they go into a post or a draft and come back.
class CarForm : public TemplateForm {
 public:
  // False for a template that is broken.
  [[nodiscard]] bool setUp(const FormPlan& plan);
  // The blocks that must be filled in, or the others.
  void showSomeType(bool required);
  static bool isRequired(const Element& row);
  // Into those of its two fields that are empty.
  void offer(const PostContact& contact);
  // The first objection of a field, or that of the description.
  std::optional<Objection> validateParameters();
  ParmUploadImageComponent* licence() const;  // null without one

  // The field takes this one of these choices. When that changes it, all that depends on it is forgotten.
  void choose(IParm& field, const QList<UnitParaControlValues>& choices, const QString& value);
  // The server has told what depends on the present series or model.
  void takeDependents(int parentId, const UnitParams& dependents);
  bool knowsItsModel() const;

  // What its fields show. A photo stays the same while it is sent.
  QStringList entries() const;
  // The record with the form's values: as it is published, and as a draft keeps them.
  PublishData toPost(PublishData record) const { return filled(std::move(record), getPublicationData()); }
  PublishData toDraft(PublishData record) const;
  void initDataFromDraftBox(const PublishData& draft);
  void showPost(const StoredCarPost& post);
  // What he has touched here, for another form of the same template. The record begins with the entries().
  QStringList edits(const Edited<QStringList>& written) const;
  void takeEdits(const QStringList& edits);

 private:
  static void addEntry(ParameterString& values, const IParm& field);
  void addCar(ParameterString& values) const;
  void restore(const QString& values);
  void bringBack(const QString& key, const QString& value);
  void forgetBelow(int parentId);
  void setColors(int parameterID, const QList<UnitParaControlValues>& colors);
  void addAttributes(ParameterString& values) const;
  ParameterString getPublicationData() const;
  PublishData filled(PublishData record, const ParameterString& values) const;
  // Brand, series and model in one.
  QString carName() const;
  QString composedTitle() const;
  // A stored one stays as it is until something that it is made of has changed.
  QString getPostTitle() const;
  // What the dealer typed of this title, if it is one that the chosen car makes.
  std::optional<QString> freePartOf(const QString& title) const;

  IParm* colorItem_ = nullptr;
  QList<UnitParaControlValues> colorArr_;  // of any car
  QString storedTitle_, composedThen_;     // of the post that is edited
  QMap<int, QString> attributes_;          // what series and model say of the car, by parameter; no row shows them
};

}  // namespace velmora
