#pragma once

#include "forms/builder/TemplateForm.h"
#include "forms/publication/ParameterKey.h"
#include "posting/form/PostFormEvents.h"

namespace velmora {

// The rows of a house post, and what is known of their meaning: where the post lies, the texts that are composed from
// them, and how they go into a draft and come back.
class ListingForm : public TemplateForm {
 public:
  ListingForm(int cateID, bool isVipPost);

  // False for a template that is broken.
  [[nodiscard]] bool setUp(const PostFormPlan& plan);
  // Into those of its two fields that are empty. A newer phone number also takes the place of the one offered before.
  void offer(const PostContact& contact);

  // A key that the category lacks is empty, and takes nothing.
  bool has(const ParameterKey& key) const { return key.idIn(cateID_).has_value(); }
  QString valueOf(const ParameterKey& key) const;
  void setValueOf(const ParameterKey& key, const QString& value);

  const PostArea& area() const { return area_; }
  void setArea(const PostArea& area, const QString& between = {});
  // The narrowest place that is known.
  int localityIn(int cityId) const;

  // The merchant types neither title nor description.
  void setInfoTitle();
  void setBSSInfoTitle();
  void setInfoDescription();
  void setInfoGuanggao();

  // The record with the form's values: as it is published, and with what only a draft keeps.
  PublishData toPost(PublishData record) const { return filled(std::move(record), getPublicationData()); }
  PublishData toDraft(PublishData record) const;
  void initDataFromDraftBox(const PublishData& draft);

 private:
  ParameterString getPublicationData() const;
  PublishData filled(PublishData record, const ParameterString& values) const;
  void setTitle(const QString& title);
  // The value and the text behind it; nothing without a value.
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
