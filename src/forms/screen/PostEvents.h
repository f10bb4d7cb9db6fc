#pragma once

#include "forms/builder/FormTemplate.h"
#include "forms/dictionary/DictionaryFormats.h"
#include "model/PublishData.h"
#include "mvc/Request.h"

namespace velmora {

// What a form is built from.
struct FormPlan {
  static constexpr int DEADLINE_MS = 100'000;  // the slowest dictionary, and then the template

  FormTemplate templet;
  UnitParams descriptions;
};

// Whom customers call.
struct PostContact {
  QString name, phone;
};

namespace PostEvents {
// It takes the place of the draft with the same msgId, and needs no line.
inline constexpr Request<PublishData> SAVE_TO_DRAFT{"saveToDraft"};
}  // namespace PostEvents

}  // namespace velmora
