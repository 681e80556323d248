#pragma once

#include "SkinEngine/model/ISkinModelExposure.h"

#include <set>
#include <string>

namespace Vantor::AppEngine {

/// The request filter of a skin model. It only grows: what one skin asked for stays requested for
/// the next.
class CSkinModelExposure : public ISkinModelExposure {
public:
    void AddRequest(const char* name) override;
    bool IsRequested(const char* name) const override;
    int GetParamRequest(const char* name) const override;
    int GetCurveRequest(const char* name) const override;
    int GetSurfaceRequest(const char* name) const override;

private:
    /// The flag when the name with the suffix is requested, else 0.
    int GetRequest(const char* name, const char* suffix, int flag) const;
    int GetFunctionRequest(const char* name, int axesCount) const;

    std::set<std::string, std::less<>> names_;
    std::set<std::string> patterns_;
};

/// The filter itself or, for null, one that answers kUnfilteredRequest for every name.
const ISkinModelExposure& OrUnfiltered(const ISkinModelExposure* requests);

} // namespace Vantor::AppEngine
