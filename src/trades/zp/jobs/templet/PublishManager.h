#pragma once

#include "forms/builder/FormTemplate.h"
#include "mvc/BeanBase.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// The job forms. Each value is the number in the file name of the form's template.
enum class JobTemplet { PUBLISH = 10, EDIT = 20 };

// Loads the templates, which define the fields of the job forms. The server is asked only if this device has no usable
// template of the version that the app expects. A template that no form can be built from is rejected.
class PublishManager : public AbstractModel {
 public:
  void loadTemplet(JobTemplet which, const Reply<FormTemplate>& reply);

 private:
  bool take(JobTemplet which, const pugi::xml_document* document);

  std::map<JobTemplet, FormTemplate> templetDictionay;
  PlainCalls web_;
};

}  // namespace velmora
