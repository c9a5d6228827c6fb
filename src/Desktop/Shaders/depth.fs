#version 330
// Shadow pass: solid.vs with the light's matrix as viewProj; only depth is written.
out vec4 finalColor;
void main() { finalColor = vec4(1.0); }
