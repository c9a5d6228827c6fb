#version 330
// Interface, sprites, particles, trails and lines: vertices already in the world.
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 colour;
layout(location = 2) in vec2 uv;
uniform mat4 viewProj;
out vec4 tint;
out vec2 at;
void main() {
    tint = colour;
    at = uv;
    gl_Position = viewProj * vec4(position, 1.0);
}
