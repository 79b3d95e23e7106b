uniform vec2 _Power, _Width, _Phase;
void main() {
  result = texture(_MainTex, uv + _Power * sin(uv.yx * _Width + _Phase));
}
