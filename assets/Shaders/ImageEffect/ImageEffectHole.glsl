uniform float _InSize, _OutSize;
uniform vec2 _ScreenSize, _Center;
void main() {
  vec4 c = texture(_MainTex, uv);
  float away = length(uv * _ScreenSize - _Center);
  result = vec4(c.rgb * (1.0 - smoothstep(_InSize, max(_OutSize, _InSize + 1.0), away)), c.a);
}
