// What nearly every source includes: compiled once for all of them. Rarer Qt headers are included where they are used.
#pragma once

#include <QByteArray>
#include <QCoreApplication>
#include <QDate>
#include <QFile>
#include <QLocale>
#include <QPointer>
#include <QString>
#include <QStringList>
#include <QTimer>

#include <algorithm>
#include <cmath>
#include <compare>
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>
