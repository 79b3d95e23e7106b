uniform float _Fade;
void main() {
  vec4 c = texture(_MainTex, uv);
  float gray = dot(c.rgb, vec3(0.3, 0.59, 0.11));
  result = vec4(mix(c.rgb, gray * vec3(1.1, 0.9, 0.66), _Fade), c.a);
}
