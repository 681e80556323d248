#pragma once

#include "SkinEngine/parser/IParsedTemplate.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Serialization/CMemDataObject.h"

namespace Vantor::AppEngine {

class CSkinModelFactory;
class CSkinParser;

/// What a COLLECTION or FOREACH contains, with all it takes to build it later as if it still stood
/// in its file. Made by CSkinModelFactory::StopRecording, kept by an item factory.
class CRecordedContent {
public:
    CRecordedContent(std::unique_ptr<IParsedTemplate> elements, CSkinParser& recorder,
                     const Containers::IConstNamedAttributes& refreshTimes);

    /// Opens the model of an item's factory and hands the elements to that factory's parser, at the
    /// cost of the owner model's item budget. The caller links.
    void Replay(CSkinModelFactory& factory, const Containers::IConstNamedAttributes& parameters);

private:
    std::unique_ptr<IParsedTemplate> elements_;
    Serialization::CMemDataObject parserState_;
    Containers::CNamedAttributes refreshTimes_;
};

} // namespace Vantor::AppEngine
