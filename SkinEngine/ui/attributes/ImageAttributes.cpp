/*
 * Finds the picture files that an element names, loads them with their masks and hands them to
 * drawers. Every loader goes through LoadImageAttribute, whose result may be empty, and GiveTo
 * then leaves the drawer untouched.
 */
#include "SkinEngine/ui/attributes/ImageAttributes.h"

#include "SkinEngine/parser/CSkinParser.h"
#include "graphics/CGraphicResourcesManager.h"
#include "graphics/drawers/ImageDrawers.h"

namespace Vantor::AppEngine {

namespace {

// In the order of the states of a widget.
constexpr const char* kStateSuffixes[] = {"_disabled", nullptr, "_focus", "_hover", "_pushed"};

// The text belongs to the path, so the path must outlive its use.
const char* OrNull(const CSkinFiles::Path& path) {
    return path ? path->GetString() : nullptr;
}

} // namespace

CSkinImage LoadImageAttribute(const CElement& element, const NameParts& name) {
    CSkinFiles& files = element.GetParser();
    const Containers::IConstNamedAttributes& attributes = element.GetAttributes();
    const CSkinFiles::Path path = files.FindFileAttribute(attributes, name);
    if (!path) return {};
    const CSkinFiles::Path mask = files.FindFileAttribute(attributes, name, {"_mask"});
    const CSkinFiles::Path mouse = files.FindFileAttribute(attributes, name, {"_mouse", "_mask"});

    Graphics::CGraphicResourcesManager& pictures = element.GetPictures();
    CSkinImage result;
    result.image = pictures.GetMaskedImage(OrNull(path), OrNull(mask), &result.hasAlpha);
    // Reads hasAlpha, which the call above has filled in, so the order matters. A mouse mask takes
    // precedence over the picture's own alpha.
    result.hitMask = result.hasAlpha && !mouse ? pictures.GetAlphaMaskBitmap(OrNull(path))
                                               : pictures.GetBitmap(OrNull(mouse));
    return result;
}

bool LoadImage(const CElement& element, const char* name, Graphics::CImageGraphics& drawer) {
    return LoadImageAttribute(element, {name}).GiveTo(drawer);
}

void LoadStateImages(const CElement& element, const NameParts& name,
                     Graphics::CImageCatalog& catalog) {
    // The catalogue may have at most as many places as there are suffixes, five.
    for (int state = 0; state < catalog.GetCount(); ++state) {
        // A fresh copy for each state keeps suffixes from piling up: state 3 of "image" looks for
        // "image" and "_hover" alone.
        NameParts parts = name;
        if (kStateSuffixes[state]) parts.push_back(kStateSuffixes[state]);
        LoadImageAttribute(element, parts).GiveTo(catalog, state);
    }
}

} // namespace Vantor::AppEngine
