#pragma once

class Object;

// A dark round place on the floor below an object, which no flash lights up.
void AddShadow(Object& owner, float radius);
