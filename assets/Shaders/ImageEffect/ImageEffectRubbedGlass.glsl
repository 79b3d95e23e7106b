uniform float _Power;
uniform vec2 _ScreenSize;
void main() {
  vec2 at = floor(uv * _ScreenSize / 3.0);
  vec2 noise = fract(sin(vec2(dot(at, vec2(12.99, 78.23)), dot(at, vec2(39.35, 11.14)))) * 43758.5) - 0.5;
  result = texture(_MainTex, uv + noise * _Power / _ScreenSize);
}
