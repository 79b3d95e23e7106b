uniform float _Fade;
void main() {
  vec4 c = texture(_MainTex, uv);
  result = vec4(mix(c.rgb, 1.0 - c.rgb, _Fade), c.a);
}
