#include "plugin/io/CCustomPropertyValuePostCreateCallback.h"

#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"
#include "tests/plugin/TestPropertyValue.h"

#include <gtest/gtest.h>

namespace Vantor::Audio::Plugin {
namespace {

TEST(CCustomPropertyValuePostCreateCallback, TellsAValueWhatItAsksFor) {
    CTestPropertyValue value;
    const DSP::CAudioSettings settings{.sampleRate = 48000, .maxBlockSize = 128};
    CCustomPropertyValuePostCreateCallback(nullptr, settings).Execute(value);
    EXPECT_EQ(48000, value.sampleRate);
    EXPECT_EQ(128, value.settings.maxBlockSize);
    EXPECT_FALSE(value.preferences);

    auto* const preferences = reinterpret_cast<Runtime::INamedObjectsFactory*>(&value);
    CCustomPropertyValuePostCreateCallback withPreferences(preferences, settings);
    withPreferences.Execute(value);
    EXPECT_EQ(preferences, value.preferences);

    DataModel::Objects::CEmptyDynamicPropertyValue empty;
    withPreferences.Execute(empty);
    EXPECT_FALSE(InitCustomPropertyValue(empty, settings));
}

} // namespace
} // namespace Vantor::Audio::Plugin
