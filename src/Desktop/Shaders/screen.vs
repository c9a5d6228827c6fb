#version 330
// A picture as large as the target.
layout(location = 0) in vec3 position;
layout(location = 2) in vec2 uv;
uniform float flip;                          // -1 when drawing into a picture, whose upper row comes first
out vec2 at;
void main() {
    at = uv;
    gl_Position = vec4(position.x, position.y * flip, 0.0, 1.0);
}
