/*
 * Loads the test module as a hosted effect and checks that its calls to the host are recorded and
 * that its refusal becomes an exception.
 */
#include "tools/vsthost/CHostedEffect.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace {

using testing::Contains;
using testing::Field;
using testing::IsEmpty;
using VSTHost::CHostCall;
using VSTHost::CHostedEffect;

TEST(CHostedEffectTest, RemembersWhatTheEffectAsksFor) {
    CHostedEffect effect(EFFECT_MODULE);
    EXPECT_THAT(effect.TakeCalls(), Contains(Field(&CHostCall::opcode, audioMasterVersion)));
    // Taking the calls also empties the record.
    EXPECT_THAT(effect.TakeCalls(), IsEmpty());
}

TEST(CHostedEffectTest, AnEffectMayRefuseTheHost) {
    EXPECT_THROW(CHostedEffect(EFFECT_MODULE, {.version = 0}), std::runtime_error);
}

} // namespace
