#pragma once

#include "engine/core/Precompiled.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
