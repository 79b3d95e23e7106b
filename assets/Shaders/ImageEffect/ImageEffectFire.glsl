uniform sampler2D _FireTex;
uniform float _Time;
void main() {
  vec4 c = texture(_MainTex, uv);
  vec4 fire = texture(_FireTex, fract(vec2(uv.x * 2.0, uv.y - _Time * 0.4))) * (1.0 - smoothstep(0.0, 0.5, uv.y));
  result = vec4(c.rgb + fire.rgb, c.a);
}
