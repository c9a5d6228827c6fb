#version 330
// One shader for figures and scenery. Vertices are in the space of their bone; scenery uses bone 0 = its own place.
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 kind;           // x = bone number, y = surface: 0 matt, 1 metal, 2 glow, 3 silk, 4 ground, 9 ink line
layout(location = 2) in vec3 normal;         // one normal per face = flat look
layout(location = 3) in vec4 colour;
uniform vec4 bones[72];                      // 24 bones, 3 rows each, already in the world
uniform mat4 viewProj, shadowMatrix;
uniform vec3 eye, lightDir, sunColor, skyColor, bounceColor, rimColor;
uniform vec2 fogRange;                       // start, 1 / length
uniform vec2 outline;                        // width of the ink line: for each metre of distance, and at any distance
uniform float _LightPower;
uniform vec4 clearing;                       // a plane across the ground, and a height: what stands before it and rises above that is left out
uniform vec4 _Wind;                          // metres that it carries what is one metre above the height w
out vec3 sunPart;
out vec3 skyPart;
out vec4 shadowPos;                          // w = fog
out vec2 before;                             // metres before the plane, and above the height
void main() {
    int b = int(kind.x + 0.5) * 3;
    vec4 p = vec4(position, 1.0);
    vec3 w = vec3(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p));
    float free = max(position.y - _Wind.w, 0.0);
    w += _Wind.xyz * (free * free);
    vec3 n = normalize(vec3(dot(bones[b].xyz, normal), dot(bones[b + 1].xyz, normal), dot(bones[b + 2].xyz, normal)));
    vec3 toEye = eye - w;
    float dist = length(toEye);
    toEye /= dist;
    float fog = clamp((dist - fogRange.x) * fogRange.y, 0.0, 1.0);
    vec3 c = colour.rgb * _LightPower;
    if (kind.y > 8.5) {                      // the same faces turned inside out, pushed along the normal
        // Never thicker than 2 cm on a figure of natural size, or those far away drown in ink.
        w += n * min(outline.x * dist + outline.y, 0.02 * length(bones[b].xyz));
        sunPart = vec3(0.0);
        skyPart = c;
    } else if (kind.y > 1.5 && kind.y < 2.5) {
        sunPart = vec3(0.0);
        skyPart = c;
    } else {
        float sun = clamp(dot(n, lightDir) * 0.9 + 0.1, 0.0, 1.0);
        float edge = pow(1.0 - clamp(dot(n, toEye), 0.0, 1.0), 3.0) * clamp(n.y * 0.6 + 0.5, 0.0, 1.0);
        vec3 shine = vec3(0.0);
        if (kind.y > 0.5 && kind.y < 3.5) {
            float s = max(dot(n, normalize(lightDir + toEye)), 0.0);
            shine = kind.y < 1.5 ? (c * 0.9 + 0.25) * pow(s, 14.0) : (c * 0.5 + 0.1) * pow(s, 6.0);
        }
        sunPart = (c * sun + shine) * sunColor;
        skyPart = c * mix(bounceColor, skyColor, n.y * 0.5 + 0.5) + rimColor * edge * (0.35 + c);
    }
    before = vec2(dot(vec3(w.xz, 1.0), clearing.xyz), kind.y > 3.5 && kind.y < 4.5 ? 0.0 : w.y - clearing.w);
    shadowPos = vec4((shadowMatrix * vec4(w + n * 0.03, 1.0)).xyz * 0.5 + 0.5, fog);
    gl_Position = viewProj * vec4(w, 1.0);
}
