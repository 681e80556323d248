#include "dsp/CProcessInfo.h"

namespace Vantor::Audio::DSP {

void CBusInfo::CopyFrom(const IBusInfo& source) {
    firstChannel_ = source.GetFirstChannel();
    lastChannel_ = source.GetLastChannel();
    CObjectInfo::CopyFrom(source);
}

namespace {

template <class Infos, class Info>
void SetChannels(Infos& channels, const char* name, const Info* infos) {
    for (int i = 0; i < channels.GetCount(); ++i)
        channels.GetStorage()[i] = infos ? infos[i] : Info(name);
}

} // namespace

CIOConfiguration::CIOConfiguration(int inputs, int outputs, const char* name,
                                   const CInputInfo* inputInfos, const COutputInfo* outputInfos)
    : CObjectInfo(name), inputs_(inputs), outputs_(outputs) {
    SetChannels(inputs_, "In", inputInfos);
    SetChannels(outputs_, "Out", outputInfos);
}

} // namespace Vantor::Audio::DSP
