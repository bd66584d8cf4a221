// As for the program, with the test library.
#pragma once

#include <gtest/gtest.h>

#include "framework/Precompiled.h"
