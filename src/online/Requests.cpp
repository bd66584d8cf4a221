#include "online/Requests.h"

#include "app/App.h"
#include "data/Folders.h"

namespace ImportExport::OfxImport {

QString RequestDate(const Date& date) {
  return QString::asprintf("%02d/%02d/%d", static_cast<int>(date.Month()), static_cast<int>(date.Day()),
                           static_cast<int>(date.Year()));
}

namespace {

// The error report shows all of it: what is long past goes.
FolderItem RequestLog() {
  constexpr int64_t MostBytes = 1'000'000;
  FolderItem log = Data::GetLogFolder().Child("ofxlog.txt");
  if (log.Length() > MostBytes) log.Delete();
  return log;
}

}  // namespace

int64_t Send(const OfxComponent& component, const std::function<int64_t()>& request, const QString& dateFormat) {
  component.Text("Config", "OFXDateFormat=" + dateFormat);
  component.Text("Config", QStringLiteral("DateFormat=MM/dd/yyyy hh:mm:ss a"));
  component.Text("Config", "OFXLog=" + RequestLog().AbsolutePath());
  const WaitCursor wait;
  App().Pause(50);  // what a closed or smaller window has uncovered is painted, before nothing is
  const int64_t status = component.Run(request);
  App().Pause(0);  // what the user pressed while nothing answered isn't meant for what comes next
  return status;
}

bool SendRequest(const OfxComponent& component, const QString& place, const std::function<int64_t()>& request) {
  if (Send(component, request) == 0) return true;
  App().ShowError("The following error occurred while connecting to your financial institution:\n\n" +
                      component.Text("GetLastError2"),
                  0, place);
  return false;
}

}  // namespace ImportExport::OfxImport
