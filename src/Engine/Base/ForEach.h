#pragma once

// FOR_EACH(macro, context, a, b, …) writes macro(context, a) macro(context, b) … for up to 680 names.
// Each step takes eight names: what is written already is read once more with every step, in every file of the client.

#define FE_PARENS ()
#define FE_EXPAND(...) FE_EXPAND3(FE_EXPAND3(FE_EXPAND3(FE_EXPAND3(__VA_ARGS__))))
#define FE_EXPAND3(...) FE_EXPAND2(FE_EXPAND2(FE_EXPAND2(FE_EXPAND2(__VA_ARGS__))))
#define FE_EXPAND2(...) FE_EXPAND1(FE_EXPAND1(FE_EXPAND1(FE_EXPAND1(__VA_ARGS__))))
#define FE_EXPAND1(...) __VA_ARGS__
#define FE_STEP(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP2(macro, context, __VA_ARGS__))
#define FE_STEP2(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP3(macro, context, __VA_ARGS__))
#define FE_STEP3(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP4(macro, context, __VA_ARGS__))
#define FE_STEP4(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP5(macro, context, __VA_ARGS__))
#define FE_STEP5(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP6(macro, context, __VA_ARGS__))
#define FE_STEP6(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP7(macro, context, __VA_ARGS__))
#define FE_STEP7(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_STEP8(macro, context, __VA_ARGS__))
#define FE_STEP8(macro, context, first, ...) macro(context, first) __VA_OPT__(FE_AGAIN FE_PARENS(macro, context, __VA_ARGS__))
#define FE_AGAIN() FE_STEP
#define FOR_EACH(macro, context, ...) __VA_OPT__(FE_EXPAND(FE_STEP(macro, context, __VA_ARGS__)))
