#pragma once

#include "car/form/CarPostEvents.h"
#include "forms/builder/TemplateForm.h"
#include "services/changes/Edited.h"

namespace velmora {

class ParmUploadImageComponent;

// The fields of the form for a car post, which come from the server's template. To add a field, see "Add a field to a
// post form" in docs/howto.md. This class composes the post's title, and converts the values to and from posts and
// drafts.
class CarForm : public TemplateForm {
 public:
  // Returns false if the form cannot be built, for example because the template names an unknown widget.
  [[nodiscard]] bool setUp(const FormPlan& plan);
  // Shows only the blocks that must be filled in, or only the others.
  void showSomeType(bool required);
  static bool isRequired(const Element& row);
  // Fills in the name and the phone where these fields are empty.
  void offer(const PostContact& contact);
  // Returns a field with an invalid value, and the text for the dealer; nullopt if there is none.
  std::optional<Objection> validateParameters();
  ParmUploadImageComponent* licence() const;  // the field for the photo of the vehicle licence; null if there is none

  // Sets the field's choices, and selects one. If that changes the field's value, fields that depend on it are cleared:
  // a new brand, for example, clears the series and the model.
  void choose(IParm& field, const QList<UnitParaControlValues>& choices, const QString& value);
  // Stores the hidden properties that the server has sent for the selected series or model, and the model's colours.
  // `parentId` is SERIES or MODEL; for BRAND, nothing is stored.
  void takeDependents(int parentId, const UnitParams& dependents);
  bool knowsItsModel() const;

  // Returns the values of all fields. Compare them later to find out what was edited. A photo from the device is named
  // by its local file, so that uploading it does not count as an edit.
  QStringList entries() const;
  // Both return `record` with the form's values: toPost() in the site's format, toDraft() in the format of drafts.
  PublishData toPost(PublishData record) const { return filled(std::move(record), getPublicationData()); }
  PublishData toDraft(PublishData record) const;
  void initDataFromDraftBox(const PublishData& draft);
  void showPost(const StoredCarPost& post);
  // Returns the dealer's edits, so that takeEdits() can repeat them in another form with the same template. `written`
  // knows the values before and after the edits, as lists that begin with the result of entries(). Further values in
  // these lists, such as the photos, are ignored.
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
  // Returns brand, series and model as one text.
  QString carName() const;
  QString composedTitle() const;
  // Returns the title to publish, composed of the car's name and the dealer's own text. An edited post keeps its title
  // on the site unless the dealer has changed one of these.
  QString getPostTitle() const;
  // Returns what the dealer typed, from a title like "<car>-<typed text>"; empty if the title is only the car's name.
  // Returns nullopt if the title has another form or names another car than the selected one.
  std::optional<QString> freePartOf(const QString& title) const;

  IParm* colorItem_ = nullptr;
  QList<UnitParaControlValues> colorArr_;  // the colours that any car can have
  // `storedTitle_` is the edited post's title on the site. `composedThen_` is what composedTitle() returned before any
  // edit. If composedTitle() returns another text now, that text becomes the title. Both members are empty for a new
  // post.
  QString storedTitle_, composedThen_;
  QMap<int, QString> attributes_;  // hidden properties of the chosen series and model, by parameter id
};

}  // namespace velmora
