/*
 * Decides which objects a skin needs, so that the rest need not be registered. AddRequest sorts
 * requests into exact names and wildcard patterns, and IsRequested tries both. The request methods
 * build on it: they ask for an object's identifier and for those derived from it, and combine the
 * answers into flags.
 */
#include "SkinEngine/model/CSkinModelExposure.h"

#include "SkinEngine/model/DerivedIds.h"
#include "foundation/Core/CCharString.h"

#include <algorithm>

namespace Vantor::AppEngine {

namespace {

// Every name is tried against every pattern. With more of them, building all costs less than
// asking.
constexpr size_t kMaxPatterns = 512;
constexpr const char* kEverything = "*";

class CUnfiltered : public ISkinModelExposure {
public:
    void AddRequest(const char*) override {}
    bool IsRequested(const char*) const override { return true; }
    int GetParamRequest(const char*) const override { return kUnfilteredRequest; }
    int GetCurveRequest(const char*) const override { return kUnfilteredRequest; }
    int GetSurfaceRequest(const char*) const override { return kUnfilteredRequest; }
};

} // namespace

// The shared filter has no state and is made on first use, so the reference stays valid.
const ISkinModelExposure& OrUnfiltered(const ISkinModelExposure* requests) {
    static const CUnfiltered unfiltered;
    return requests ? *requests : unfiltered;
}

void CSkinModelExposure::AddRequest(const char* name) {
    if (!Core::HasWildcard(name)) {
        names_.emplace(Core::OrEmpty(name));
        return;
    }
    if (patterns_.contains(kEverything)) return;
    patterns_.emplace(name);
    // The 513th distinct pattern replaces them all by "*", which may request too much but never
    // too little.
    if (patterns_.size() > kMaxPatterns) patterns_ = {kEverything};
}

bool CSkinModelExposure::IsRequested(const char* name) const {
    name = Core::OrEmpty(name);
    return names_.contains(name) || std::ranges::any_of(patterns_, [&](const std::string& pattern) {
               return Core::MatchWildcard(name, pattern.c_str(), true);
           });
}

// If only "gain.min" is requested, "gain" yields kRequestMin alone, without kRequestObject.
int CSkinModelExposure::GetParamRequest(const char* name) const {
    return GetRequest(name, "", kRequestObject) | GetRequest(name, kInfoSuffix, kRequestInfo) |
           GetRequest(name, kDefaultSuffix, kRequestDefault) |
           GetRequest(name, kMinSuffix, kRequestMin) | GetRequest(name, kMaxSuffix, kRequestMax);
}

int CSkinModelExposure::GetCurveRequest(const char* name) const {
    return GetFunctionRequest(name, 2);
}

int CSkinModelExposure::GetSurfaceRequest(const char* name) const {
    return GetFunctionRequest(name, 3);
}

int CSkinModelExposure::GetRequest(const char* name, const char* suffix, int flag) const {
    return IsRequested((std::string(Core::OrEmpty(name)) + suffix).c_str()) ? flag : 0;
}

// One requested axis is enough for kRequestInfo, which stands for the descriptions of all axes.
// axesCount must not exceed the three suffixes.
int CSkinModelExposure::GetFunctionRequest(const char* name, int axesCount) const {
    int flags = GetRequest(name, "", kRequestObject);
    for (int axis = 0; axis < axesCount; ++axis)
        flags |= GetRequest(name, kAxisInfoSuffixes[axis], kRequestInfo);
    return flags;
}

} // namespace Vantor::AppEngine
