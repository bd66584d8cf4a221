#include "exchange/Duplicates.h"

#include "app/App.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "ui/OpenWindow.h"

namespace ImportExport {

void OfferDuplicates(Window& parent, int64_t accountId, const std::vector<int64_t>& newTransactionIds) {
  const auto duplicates = Data::FindDuplicates(*App().MainDatabase, accountId, newTransactionIds);
  if (duplicates.empty()) return;
  Application::Pause(0);  // what was pressed during the import is no answer
  UI::OpenWindow(Make<DuplicateTransactionsWindow>(accountId, duplicates), true, false, Ref<Window>(&parent));
}

}  // namespace ImportExport
