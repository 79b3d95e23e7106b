void main() {
  vec2 from = uv - 0.5;
  vec2 bent = uv + from * dot(from, from) * 0.12;
  vec3 c = vec3(texture(_MainTex, bent + vec2(0.001, 0)).r, texture(_MainTex, bent).g,
                texture(_MainTex, bent - vec2(0.001, 0)).b);
  bool inside = all(greaterThan(bent, vec2(0))) && all(lessThan(bent, vec2(1)));
  result = vec4(inside ? c * (0.9 + 0.1 * sin(gl_FragCoord.y * 3.14159)) : vec3(0), 1);
}
