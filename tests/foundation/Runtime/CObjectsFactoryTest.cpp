/*
 * Checks a registry that creates objects from a pair of texts, the identifier of a class and that
 * of an interface. The two constants of type TRegisterObjects enter the classes when they are
 * constructed, before the tests use them; CreateObject then looks up the pair and returns the
 * object as the requested interface, or nothing.
 */
#include "foundation/Runtime/RegisterObjects.h"

#include <gtest/gtest.h>

namespace Vantor::Runtime {
namespace {

class IShape {
public:
    static constexpr const char* kInterfaceId = "{11111111-aaaa-AAAA-0000-000000000001}";
    virtual ~IShape() = default;
    virtual int GetCorners() const = 0;
};

class INamed {
public:
    static constexpr const char* kInterfaceId = "{11111111-aaaa-AAAA-0000-000000000002}";
    virtual ~INamed() = default;
    virtual char GetInitial() const = 0;
};

// The second base makes a wrong conversion on the way through the untyped pointer visible.
class CSquare : public IShape, public INamed {
public:
    // The class carries its own identifier, in contrast to TPolygon, which gets one from outside.
    static constexpr const char* kClassId = "{11111111-aaaa-AAAA-0000-000000000003}";
    int GetCorners() const override { return 4; }
    char GetInitial() const override { return 's'; }
};

template <int N>
class TPolygon : public IShape {
public:
    int GetCorners() const override { return N; }
};

} // namespace

// Gives TPolygon<5> its identifier. The specialization belongs to the namespace of the template,
// so the unnamed one is closed around it, and it must come before kShapes, which uses it.
template <>
inline constexpr const char* kClassIdOf<TPolygon<5>> = "{11111111-aaaa-AAAA-0000-000000000005}";

namespace {

const TRegisterObjects<IShape, CSquare, TPolygon<5>> kShapes;
// CSquare is registered a second time, as each interface needs its own entry. TPolygon<5> is left
// out because it does not implement INamed.
const TRegisterObjects<INamed, CSquare> kNamed;

TEST(CObjectsFactory, CreatesRegisteredClassesAsTheInterfaceAskedFor) {
    const auto shape = CreateObject<IShape>(CSquare::kClassId);
    ASSERT_TRUE(shape);
    EXPECT_EQ(4, shape->GetCorners());
    // The INamed part lies behind the IShape part in a CSquare, so its address differs from that
    // of the object. Without the right conversion this call would reach the wrong virtual table.
    const auto named = CreateObject<INamed>(CSquare::kClassId);
    ASSERT_TRUE(named);
    EXPECT_EQ('s', named->GetInitial());
    const auto pentagon = CreateObject<IShape>(kClassIdOf<TPolygon<5>>);
    ASSERT_TRUE(pentagon);
    EXPECT_EQ(5, pentagon->GetCorners());
}

TEST(CObjectsFactory, GivesNothingForUnknownPairs) {
    // Both identifiers are known here, but not as a pair.
    EXPECT_FALSE(CreateObject<INamed>(kClassIdOf<TPolygon<5>>));
    EXPECT_FALSE(IsObjectRegistered(kClassIdOf<TPolygon<5>>, INamed::kInterfaceId));
    EXPECT_TRUE(IsObjectRegistered(CSquare::kClassId, INamed::kInterfaceId));
    EXPECT_FALSE(CreateObject<IShape>("{11111111-AAAA-aaaa-0000-000000000003}")) << "case counts";
    EXPECT_FALSE(CreateObject<IShape>(nullptr));
    EXPECT_FALSE(CreateObject(CSquare::kClassId, nullptr));
}

TEST(CObjectsFactory, KeepsTheFirstFactoryOfAPair) {
    class CNothing : public IObjectFactory {
        void* Create(const char*, const char*) const override { return nullptr; }
    };
    // Static, so that the factory outlives the test in case the registry holds on to the
    // reference.
    static const CNothing second;
    EXPECT_FALSE(RegisterFactory(CSquare::kClassId, IShape::kInterfaceId, second));
    // CNothing creates null, so an object here proves that the first factory is still in place.
    EXPECT_TRUE(CreateObject<IShape>(CSquare::kClassId));
}

} // namespace
} // namespace Vantor::Runtime
