/*
 * Owns an XML document, loads it from memory or a file and gives it back as text or a file. Load
 * replaces the document and hands its root to the base class, which does the reading and writing
 * of values. Print and WriteFile first call MakeLoadable, which strips attributes from the
 * document itself; IsComplete therefore has to be asked before them. Files are written under a
 * temporary name and then renamed.
 */
#include "foundation/Serialization/xml/CXmlDataObject.h"

#include "foundation/Serialization/xml/XmlScanner.h"
#include "foundation/System/files/Files.h"

#include <tinyxml.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <vector>

namespace Vantor::Serialization {
namespace {

namespace fs = std::filesystem;

/// A name beside the target, so that renaming is one step, and unique to one writer at a time:
/// hosts run several plug-ins, and users several hosts.
fs::path MakeTemporaryPath(const fs::path& target, const void* writer) {
    fs::path path = target;
    path += '.' + std::to_string(getpid()) + '-' +
            std::to_string(reinterpret_cast<std::uintptr_t>(writer)) + ".tmp";
    return path;
}

/// Renaming over a file asks only whether its folder may be written. And the system would let its
/// administrator write anything, who has protected a file for the same reasons as everybody else.
bool IsWriteProtected(const char* path) {
    constexpr auto kWrite =
        fs::perms::owner_write | fs::perms::group_write | fs::perms::others_write;
    std::error_code error;
    const fs::file_status status = fs::status(path, error);
    if (!fs::exists(status)) return false;
    // The administrator passes access for such a file, so one without a single write bit is
    // refused first.
    return (status.permissions() & kWrite) == fs::perms::none || access(path, W_OK) != 0;
}

bool SaveTo(const TiXmlDocument& document, const fs::path& path) {
    std::FILE* const file = std::fopen(path.c_str(), "wb");
    if (!file) return false;
    // fsync covers only what fflush has handed to the system, hence the order.
    const bool isWritten =
        document.SaveFile(file) && std::fflush(file) == 0 && fsync(fileno(file)) == 0;
    // fclose stands first so that the file is closed after a failed write as well.
    return std::fclose(file) == 0 && isWritten;
}

struct CCrowdedElement {
    TiXmlElement* element;
    std::uint64_t comparisons;
};

void FindCrowded(TiXmlElement& element, std::vector<CCrowdedElement>& found) {
    std::uint64_t before = 0, comparisons = 0;
    for (const auto* value = element.FirstAttribute(); value; value = value->Next())
        comparisons += CountComparisons(value->NameTStr(), before++);
    if (comparisons > 0) found.push_back({&element, comparisons});
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        FindCrowded(*child, found);
}

/// Those without whose values the rest can be read in time.
std::vector<TiXmlElement*> FindOvercrowded(TiXmlElement& root) {
    std::vector<CCrowdedElement> crowded;
    FindCrowded(root, crowded);
    std::ranges::stable_sort(crowded, {}, &CCrowdedElement::comparisons);
    std::vector<TiXmlElement*> found;
    std::uint64_t sum = 0;
    for (const auto& [element, comparisons] : crowded) {
        // Cheapest first, and the sum never goes back: with a limit of 100 and costs of 10, 30 and
        // 70 it runs 10, 40, 110, and only the last is listed.
        sum += comparisons;
        if (sum > kMaxXmlComparisons) found.push_back(element);
    }
    return found;
}

} // namespace

CXmlDataObject::CXmlDataObject(const char* rootName, EXmlLayout layout)
    : CXmlBaseDataObject(nullptr, layout), document_(std::make_unique<TiXmlDocument>()) {
    document_->LinkEndChild(new TiXmlDeclaration("1.0", "utf-8", ""));
    document_->LinkEndChild(new TiXmlElement(rootName));
    // The base is built before document_, so its element can only be set here.
    SetElement(document_->RootElement());
}

// Defined here because deleting the document needs its full type.
CXmlDataObject::~CXmlDataObject() = default;

bool CXmlDataObject::IsComplete() const {
    if (!document_->RootElement() || document_->Error()) return false;
    return FindOvercrowded(*document_->RootElement()).empty();
}

bool CXmlDataObject::MakeLoadable() {
    if (!document_->RootElement()) return false;
    for (TiXmlElement* element : FindOvercrowded(*document_->RootElement()))
        RemoveAttributes(*element);
    return true;
}

bool CXmlDataObject::Print(Core::CCharString& out) {
    if (!MakeLoadable()) return false;
    TiXmlPrinter printer;
    printer.SetStreamPrinting();
    document_->Accept(&printer);
    out = printer.CStr();
    return true;
}

bool CXmlDataObject::Parse(const char* data, int size) {
    return Load({data, static_cast<std::size_t>(std::max(size, 0))});
}

bool CXmlDataObject::LoadFile(const char* path) {
    std::ostringstream content;
    // Anything but a readable regular file reaches Load as empty text, so the former document is
    // dropped as well.
    if (System::IsRegularFile(path)) content << std::ifstream(path, std::ios::binary).rdbuf();
    return Load(content ? content.str() : std::string());
}

bool CXmlDataObject::Load(std::string_view text) {
    // The copy supplies the terminator that the parser needs.
    const std::string root(FindRoot(text));
    // Texts are bytes: a host may hand over names in an encoding of its own.
    const auto encoding = IsUtf8(root) ? TIXML_ENCODING_UTF8 : TIXML_ENCODING_LEGACY;
    // From here until SetElement the base still points into the deleted document.
    document_ = std::make_unique<TiXmlDocument>();
    document_->SetTabSize(0);
    document_->Parse(root.c_str(), nullptr, encoding);
    if (document_->Error()) document_->Clear();
    if (auto* element = document_->RootElement())
        document_->InsertBeforeChild(element, TiXmlDeclaration("1.0", "utf-8", ""));
    SetElement(document_->RootElement());
    return document_->RootElement();
}

bool CXmlDataObject::WriteFile(const char* path) {
    if (!MakeLoadable() || IsWriteProtected(path)) return false;
    std::error_code error;
    // Follows links, so that the rename replaces the file and not the link. It fails for a new
    // file, whose path is then used as given.
    fs::path target = fs::canonical(path, error);
    if (error) target = path;
    const fs::perms permissions = fs::status(target, error).permissions();

    const fs::path temporary = MakeTemporaryPath(target, this);
    bool isWritten = SaveTo(*document_, temporary);
    // Permissions are unknown when there was no old file; the new one then keeps those it was
    // created with.
    if (isWritten && permissions != fs::perms::unknown)
        fs::permissions(temporary, permissions, error);
    if (isWritten) {
        fs::rename(temporary, target, error);
        isWritten = !error;
    }
    if (!isWritten) fs::remove(temporary, error);
    return isWritten;
}

} // namespace Vantor::Serialization
