#pragma once

#include "forms/builder/TemplateForm.h"
#include "forms/publication/ParameterKey.h"
#include "posting/form/PostFormEvents.h"

namespace velmora {

// The fields of the form for a house post. They can be filled in from a draft, and returned as a post or a draft.
class ListingForm : public TemplateForm {
 public:
  ListingForm(int cateID, bool isVipPost);

  // Returns false if the template is broken.
  [[nodiscard]] bool setUp(const PostFormPlan& plan);
  // Fills in the contact's name and phone, but replaces nothing that the merchant has entered.
  void offer(const PostContact& contact);

  // A parameter that the category lacks is always empty, and setting it does nothing.
  bool has(const ParameterKey& key) const { return key.idIn(cateID_).has_value(); }
  QString valueOf(const ParameterKey& key) const;
  void setValueOf(const ParameterKey& key, const QString& value);

  const PostArea& area() const { return area_; }
  void setArea(const PostArea& area, const QString& between = {});
  // Returns the id of the smallest known place: the business area, else the district, else the city.
  int localityIn(int cityId) const;

  // Compose texts of the post from other fields, since the merchant types neither title nor description:
  // - setInfoTitle(): the title of a home, for example from the community and the number of rooms, and a short
  //   description
  // - setBSSInfoTitle(): the same for an office, a shop or a plant
  // - setInfoDescription(): a longer description of a home
  // - setInfoGuanggao(): the advertising sentence
  void setInfoTitle();
  void setBSSInfoTitle();
  void setInfoDescription();
  void setInfoGuanggao();

  // Return `record` with the form's values, to publish it or to store it as a draft. initDataFromDraftBox() fills in
  // the form from such a draft.
  PublishData toPost(PublishData record) const { return filled(std::move(record), getPublicationData()); }
  PublishData toDraft(PublishData record) const;
  void initDataFromDraftBox(const PublishData& draft);

 private:
  ParameterString getPublicationData() const;
  PublishData filled(PublishData record, const ParameterString& values) const;
  void setTitle(const QString& title);
  // Returns the value followed by the text `behind`; an empty text if there is no value.
  QString phrase(const ParameterKey& key, const QString& behind) const;
  QString getHouseIntroduction() const;
  QString getRoomIntoduction() const;
  bool isHome() const { return has(IPARM_huxingshi); }

  const int cateID_;
  const bool isVipPost_;
  QString offeredPhone_;
  PostArea area_;
};

}  // namespace velmora
