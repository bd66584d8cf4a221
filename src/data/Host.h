// What the data files need of the program that works with them. The program derives from Host and is found as
// Program(); so a file can be opened, saved and archived without a window.
#pragma once

namespace Data {

class Host {
 public:
  // The place names where the failure was met: "UpdateSafe", "FileBackup".
  virtual void ShowError(const QString& message, int64_t code, const QString& place) = 0;
  virtual std::optional<QString> AskPassword(const QString& fileName) = 0;  // none when the user gives up
  virtual void Tell(const QString& message, const QString& title = {}) = 0;
  virtual bool Ask(const QString& question, const QString& title) = 0;  // yes or no
  virtual QString ChosenBackupFolder() const = 0;

 protected:
  Host();
  ~Host();
};

Host& Program();

}  // namespace Data
