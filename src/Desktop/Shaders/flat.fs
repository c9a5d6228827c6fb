#version 330
in vec4 tint;
in vec2 at;
uniform sampler2D _MainTex;
#ifdef LOOK
uniform vec4 _Color, _FlashColor;
uniform float _AlphaValue, _Gray, _Ins;      // opacity; without colour; dissolved
uniform float _Visibility, _RaisedValue, _FlashSpeedX, _FlashSpeedY, _Flow_Light, _ColorSpeed;
uniform float time, unit;                    // seconds; a design pixel in pixels
uniform float isDrawn;                       // a picture that a camera drew: its colours carry their opacity already
#endif
out vec4 finalColor;
void main() {
    vec4 c = texture(_MainTex, at);
#ifdef LOOK
    if (isDrawn > 0.5) c.rgb /= max(c.a, 0.001);
    c *= tint * _Color;
    vec2 p = gl_FragCoord.xy / unit;
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), _Gray);
    // A band of light that runs over the screen, seen only where a picture asks for it.
    float band = fract((p.x + p.y * 0.5) / 420.0 - time * 0.35 * max(_FlashSpeedX, 1.0));
    float width = clamp(abs(_RaisedValue) * 2.5, 0.05, 0.3);
    c.rgb += _FlashColor.rgb * _Visibility * smoothstep(width, 0.0, abs(band - 0.5)) * 0.9;
    c.rgb *= 1.0 + _Flow_Light * (0.25 + 0.25 * sin(time * max(_ColorSpeed, 0.1) * 2.0 - p.y * 0.01 * _FlashSpeedY));
    float grain = fract(sin(dot(floor(p / 3.0), vec2(12.9898, 78.233))) * 43758.5453);
    c.a *= _AlphaValue * step(_Ins, grain);
    c.rgb = mix(c.rgb, vec3(1.0, 0.75, 0.35), step(grain, _Ins * 1.15) * step(0.001, _Ins));
    finalColor = c;
#else
    finalColor = c * tint;
#endif
#ifdef COUNT
    finalColor = vec4(0.1, 0.04, 0.02, 1.0);
#endif
}
