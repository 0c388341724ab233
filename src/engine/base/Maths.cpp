#include "engine/base/Maths.h"
