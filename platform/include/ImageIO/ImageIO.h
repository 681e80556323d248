#pragma once

#include <ImageIO/CGImageSource.h>
