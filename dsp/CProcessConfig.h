#pragma once

namespace Vantor::Audio::DSP {

/// What a filter is initialised for.
struct CProcessConfig {
    /// Puts every input at its default. Off for who loads a preset next.
    bool applyDefaults = false;
    /// The longest block in samples; below 1 while the host has not told it.
    int blockSize = -1;
    /// How many variation blocks for each kind of input will come with a block.
    int paramBlocks = 1;
    /// Which of the filter's alternative configurations to use; -1 is the main one.
    int ioConfigIndex = -1;
    /// How many inputs and outputs are connected; -1 is all of them.
    int inputs = -1;
    int outputs = -1;
};

} // namespace Vantor::Audio::DSP
