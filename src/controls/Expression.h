// Arithmetic as it is typed into an amount field: + - * / ^ and any brackets, numbers in the system's format.
#pragma once

// None when the text can't be worked out or the result is not finite.
std::optional<double> Evaluate(const QString& expression);
