#pragma once

#include <ApplicationServices/ApplicationServices.h>
#include <Carbon/HIShape.h>
