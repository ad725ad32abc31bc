// Softens a picture. Pass 0 copies; then come three kernels, small, medium and big, each first across and then upwards.
// _Radius stretches them.
#pragma keywords GAMMA_CORRECTION
#pragma cull None
#pragma depth None
#pragma property _Radius 1
uniform sampler2D _MainTex;
uniform float _Radius;

#pragma pass
#pragma vertex
#pragma include WholeTarget
#pragma fragment
in vec2 uv;
out vec4 color;
void main()
{
    color = texture(_MainTex, uv);
}

#pragma pass
#define ACROSS 1.0
#define REACH 2
#pragma fragment
#pragma include Blur
#pragma pass
#define ACROSS 0.0
#define REACH 2
#pragma fragment
#pragma include Blur

#pragma pass
#define ACROSS 1.0
#define REACH 4
#pragma fragment
#pragma include Blur
#pragma pass
#define ACROSS 0.0
#define REACH 4
#pragma fragment
#pragma include Blur

#pragma pass
#define ACROSS 1.0
#define REACH 7
#pragma fragment
#pragma include Blur
#pragma pass
#define ACROSS 0.0
#define REACH 7
#pragma fragment
#pragma include Blur
