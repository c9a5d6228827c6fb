#version 330
// Effects on a whole picture, one for each word that switches it on. at.y counts from the top, places from the bottom.
in vec2 at;
uniform sampler2D _MainTex;
uniform float shape;                         // width / height
out vec4 finalColor;
vec3 see(vec2 from) { return texture(_MainTex, clamp(from, 0.0, 1.0)).rgb; }
vec2 place(vec2 p) { return vec2(p.x, 1.0 - p.y); }

#if defined(LUMINANCE)
uniform float _Saturation, _R, _G, _B;
vec3 picture() { vec3 c = see(at); return mix(vec3(dot(c, vec3(_R, _G, _B))), c, _Saturation); }
#elif defined(MULTIPLY)
uniform vec4 _Color;
vec3 picture() { return see(at) * _Color.rgb; }
#elif defined(ADD)
uniform vec4 _Color;
vec3 picture() { return see(at) + _Color.rgb * _Color.a; }
#elif defined(NEGATIVE)
uniform float _M;
vec3 picture() { vec3 c = see(at); return mix(c, 1.0 - c, _M); }
#elif defined(RADIALBLUR)
uniform float _CenterX, _CenterY, _Strength;
vec3 picture() {
    vec2 step = (place(vec2(_CenterX, _CenterY)) - at) * _Strength * 0.02;
    vec3 sum = vec3(0.0);
    for (int i = 0; i < 8; i++) sum += see(at + step * float(i));
    return sum / 8.0;
}
#elif defined(EXPLODE)
uniform vec4 center;                         // x, y, amplitude, range
uniform float Power;
vec3 picture() {
    vec2 d = (at - place(center.xy)) * vec2(shape, 1.0);
    float far = length(d), edge = exp(-Power * Power * (far - center.w) * (far - center.w));
    return see(at - d / max(far, 0.001) * edge * center.z);
}
#elif defined(PINCH)
uniform vec4 _RPQ, _Center;                  // radius, pull, sharpness
vec3 picture() {
    vec2 d = at - place(_Center.xy);
    float near = clamp(1.0 - length(d * vec2(shape, 1.0)) / max(_RPQ.x, 0.001), 0.0, 1.0);
    return see(at + d * _RPQ.y * pow(near, max(_RPQ.z, 0.1)));
}
#elif defined(WAVES)
uniform vec4 _Wave0, _Wave1, _Wave2, _Wave3; // x, y, radius, strength
uniform vec4 _Color0, _Color1, _Color2, _Color3;
vec2 moved; vec3 tint;
void wave(vec4 w, vec4 colour) {
    if (w.w <= 0.0) return;
    vec2 d = (at - place(w.xy)) * vec2(shape, 1.0);
    float far = length(d), ring = exp(-400.0 * (far - w.z) * (far - w.z)) * w.w;
    moved -= d / max(far, 0.001) * ring * 0.1;
    tint = mix(tint, colour.rgb, ring * colour.a * 0.4);
}
vec3 picture() {
    moved = at; tint = vec3(1.0);
    wave(_Wave0, _Color0); wave(_Wave1, _Color1); wave(_Wave2, _Color2); wave(_Wave3, _Color3);
    return see(moved) * tint;
}
#else
vec3 picture() { return see(at); }
#endif

void main() { finalColor = vec4(picture(), 1.0); }
