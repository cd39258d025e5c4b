#version 300 es
// Follows light through a scene that is given as distances. A scene file adds map, material, sky and view.
precision highp float;
precision highp int;
out vec4 colour;
uniform vec2 size;
uniform vec2 corner;
uniform int samples;
uniform int variant;

const float PI = 3.14159265;
uint state;

float random() {
  state = state * 747796405u + 2891336453u;
  uint word = ((state >> ((state >> 28u) + 4u)) ^ state) * 277803737u;
  return float((word >> 22u) ^ word) / 4294967296.0;
}

float hash(vec2 p) {
  p = fract(p * vec2(123.34, 456.21));
  p += dot(p, p + 45.32);
  return fract(p.x * p.y);
}
float noise(vec2 p) {
  vec2 cell = floor(p), f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(cell), hash(cell + vec2(1, 0)), f.x), mix(hash(cell + vec2(0, 1)), hash(cell + vec2(1, 1)), f.x), f.y);
}
float fbm(vec2 p) {
  float sum = 0.0, part = 0.5;
  for (int octave = 0; octave < 5; octave++) {
    sum += part * noise(p);
    p = mat2(1.6, 1.2, -1.2, 1.6) * p;
    part *= 0.5;
  }
  return sum;
}

float box(vec3 p, vec3 half_, float r) {
  vec3 q = abs(p) - half_ + r;
  return length(max(q, 0.0)) + min(max(q.x, max(q.y, q.z)), 0.0) - r;
}
float rect(vec2 p, vec2 half_, float r) {
  vec2 q = abs(p) - half_ + r;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - r;
}
float rod(vec3 p, vec3 a, vec3 b, float r) {
  vec3 pa = p - a, ba = b - a;
  return length(pa - ba * clamp(dot(pa, ba) / dot(ba, ba), 0.0, 1.0)) - r;
}
float segment(vec2 p, vec2 a, vec2 b) {
  vec2 pa = p - a, ba = b - a;
  return length(pa - ba * clamp(dot(pa, ba) / dot(ba, ba), 0.0, 1.0));
}
// Stands upright.
float disc(vec3 p, float r, float half_, float edge) {
  vec2 d = vec2(length(p.xz) - r, abs(p.y) - half_) + edge;
  return min(max(d.x, d.y), 0.0) + length(max(d, 0.0)) - edge;
}
float smoothMin(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.0) / k;
  return min(a, b) - h * h * k * 0.25;
}
mat2 turn(float angle) {
  float s = sin(angle), c = cos(angle);
  return mat2(c, -s, s, c);
}

struct Material {
  vec3 tint;
  float rough; // 1 is matt, 0 a mirror
  float metal;
  vec3 glow;
};
Material paint(vec3 tint, float rough) {
  return Material(tint, rough, 0.0, vec3(0));
}

struct View {
  vec3 eye, target;
  float zoom;
  vec3 sun; // where the light comes from
  vec3 sunColour;
  float softness; // of its shadows
  float exposure;
};

float map(vec3 p);
// Fine unevenness that only turns the light, in metres.
float relief(vec3 p);
Material material(vec3 p, vec3 normal);
vec3 sky(vec3 direction);
View view();

float surface(vec3 p) {
  return map(p) - relief(p);
}
vec3 normalAt(vec3 p, float e) {
  vec2 k = vec2(1, -1);
  return normalize(k.xyy * surface(p + k.xyy * e) + k.yyx * surface(p + k.yyx * e) + k.yxy * surface(p + k.yxy * e) + k.xxx * surface(p + k.xxx * e));
}

float march(vec3 from, vec3 along, float far) {
  float t = 0.0;
  for (int step_ = 0; step_ < 140; step_++) {
    float d = map(from + along * t);
    if (d < 0.00025 * (1.0 + t)) return t;
    t += d * 0.92;
    if (t > far) return -1.0;
  }
  return t;
}

vec3 anywhere() {
  float z = random() * 2.0 - 1.0, angle = random() * 2.0 * PI, r = sqrt(max(0.0, 1.0 - z * z));
  return vec3(r * cos(angle), r * sin(angle), z);
}

const float FAR = 400.0;

vec3 follow(vec3 from, vec3 along, View v) {
  vec3 sum = vec3(0), through = vec3(1);
  for (int bounce = 0; bounce < 3; bounce++) {
    float t = march(from, along, FAR);
    if (t < 0.0) return sum + through * sky(along);
    vec3 p = from + along * t;
    float e = 0.0004 * (1.0 + t);
    vec3 n = normalAt(p, e);
    if (dot(n, along) > 0.0) n = -n;
    Material m = material(p, n);
    sum += through * m.glow;
    from = p + n * e * 4.0;
    float glance = pow(1.0 - max(0.0, -dot(n, along)), 5.0);
    float mirror = mix(mix(0.04, 1.0, glance) * (1.0 - m.rough * 0.9), 0.95, m.metal);
    if (random() < mirror) {
      along = normalize(reflect(along, n) + anywhere() * m.rough * m.rough * 0.8);
      if (dot(along, n) < 0.0) along = reflect(along, n);
      through *= mix(vec3(1), m.tint, m.metal);
    } else {
      through *= m.tint;
      vec3 light = normalize(v.sun + anywhere() * v.softness);
      float facing = dot(n, light);
      if (facing > 0.0 && march(from, light, FAR) < 0.0) sum += through * v.sunColour * facing;
      along = normalize(n + anywhere() * 0.999);
    }
  }
  return sum;
}

vec3 film(vec3 c) {
  c = max(c, 0.0);
  c = (c * (2.51 * c + 0.03)) / (c * (2.43 * c + 0.59) + 0.14);
  c = pow(clamp(c, 0.0, 1.0), vec3(1.0 / 2.2));
  return mix(c, c * c * (3.0 - 2.0 * c), 0.35);
}

void main() {
  vec2 pixel = gl_FragCoord.xy;
  state = uint(pixel.x) * 1973u + uint(pixel.y) * 9277u + 7u;
  random();
  View v = view();
  vec3 ahead = normalize(v.target - v.eye);
  vec3 right = normalize(cross(ahead, abs(ahead.y) > 0.99 ? vec3(0, 0, -1) : vec3(0, 1, 0)));
  vec3 up = cross(right, ahead);
  vec3 sum = vec3(0);
  for (int s = 0; s < samples; s++) {
    vec2 at = (2.0 * (pixel + vec2(random(), random()) - 0.5) - size) / min(size.x, size.y);
    vec3 light = follow(v.eye, normalize(ahead * v.zoom + right * at.x + up * at.y), v);
    sum += min(light, vec3(4));
  }
  vec2 edge = pixel / size - 0.5;
  vec3 seen = film(sum / float(samples) * v.exposure * (1.0 - dot(edge, edge) * 0.55));
  // The grain of a phone's camera.
  colour = vec4(seen + (random() + random() - 1.0) * 0.018, 1);
}
