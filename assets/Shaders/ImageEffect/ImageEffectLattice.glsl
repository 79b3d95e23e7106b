uniform float _Fade, _Size;
uniform vec4 _FillColor;
void main() {
  vec4 c = texture(_MainTex, uv);
  vec2 cell = abs(fract(gl_FragCoord.xy / max(_Size, 1.0)) - 0.5) * 2.0;
  float fill = step(1.0 - _Fade, max(cell.x, cell.y));
  result = vec4(mix(c.rgb, _FillColor.rgb, fill * _FillColor.a), c.a);
}
