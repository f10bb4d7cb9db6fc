#pragma once

#include "forms/builder/FormTemplate.h"
#include "mvc/BeanBase.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// The job forms, by the number in the name of their template.
enum class JobTemplet { PUBLISH = 10, EDIT = 20 };

// Finds the templates of the job forms: in its memory, else on the device, else on the server. It takes none that a
// form cannot be built from, and keeps what it has taken for the rest of the run.
class PublishManager : public AbstractModel {
 public:
  void loadTemplet(JobTemplet which, const Reply<FormTemplate>& reply);

 private:
  bool take(JobTemplet which, const pugi::xml_document* document);

  std::map<JobTemplet, FormTemplate> templetDictionay;
  PlainCalls web_;
};

}  // namespace velmora
