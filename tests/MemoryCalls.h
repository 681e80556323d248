#pragma once

/// How often the calling thread has allocated or freed an object so far. What belongs to the audio
/// thread must not add to it.
int GetMemoryCalls();
