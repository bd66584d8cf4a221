// What a new reminder takes from a transaction.
#pragma once

#include "data/Transactions.h"

namespace UI {

// The transaction as a reminder would record it again. A reminder belongs to no investment account: a deposit or
// withdrawal there is taken from its other end. None for what else such an account has.
std::optional<Data::Transaction> ReminderSource(int64_t transactionId);

}  // namespace UI
