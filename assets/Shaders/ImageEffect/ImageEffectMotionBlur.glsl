uniform sampler2D _BeforeTex;
uniform float _AccumOrig;
void main() {
  result = mix(texture(_BeforeTex, uv), texture(_MainTex, uv), _AccumOrig);
}
