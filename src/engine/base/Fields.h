#pragma once

/// Lists the members of a type once. Templates, tables, saved records and the binding of controls all use this list.
///
///     struct Star {
///         int count = 0;
///         std::string title;
///         FIELDS(count, title)
///     };
///
/// `star.EachField([](const char* name, auto& member) { … })` visits them in this order. A derived type writes
/// FIELDS_OF(Base, more, members), or FIELDS_OF(Base) if it adds none.
#define FIELDS(...)                                                                                                    \
    template <class Visit>                                                                                             \
    void EachField([[maybe_unused]] Visit&& visit) {                                                                   \
        __VA_OPT__(FIELDS_REPEAT(FIELDS_ONE(__VA_ARGS__)))                                                             \
    }                                                                                                                  \
    template <class Visit>                                                                                             \
    void EachField([[maybe_unused]] Visit&& visit) const {                                                             \
        __VA_OPT__(FIELDS_REPEAT(FIELDS_ONE(__VA_ARGS__)))                                                             \
    }

#define FIELDS_OF(Base, ...)                                                                                           \
    template <class Visit>                                                                                             \
    void EachField(Visit&& visit) {                                                                                    \
        Base::EachField(visit);                                                                                        \
        __VA_OPT__(FIELDS_REPEAT(FIELDS_ONE(__VA_ARGS__)))                                                             \
    }                                                                                                                  \
    template <class Visit>                                                                                             \
    void EachField(Visit&& visit) const {                                                                              \
        Base::EachField(visit);                                                                                        \
        __VA_OPT__(FIELDS_REPEAT(FIELDS_ONE(__VA_ARGS__)))                                                             \
    }

// A macro can't call itself. FIELDS_ONE visits one member and leaves a call for the others. FIELDS_REPEAT makes these
// calls, for up to 122 members.
#define FIELDS_ONE(member, ...)                                                                                        \
    visit(#member, member);                                                                                            \
    __VA_OPT__(FIELDS_AGAIN FIELDS_PARENTHESES(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_ONE
#define FIELDS_PARENTHESES ()
#define FIELDS_REPEAT(...) FIELDS_REPEAT3(FIELDS_REPEAT3(FIELDS_REPEAT3(__VA_ARGS__)))
#define FIELDS_REPEAT3(...) FIELDS_REPEAT2(FIELDS_REPEAT2(FIELDS_REPEAT2(__VA_ARGS__)))
#define FIELDS_REPEAT2(...) FIELDS_REPEAT1(FIELDS_REPEAT1(FIELDS_REPEAT1(__VA_ARGS__)))
#define FIELDS_REPEAT1(...) FIELDS_REPEAT0(FIELDS_REPEAT0(FIELDS_REPEAT0(__VA_ARGS__)))
#define FIELDS_REPEAT0(...) __VA_ARGS__

namespace Fields {

/// A type with FIELDS.
template <class T>
concept Named = requires(T& value) { value.EachField([](const char*, auto&) {}); };

} // namespace Fields
