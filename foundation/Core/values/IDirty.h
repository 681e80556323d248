#pragma once

namespace Vantor::Core {

/// A changed mark: one side sets it, the other tests and clears it.
class IDirty {
public:
    virtual bool IsDirty() const = 0;
    virtual void SetClean() = 0;
    virtual void SetDirty() = 0;
    virtual ~IDirty() = default;
};

/// A plain mark, stored by value. Owners that share marks between threads guard them themselves.
class CDirty : public virtual IDirty {
public:
    bool IsDirty() const override { return isDirty_; }
    void SetClean() override { isDirty_ = false; }
    void SetDirty() override { isDirty_ = true; }

private:
    bool isDirty_ = false;
};

} // namespace Vantor::Core
