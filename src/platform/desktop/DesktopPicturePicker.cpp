#include "platform/desktop/DesktopPicturePicker.h"

#include <QtWidgets/QFileDialog>

#include "runtime/Guard.h"
#include "runtime/PictureFile.h"

namespace velmora {

void DesktopPicturePicker::choose(const QString& title, Answer answer) {
  QStringList endings;
  for (const char* const format : PictureFile::FORMATS) endings.append(QString("*.") + format);
  // The dialog would take a folder that is not there for the name of a file.
  const QString pictures = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
  const QString folder = QDir(pictures).exists() ? pictures : QDir::homePath();
  auto* const dialog = new QFileDialog(QApplication::activeWindow(), title, folder, "图片 (" + endings.join(' ') + ")");
  dialog->setAttribute(Qt::WA_DeleteOnClose);
  dialog->setFileMode(QFileDialog::ExistingFile);
  if (const QWidget* const window = QApplication::activeWindow())
    dialog->resize(window->width() * 9 / 10, window->height() * 6 / 10);
  QObject::connect(dialog, &QDialog::finished, [dialog, answer = std::move(answer)](int result) {
    PickedPicture picked;
    picked.outcome = result == QDialog::Accepted ? PickedPicture::PICTURE : PickedPicture::CANCELLED;
    if (result == QDialog::Accepted) picked.file = dialog->selectedFiles().value(0);
    guarded("picture", [&] { answer(picked); });
  });
  dialog->open();
}

}  // namespace velmora
