uniform sampler2D _DamageTex;
void main() {
  vec4 c = texture(_MainTex, uv), damage = texture(_DamageTex, uv);
  result = vec4(c.rgb * (1.0 - damage.a) + damage.rgb, c.a);
}
