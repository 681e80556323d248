/*
 * Reads and writes named values as text on one XML element, placed as the layout says. Writes
 * format a value and go through WriteText, which removes a child of the same name before it sets
 * an attribute or adds a child; number reads fetch the text with FindText and parse it. Nested
 * objects get a stream of their own on a child element. Children are found through an index built
 * on the first search, which must be dropped before a child is deleted, since its keys point into
 * the children.
 */
#include "foundation/Serialization/xml/CXmlBaseDataObject.h"

#include "foundation/Core/Numbers.h"
#include "foundation/Serialization/ISerializable.h"
#include "foundation/Serialization/xml/Base64.h"
#include "foundation/Serialization/xml/XmlScanner.h"

#include <tinyxml.h>

#include <charconv>
#include <cmath>
#include <cstring>
#include <memory>

namespace Vantor::Serialization {
namespace {

template <class T>
bool Parse(const char* text, T& out) {
    // "inf" and "nan" are no values for anything that is stored.
    double value;
    // The check after the cast also turns away what only a double can hold, such as 1e300 for a
    // float.
    if (Core::StringToDouble(text, value) == 0 || !std::isfinite(static_cast<T>(value)))
        return false;
    out = static_cast<T>(value);
    return true;
}

bool Parse(const char* text, int& out) {
    // from_chars takes neither leading white space nor a plus sign. It stops at the first
    // character that does not fit, so 12.7 gives 12, and leaves out alone on overflow.
    text += std::strspn(text, " \t\n\v\f\r");
    if (*text == '+') ++text;
    return std::from_chars(text, text + std::strlen(text), out).ec == std::errc();
}

bool Parse(const char* text, bool& out) {
    int value;
    if (!Parse(text, value) || (value != 0 && value != 1)) return false;
    out = value;
    return true;
}

/// As many digits as let every value read back bit for bit.
std::string Format(double value, int digits) {
    // The longest text has a sign, 20 digits, a point and an exponent such as e-308: 27
    // characters.
    char text[40];
    Core::FormatText(text, sizeof text, "%.*g", digits, value);
    return text;
}

/// The XML library drops white space at both ends and makes one blank of any other, except in
/// CDATA. That in turn cannot hold its own end mark.
bool NeedsCData(const std::string& text) {
    constexpr auto kNone = std::string::npos;
    const bool wouldChange = text.starts_with(' ') || text.ends_with(' ') ||
                             text.find("  ") != kNone || text.find_first_of("\t\n\v\f\r") != kNone;
    // A text that contains the end mark goes out as plain text, at the price of its white space.
    return wouldChange && text.find("]]>") == kNone;
}

int GetDepth(const TiXmlElement& element) {
    int depth = 0;
    // The document counts as a parent, so the root element has depth 1.
    for (const TiXmlNode* node = element.Parent(); node; node = node->Parent())
        ++depth;
    return depth;
}

} // namespace

void CXmlBaseDataObject::SetElement(TiXmlElement* element) {
    element_ = element;
    addedAttributes_ = 0;
    children_.reset();
}

std::string_view CXmlBaseDataObject::GetName(const TiXmlElement& child) const {
    if (layout_ != EXmlLayout::TypedElements) return child.ValueStr();
    // A child without the attribute yields a view with null data, by which FindChild leaves it
    // out; an empty name is still a name.
    const char* name = child.Attribute("name");
    return name ? std::string_view(name) : std::string_view();
}

TiXmlElement* CXmlBaseDataObject::FindChild(const char* name) const {
    if (!element_) return nullptr;
    if (!children_) {
        // emplace does not replace a key, so the first child of a name wins, as in a search from
        // the start.
        children_.emplace();
        for (auto* child = element_->FirstChildElement(); child;
             child = child->NextSiblingElement())
            if (const auto key = GetName(*child); key.data()) children_->emplace(key, child);
    }
    const auto found = children_->find(name);
    return found == children_->end() ? nullptr : found->second;
}

TiXmlElement* CXmlBaseDataObject::AddChild(const char* name, const char* kind) {
    auto child = std::make_unique<TiXmlElement>(layout_ == EXmlLayout::TypedElements ? kind : name);
    if (layout_ == EXmlLayout::TypedElements) child->SetAttribute("name", name);
    TiXmlElement* const added = child.release();
    element_->LinkEndChild(added);
    // The key has to come from the new element, as the caller's name may be gone before the index
    // is.
    if (children_) children_->emplace(GetName(*added), added);
    return added;
}

bool CXmlBaseDataObject::HasValue(const char* name) const {
    if (!element_) return false;
    return (layout_ == EXmlLayout::Attributes && element_->Attribute(name)) || FindChild(name);
}

bool CXmlBaseDataObject::RemoveValue(const char* name) {
    if (!element_) return false;
    if (layout_ == EXmlLayout::Attributes && element_->Attribute(name)) {
        element_->RemoveAttribute(name);
        --addedAttributes_;
    }
    RemoveChild(name);
    return true;
}

void CXmlBaseDataObject::RemoveChild(const char* name) {
    // Asking for children first spares an element that has only attributes the building of an
    // index.
    TiXmlElement* const child = element_->NoChildren() ? nullptr : FindChild(name);
    if (!child) return;
    // Another child of the same name may come to light.
    children_.reset();
    element_->RemoveChild(child);
}

void CXmlBaseDataObject::Clear() {
    if (!element_) return;
    children_.reset();
    element_->Clear();
    // Clearing an element deletes its children but not its attributes. In the other layouts those
    // hold no values and stay.
    if (layout_ == EXmlLayout::Attributes) RemoveAttributes(*element_);
    addedAttributes_ = 0;
}

void CXmlBaseDataObject::RemoveAttributes(TiXmlElement& element) {
    // The first is found at once, so emptying a crowded element does not search it again and
    // again.
    while (const TiXmlAttribute* attribute = element.FirstAttribute())
        element.RemoveAttribute(std::string(attribute->Name()));
}

const char* CXmlBaseDataObject::FindText(const char* name) const {
    if (layout_ == EXmlLayout::Attributes) return element_ ? element_->Attribute(name) : nullptr;
    const TiXmlElement* const child = FindChild(name);
    return child ? child->GetText() : nullptr;
}

bool CXmlBaseDataObject::CanWrite(const char* name) const {
    // In TypedElements the name is an attribute's text, so it need not be a valid tag.
    return element_ && (layout_ == EXmlLayout::TypedElements || IsXmlName(name));
}

void CXmlBaseDataObject::SetAttribute(const char* name, const std::string& text) {
    // With that many the element will lose them all, and each takes longer than the one before.
    if (addedAttributes_ > kMaxXmlAttributes) return;
    // The library appends new attributes, so a different last one means an addition and not an
    // overwrite.
    const TiXmlAttribute* const last = element_->LastAttribute();
    element_->SetAttribute(name, text.c_str());
    if (element_->LastAttribute() != last) ++addedAttributes_;
}

bool CXmlBaseDataObject::WriteText(const char* name, const char* kind, const std::string& text) {
    if (!CanWrite(name)) return false;
    RemoveChild(name);
    if (layout_ == EXmlLayout::Attributes) {
        SetAttribute(name, text);
        return true;
    }
    auto node = std::make_unique<TiXmlText>(text);
    node->SetCDATA(NeedsCData(text));
    AddChild(name, kind)->LinkEndChild(node.release());
    return true;
}

template <class T>
static bool ReadNumber(const char* text, T& out) {
    if (!text) return false;
    // The result says that the value is there, not that it could be parsed: for abc it is true and
    // out keeps what it held.
    Parse(text, out);
    return true;
}

bool CXmlBaseDataObject::ReadBool(const char* name, bool& out) const {
    return ReadNumber(FindText(name), out);
}

bool CXmlBaseDataObject::ReadInt(const char* name, int& out) const {
    return ReadNumber(FindText(name), out);
}

bool CXmlBaseDataObject::ReadFloat(const char* name, float& out) const {
    return ReadNumber(FindText(name), out);
}

bool CXmlBaseDataObject::ReadDouble(const char* name, double& out) const {
    return ReadNumber(FindText(name), out);
}

bool CXmlBaseDataObject::ReadString(const char* name, char*& out) const {
    // FindText gives null for an empty element too, so only this tells an empty string from a
    // missing one.
    if (!HasValue(name)) return false;
    const char* const found = FindText(name);
    const std::string_view text = found ? found : "";
    // The extra zeroed character ends the string. The array passes to the caller.
    out = new char[text.size() + 1]();
    text.copy(out, text.size());
    return true;
}

bool CXmlBaseDataObject::ReadData(const char* name, void*& out, int& size) const {
    const char* text = FindText(name);
    // An empty text leaves no node behind.
    if (!text && layout_ != EXmlLayout::Attributes && FindChild(name)) text = "";
    std::string bytes;
    if (!text || !Base64Decode(text, bytes)) return false;
    char* const copy = new char[bytes.size()];
    bytes.copy(copy, bytes.size());
    out = copy;
    size = static_cast<int>(bytes.size());
    return true;
}

bool CXmlBaseDataObject::ReadObject(const char* name, IDeSerialize& object) const {
    TiXmlElement* const child = FindChild(name);
    return child && object.DeSerialize(CXmlBaseDataObject(child, layout_));
}

bool CXmlBaseDataObject::WriteBool(const char* name, const bool& value) {
    return WriteText(name, "BOOL", value ? "1" : "0");
}

bool CXmlBaseDataObject::WriteInt(const char* name, const int& value) {
    return WriteText(name, "INTEGER", std::to_string(value));
}

bool CXmlBaseDataObject::WriteFloat(const char* name, const float& value) {
    // Nine digits are enough for any float and 17 for any double.
    return WriteText(name, "FLOAT", Format(value, 11));
}

bool CXmlBaseDataObject::WriteDouble(const char* name, const double& value) {
    return WriteText(name, "DOUBLE", Format(value, 20));
}

bool CXmlBaseDataObject::WriteString(const char* name, const char* value) {
    return WriteText(name, "STRING", value ? value : "");
}

bool CXmlBaseDataObject::WriteData(const char* name, const void* data, int size) {
    if (size < 0) return false;
    return WriteText(name, "DATA",
                     Base64Encode({static_cast<const char*>(data), static_cast<size_t>(size)}));
}

bool CXmlBaseDataObject::WriteObject(const char* name, const ISerialize& object) {
    if (!CanWrite(name)) return false;
    // This comes before the depth check, so an object that is left out does not leave an older one
    // in its place.
    RemoveValue(name);
    // One object that is too deep must not keep the whole of a host's project from loading. The
    // last level is left to the values.
    if (GetDepth(*element_) + 1 >= kMaxXmlDepth) {
        // The document keeps the note for IsComplete.
        element_->GetDocument()->SetError(TiXmlBase::TIXML_ERROR, nullptr, nullptr,
                                          TIXML_ENCODING_UTF8);
        return true;
    }
    // The child is linked before it is filled, because GetDepth counts through the parents.
    CXmlBaseDataObject nested(AddChild(name, "OBJECT"), layout_);
    return object.Serialize(nested);
}

} // namespace Vantor::Serialization
