#pragma once

#include <GL/glu.h>
