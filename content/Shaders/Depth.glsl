// Only how far away things are.
#ifdef VERTEX
layout(location = 0) in vec3 position;

uniform mat4 Place, ToScreen;

void main() { gl_Position = ToScreen * Place * vec4(position, 1); }
#endif

#ifdef FRAGMENT
void main() {}
#endif
