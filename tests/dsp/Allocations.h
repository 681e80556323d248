#pragma once

/// How often the calling thread took memory from the heap so far.
long CountAllocations();
