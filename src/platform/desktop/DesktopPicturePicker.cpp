#include "platform/desktop/DesktopPicturePicker.h"

#include <QtWidgets/QFileDialog>

#include "runtime/Guard.h"
#include "runtime/PictureFile.h"

namespace velmora {

void DesktopPicturePicker::choose(const QString& title, Answer answer) {
  QStringList endings;
  for (const char* const format : PictureFile::FORMATS) endings.append(QString("*.") + format);
  // Open the dialog in the folder of the last picture, or else in the system's folder for pictures. If this folder does
  // not exist, use the home folder: the dialog would take the name of a missing folder for the name of a file.
  static QString last;  // the folder of the last picture that was chosen
  QString folder = last.isEmpty() ? QStandardPaths::writableLocation(QStandardPaths::PicturesLocation) : last;
  if (!QDir(folder).exists()) folder = QDir::homePath();
  auto* const dialog = new QFileDialog(QApplication::activeWindow(), title, folder, "图片 (" + endings.join(' ') + ")");
  dialog->setAttribute(Qt::WA_DeleteOnClose);
  dialog->setFileMode(QFileDialog::ExistingFile);
  if (const QWidget* const window = QApplication::activeWindow())
    dialog->resize(window->width() * 9 / 10, window->height() * 6 / 10);
  QObject::connect(dialog, &QDialog::finished, [dialog, answer = std::move(answer)](int result) {
    PickedPicture picked;
    picked.outcome = result == QDialog::Accepted ? PickedPicture::PICTURE : PickedPicture::CANCELLED;
    if (result == QDialog::Accepted) picked.file = dialog->selectedFiles().value(0);
    if (!picked.file.isEmpty()) last = QFileInfo(picked.file).path();
    guarded("picture", [&] { answer(picked); });
  });
  dialog->open();
}

}  // namespace velmora
