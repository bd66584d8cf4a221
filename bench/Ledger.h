// A made-up household to measure on: 100,000 transactions of fifteen years in 20 accounts, with payees, categories,
// transfers, splits and a budget.
#pragma once

#include "base/FolderItem.h"

// The data file, made at the first call in a temporary folder that goes with the program.
FolderItem Ledger();
