uniform float _Size;
void main() {
  vec2 pixels = vec2(textureSize(_MainTex, 0));
  float size = max(_Size, 1.0);
  result = texture(_MainTex, (floor(uv * pixels / size) + 0.5) * size / pixels);
}
