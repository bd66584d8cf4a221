#include "online/Requests.h"

#include "app/App.h"
#include "data/Folders.h"

namespace ImportExport::OfxImport {

QString RequestDate(const Date& date) {
  return QString::asprintf("%02d/%02d/%d", static_cast<int>(date.Month()), static_cast<int>(date.Day()),
                           static_cast<int>(date.Year()));
}

int64_t Send(const OfxComponent& component, const std::function<int64_t()>& request, const QString& dateFormat) {
  component.Text("Config", "OFXDateFormat=" + dateFormat);
  component.Text("Config", QStringLiteral("DateFormat=MM/dd/yyyy hh:mm:ss a"));
  component.Text("Config", "OFXLog=" + Data::GetLogFolder().Child("ofxlog.txt").AbsolutePath());
  const WaitCursor wait;
  App().PaintPending();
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
