uniform float _Fade;
void main() {
  vec4 c = texture(_MainTex, uv);
  result = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), _Fade), c.a);
}
