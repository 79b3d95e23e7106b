uniform vec2 _Offset;
void main() {
  result = (texture(_MainTex, uv - _Offset) + texture(_MainTex, uv + vec2(-_Offset.x, _Offset.y)) +
            texture(_MainTex, uv + _Offset) + texture(_MainTex, uv + vec2(_Offset.x, -_Offset.y))) * 0.25;
}
