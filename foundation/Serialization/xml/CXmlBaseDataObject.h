#pragma once

#include "foundation/Serialization/DataStreams.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

class TiXmlElement;

namespace Vantor::Serialization {

/// Where values stand. The numbers and texts themselves are alike in all layouts.
enum class EXmlLayout {
    /// Values are attributes, nested objects are elements. All of the system's files have it.
    Attributes = 0,
    /// Values are elements too.
    Elements = 1,
    /// As Elements, with the kind of value as the tag and the name as an attribute.
    TypedElements = 2,
};

/// Named values on one XML element, which belongs to a document elsewhere. Text has no kinds: a
/// value is found whatever it was written as, and a number that cannot be read from it keeps the
/// out-argument. Without an element every operation returns false.
///
/// Writing fails under a name that XML does not allow. An object that lies too deep to be read is
/// left out, which is no failure: the rest is worth keeping.
class CXmlBaseDataObject : public IReadWriteDataStream {
public:
    CXmlBaseDataObject(TiXmlElement* element, EXmlLayout layout)
        : element_(element), layout_(layout) {}

    bool IsIncremental() const override { return false; }
    bool ReadBool(const char* name, bool& out) const override;
    bool ReadInt(const char* name, int& out) const override;
    bool ReadFloat(const char* name, float& out) const override;
    bool ReadDouble(const char* name, double& out) const override;
    /// Never hands out null: XML has no null string.
    bool ReadString(const char* name, char*& out) const override;
    bool ReadData(const char* name, void*& out, int& size) const override;
    bool ReadObject(const char* name, IDeSerialize& object) const override;

    bool WriteBool(const char* name, const bool& value) override;
    bool WriteInt(const char* name, const int& value) override;
    bool WriteFloat(const char* name, const float& value) override;
    bool WriteDouble(const char* name, const double& value) override;
    bool WriteString(const char* name, const char* value) override;
    bool WriteData(const char* name, const void* data, int size) override;
    bool WriteObject(const char* name, const ISerialize& object) override;

    bool HasValue(const char* name) const;
    bool RemoveValue(const char* name);
    void Clear();

protected:
    void SetElement(TiXmlElement* element);
    static void RemoveAttributes(TiXmlElement& element);

private:
    using Children = std::map<std::string_view, TiXmlElement*>;

    const char* FindText(const char* name) const;
    bool CanWrite(const char* name) const;
    void SetAttribute(const char* name, const std::string& text);
    bool WriteText(const char* name, const char* kind, const std::string& text);
    TiXmlElement* FindChild(const char* name) const;
    TiXmlElement* AddChild(const char* name, const char* kind);
    void RemoveChild(const char* name);
    std::string_view GetName(const TiXmlElement& child) const;

    TiXmlElement* element_;
    EXmlLayout layout_;
    int addedAttributes_ = 0;
    // The first child of each name: long lists are not searched from the start for every element.
    mutable std::optional<Children> children_;
};

} // namespace Vantor::Serialization
