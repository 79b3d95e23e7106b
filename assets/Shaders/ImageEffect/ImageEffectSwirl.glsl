uniform float _Power, _Radius;
uniform vec2 _ScreenSize, _Center;
void main() {
  vec2 from = uv * _ScreenSize - _Center;
  float inside = clamp(1.0 - length(from) / max(_Radius, 1.0), 0.0, 1.0);
  float angle = inside * inside * _Power;
  from = mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * from;
  result = texture(_MainTex, (from + _Center) / _ScreenSize);
}
