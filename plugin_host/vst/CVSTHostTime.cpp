#include "plugin_host/vst/CVSTHostTime.h"

#include "dsp/ITransportInfo.h"
#include "foundation/Core/Numbers.h"

#include <cmath>
#include <iterator>

namespace Vantor::Audio::VSTHost {
namespace {

constexpr double kDefaultTempo = 100;
constexpr int kDefaultMeter = 4;
constexpr int kSubframes = 80;

/// By the transport's code, from 1 on.
constexpr VstSmpteFrameRate kFrameRates[] = {
    kVstSmpte24fps,  kVstSmpte25fps,  kVstSmpte2997fps, kVstSmpte2997dfps, kVstSmpte30fps,
    kVstSmpte30dfps, kVstSmpte239fps, kVstSmpte249fps,  kVstSmpte599fps,   kVstSmpte60fps};

} // namespace

void CVSTHostTime::Reset(double sampleRate) {
    info_ = {};
    info_.sampleRate = sampleRate;
    info_.tempo = kDefaultTempo;
    info_.timeSigNumerator = info_.timeSigDenominator = kDefaultMeter;
    info_.flags = kVstNanosValid | kVstPpqPosValid | kVstBarsValid;
    ReadClock();
}

void CVSTHostTime::Update(const DSP::ITransportInfo& transport, double sampleRate) {
    info_.sampleRate = sampleRate;
    info_.samplePos = static_cast<double>(transport.GetSamplePosition());
    info_.ppqPos = transport.GetPPQPosition();
    info_.barStartPos = transport.GetBarStartPosition();
    ReadState(transport);
    ReadMeter(transport);
    ReadFrames(transport);
    ReadClock();
}

void CVSTHostTime::Advance(int samples) {
    SetFlags(kVstTransportChanged, false);
    if (!(info_.flags & kVstTransportPlaying)) return;
    info_.samplePos += samples;
    if (!(info_.flags & kVstTempoValid)) return;
    info_.ppqPos += samples / info_.sampleRate * info_.tempo / 60;
    const double bar = 4.0 * info_.timeSigNumerator / info_.timeSigDenominator;
    const double bars = std::floor((info_.ppqPos - info_.barStartPos) / bar);
    if (bars > 0) info_.barStartPos += bars * bar;
}

void CVSTHostTime::SetFlags(VstInt32 flags, bool areSet) {
    info_.flags = areSet ? info_.flags | flags : info_.flags & ~flags;
}

void CVSTHostTime::ReadClock() {
    info_.nanoSeconds = watch_.ToMilliseconds(mach_absolute_time()) * 1e6;
}

void CVSTHostTime::ReadState(const DSP::ITransportInfo& transport) {
    const VstInt32 before = info_.flags;
    SetFlags(kVstTransportPlaying, transport.IsPlaying());
    SetFlags(kVstTransportRecording, transport.IsRecording());
    SetFlags(kVstTransportChanged, info_.flags != before);

    const bool isCycling = transport.IsCycleActive();
    SetFlags(kVstCyclePosValid | kVstTransportCycleActive, isCycling);
    if (!isCycling) return;
    info_.cycleStartPos = transport.GetCycleStartPosition();
    info_.cycleEndPos = transport.GetCycleEndPosition();
}

void CVSTHostTime::ReadMeter(const DSP::ITransportInfo& transport) {
    const double tempo = transport.GetTempo();
    SetFlags(kVstTempoValid, tempo != 0);
    info_.tempo = tempo != 0 ? tempo : kDefaultTempo;

    const int numerator = transport.GetTimeSignatureNumerator();
    const int denominator = transport.GetTimeSignatureDenominator();
    const bool hasMeter = numerator != 0 && denominator != 0;
    SetFlags(kVstTimeSigValid, hasMeter);
    info_.timeSigNumerator = hasMeter ? numerator : kDefaultMeter;
    info_.timeSigDenominator = hasMeter ? denominator : kDefaultMeter;
}

void CVSTHostTime::ReadFrames(const DSP::ITransportInfo& transport) {
    const int code = transport.GetSMPTEFrameRate();
    const bool hasRate = code >= 1 && code <= std::ssize(kFrameRates);
    SetFlags(kVstSmpteValid, hasRate);
    info_.smpteFrameRate = hasRate ? kFrameRates[code - 1] : 0;
    info_.smpteOffset = Core::TruncateToInt(transport.GetSMPTEOffset() * kSubframes);
}

} // namespace Vantor::Audio::VSTHost
