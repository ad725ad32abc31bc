#pragma once

namespace engine
{

/// Handed to `static void Describe(engine::TypeDescription<X>& type)`, which every class that stands in a file has.
/// Class headers need no more than this; the file with the Describe function includes
/// engine/describe/TypeDescription.h.
template <class C>
class TypeDescription;

class TypeRegistry;

/// Makes a type of one's own stand in files as another one. Specialise it beside the type, with `using Type`,
/// `static Type Get(const T&)` and `static void Set(T&, const Type&)`; Set throws when the value does not fit.
template <class T>
struct StoredAs;

} // namespace engine
