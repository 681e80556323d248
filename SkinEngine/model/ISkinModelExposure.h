#pragma once

namespace Vantor::AppEngine {

/// What is wanted of an object. The add operations of the model take a sum of these.
enum ERequestFlags : int {
    kRequestObject = 1,
    /// ".info" of a parameter; ".x_info", ".y_info" and ".z_info" of a curve or surface.
    kRequestInfo = 2,
    kRequestDefault = 4,
    kRequestMin = 8,
    kRequestMax = 16,
};

/// For objects that are added without asking what is wanted.
inline constexpr int kUnfilteredRequest = kRequestObject | kRequestInfo | kRequestDefault;

/// The names that somebody is going to look up. A first pass over a skin collects them, so that the
/// second creates nothing else.
class ISkinModelExposure {
public:
    /// A '*' in the name stands for any run of characters.
    virtual void AddRequest(const char* name) = 0;
    virtual bool IsRequested(const char* name) const = 0;

    // Each gives the request flags of an object of that kind; 0 when nothing of it is wanted.
    virtual int GetParamRequest(const char* name) const = 0;
    virtual int GetCurveRequest(const char* name) const = 0;
    virtual int GetSurfaceRequest(const char* name) const = 0;
    int GetStringRequest(const char* name) const { return IsRequested(name) ? kRequestObject : 0; }
    int GetActionRequest(const char* name) const { return GetStringRequest(name); }
    int GetCustomPropertyRequest(const char* name) const { return GetStringRequest(name); }

    virtual ~ISkinModelExposure() = default;
};

} // namespace Vantor::AppEngine
