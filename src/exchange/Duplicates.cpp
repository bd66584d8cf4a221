#include "exchange/Duplicates.h"

namespace ImportExport {

// Nothing is compared yet: all of them stay.
void OfferDuplicates(Window&, int64_t, const std::vector<int64_t>&) {}

}  // namespace ImportExport
