#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/CCharString.h"
#include "foundation/CoreUtilities/TCollection.h"

#include <string>

namespace Vantor::Audio::DSP {

/// The descriptions of two equal channels, made of those of one: a range of them stands there
/// twice, first all of the left, then all of the right channel, with the channel in the name.
template <class Info, class Interface>
class TMonoToStereoInfo
    : public CoreUtilities::TDynamicCollection<Info, Interface,
                                               Containers::IConstVector<Interface>> {
public:
    /// Doubles the items from `first` to `last`, which belongs to them; -1 is the last of all.
    explicit TMonoToStereoInfo(const Containers::IConstVector<Interface>& mono, int first = 0,
                               int last = -1) {
        const int count = mono.GetCount();
        const int end = last == -1 ? count : last + 1;
        this->GetStorage().Resize(count + end - first, true);

        int next = 0;
        const auto add = [&](int from, int to, const char* suffix) {
            for (int i = from; i < to; ++i) {
                Info& info = this->GetStorage()[next++];
                info.CopyFrom(mono.GetItem(i));
                if (!suffix) continue;
                info.SetName((Core::OrEmpty(info.GetName()) + std::string(suffix)).c_str());
            }
        };
        add(0, first, nullptr);
        add(first, end, " (L)");
        add(first, end, " (R)");
        add(end, count, nullptr);
    }
};

} // namespace Vantor::Audio::DSP
