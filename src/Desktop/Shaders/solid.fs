#version 330
in vec3 sunPart;
in vec3 skyPart;
in vec4 shadowPos;
in vec2 before;
uniform sampler2D shadowMap;
uniform vec3 fogColor;
uniform vec4 _Color;
uniform float _AlphaValue, shadowOn;
// Not among the looks: a driver builds a program when it is first drawn with, and that would stall a fight at its first wound.
uniform vec4 _FlashColor;                    // w = how much of it
#ifdef LOOK
uniform float _Gray, _Ins;                   // without colour; dissolved, each 0 to 1
#endif
out vec4 finalColor;
float lit(vec2 o) { return texture(shadowMap, shadowPos.xy + o).r < shadowPos.z - 0.0012 ? 0.0 : 1.0; }
float grain() { return fract(sin(dot(floor(gl_FragCoord.xy / 2.0), vec2(12.9898, 78.233))) * 43758.5453); }
void main() {
#ifdef CLEARING
    if (min(before.x, before.y) * 2.0 > grain()) discard;
#endif
    float s = 1.0;
    if (shadowOn > 0.5 && all(lessThan(abs(shadowPos.xy - 0.5), vec2(0.499)))) {
        // Nine neighbours weigh by how near they are, so that no edge shows the map's squares.
        vec2 side = 1.0 / vec2(textureSize(shadowMap, 0)), f = fract(shadowPos.xy / side);
        s = 0.0;
        for (int y = -1; y < 2; y++)
            for (int x = -1; x < 2; x++)
                s += lit(side * vec2(x, y)) * (x < 0 ? 1.0 - f.x : x > 0 ? f.x : 1.0) * (y < 0 ? 1.0 - f.y : y > 0 ? f.y : 1.0) * 0.25;
    }
    vec3 c = (skyPart + sunPart * s) * _Color.rgb;
#ifdef LOOK
    if (grain() < _Ins) discard;
    if (grain() < _Ins * 1.15) c = mix(c, vec3(1.0, 0.75, 0.35), 0.8);
    c = mix(c, vec3(dot(c, vec3(0.3, 0.59, 0.11))), _Gray);
#endif
    c = mix(c, _FlashColor.rgb, _FlashColor.w);
    finalColor = vec4(mix(c, fogColor, shadowPos.w), _AlphaValue * _Color.a);
#ifdef COUNT
    finalColor = vec4(0.1, 0.04, 0.02, 1.0);
#endif
}
