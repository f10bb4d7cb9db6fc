#pragma once

#include "text/RichText.h"

namespace velmora {

// Shows the codes of emoticons in a text as pictures.
class Faces : public TextPictures {
 public:
  static const Faces& instance();

  std::vector<Code> codesIn(QStringView text) const override;
  QImage picture(const QString& code) const override;
};

}  // namespace velmora
