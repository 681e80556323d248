#include "datamodel/CCaptureText.h"
#include "datamodel/Objects/captured/CCaptureCustomProperty.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"
#include "datamodel/Objects/descriptions/CProductInfo.h"
#include "datamodel/Objects/texts/CParamTextEnumValueBuilderString.h"
#include "foundation/Runtime/CObjectsFactory.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

TEST(ProductInfo, TellsAbsentTextsFromEmptyOnes) {
    CProductInfo info("Vendor", "Name", nullptr, nullptr, "");
    EXPECT_EQ(info.GetVersion(), nullptr);
    EXPECT_STREQ(info.GetComment(), "");
    EXPECT_STREQ(info.GetShortName(), "Name");

    const CProductInfo other("Vendor", "Other", "1.0", nullptr, nullptr);
    CEventLog log;
    log.Listen(info.GetChangedEvent(), "changed");
    info.CopyFrom(other);
    EXPECT_EQ(log.Take(), "changed changed changed changed changed changed");
    EXPECT_STREQ(info.GetShortName(), "Other");
    EXPECT_STREQ(info.GetVersion(), "1.0");
}

TEST(StringInfo, TellsOfEveryChangeOnce) {
    CStringInfo source;
    source.SetName("Name");
    source.SetDefaultValue("Text");
    CStringInfo info;
    CEventLog log;
    log.Listen(info.GetChangedEvent(), "changed");
    info = source;
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_STREQ(info.GetName(), "Name");
    EXPECT_STREQ(info.GetDefaultValue(), "Text");
    info.CopyFrom(CObjectInfo("Other", nullptr));
    EXPECT_STREQ(info.GetName(), "Other");
    EXPECT_STREQ(info.GetDefaultValue(), "Text") << "an object's description has no default text";
    info.SetDefaultValue("Text");
    EXPECT_EQ(log.Take(), "changed changed");
}

TEST(CaptureString, TellsOfNewTextsOnly) {
    CCaptureString string;
    CCaptureText text("");
    CEventLog log;
    log.ListenTo(string);
    log.Listen(text.GetValueChangedEvent(), "text");
    for (const char* value : {static_cast<const char*>(nullptr), "", "a", "a"}) {
        string.SetValue(value);
        text.SetValue(value);
    }
    EXPECT_EQ(log.Take(), "text text value text text");
    string.SetValue(string.GetValue());
    text.SetValue(text.GetValue());
    EXPECT_STREQ(string.GetValue(), "a");
    EXPECT_STREQ(text.GetValue(), "a");
}

TEST(ParamTextEnumValueBuilderString, NamesTheChoicesOfAParameter) {
    CCaptureParam param;
    param.GetInfo().SetMin(-1);
    param.GetInfo().SetMax(1);
    CParamTextEnumValueBuilderString names(&param.GetInfo());
    CEventLog log;
    log.Listen(names.GetValueChangedEvent(), "names");
    log.Listen(param.GetInfo().GetChangedEvent(), "info");
    names.SetValue("Left;Centre;Right");
    names.SetValue("Left;Centre;Right");
    EXPECT_EQ(log.Take(), "info names");

    double value = 0;
    EXPECT_TRUE(param.GetInfo().GetValueToText()->FromText("Left", &value));
    EXPECT_EQ(value, -1);
}

TEST(CustomProperty, HoldsClones) {
    CCaptureCustomProperty property;
    EXPECT_STREQ(property.GetValue().GetClassId(), CEmptyDynamicPropertyValue::kClassId);
    CEventLog log;
    log.ListenTo(property);
    const CEmptyDynamicPropertyValue value;
    property.SetValue(value);
    property.SetValue(property.GetValue());
    EXPECT_EQ(log.Take(), "value value");
    EXPECT_NE(&property.GetValue(), &value);
    EXPECT_TRUE(property.GetValue().IsEqual(value));

    CCustomPropertyInfo& info = property.GetInfo();
    log.Listen(info.GetChangedEvent(), "info");
    info.CopyFrom(info);
    EXPECT_EQ(log.Take(), "info");
    EXPECT_TRUE(info.GetDefaultValue().IsEqual(value));
}

TEST(EmptyDynamicPropertyValue, IsCreatedByItsIdentifiers) {
    EXPECT_TRUE(Runtime::CreateObject<IDynamicPropertyValue>(CEmptyDynamicPropertyValue::kClassId));
    const CEmptyDynamicPropertyValue value;
    EXPECT_EQ(value.QueryInterface(IDynamicPropertyValue::kInterfaceId), nullptr);
}

} // namespace
} // namespace Vantor::DataModel::Objects
