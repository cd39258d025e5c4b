// banners/living 0 760x640, promotions/interior 1 640x480, notices/workshop 2 640x480

// A living room: the window is in the left wall, the viewer stands where the fourth wall would be.

float leaves(vec3 p, float r) {
  float d = 1e5;
  for (int i = 0; i < 9; i++) {
    float a = float(i) * 2.4, lift_ = 0.35 + 0.07 * float(i);
    vec3 tip = vec3(cos(a) * r * (1.1 - 0.07 * float(i)), lift_ * r * 2.2, sin(a) * r * (1.1 - 0.07 * float(i)));
    vec3 q = p - tip * 0.72;
    vec3 along = normalize(tip);
    float len = dot(q, along);
    vec3 side = q - along * len;
    d = min(d, (length(vec3(len * 0.42, length(side.xz), side.y * 4.0)) - r * 0.2) * 0.35);
    d = min(d, rod(p, vec3(0), tip * 0.6, 0.006));
  }
  return d;
}

float relief(vec3 p) {
  if (p.y < 0.03 && p.y > 0.004) return (noise(p.xz * 120.0) - 0.5) * 0.004;
  if (p.y > 0.1 && p.y < 0.95 && p.z > -2.6) return (noise(p.xy * 190.0) + noise(p.zy * 190.0) - 1.0) * 0.0006;
  return 0.0;
}

float sofa(vec3 p) {
  float d = box(p - vec3(0, 0.27, 0), vec3(1.15, 0.16, 0.45), 0.06);
  d = min(d, box(p - vec3(0, 0.55, -0.38), vec3(1.15, 0.32, 0.11), 0.08));
  vec3 arm = vec3(abs(p.x) - 1.2, p.y - 0.38, p.z);
  d = min(d, box(arm, vec3(0.1, 0.24, 0.47), 0.07));
  vec3 seat = vec3(abs(p.x) - 0.54, p.y - 0.47, p.z - 0.05);
  d = min(d, box(seat, vec3(0.53, 0.09, 0.42), 0.07));
  vec3 pillow = p - vec3(-0.8, 0.72, -0.12);
  pillow.xy = turn(0.35) * pillow.xy;
  d = min(d, box(pillow, vec3(0.22, 0.22, 0.07), 0.07));
  vec3 other = p - vec3(0.78, 0.7, -0.14);
  other.xy = turn(-0.25) * other.xy;
  return min(d, box(other, vec3(0.2, 0.2, 0.06), 0.06));
}

float map(vec3 p) {
  float back = p.z + 2.6;
  // The window: its frame is what is left of the wall.
  float left = p.x + 2.4;
  vec3 hole = p - vec3(-2.4, 1.45, -1.0);
  hole.z = abs(hole.z) - 0.62;
  left = max(left, -box(hole, vec3(0.5, 1.1, 0.58), 0.01));
  left = max(left, -(p.x + 2.55));
  float d = min(min(p.y, back), left);
  d = min(d, box(p - vec3(0.1, 0.008, -0.9), vec3(1.5, 0.01, 1.0), 0.01));
  d = min(d, sofa(p - vec3(0.35, 0, -2.0)));
  d = min(d, disc(p - vec3(0.15, 0.38, -0.75), 0.46, 0.018, 0.015));
  d = min(d, disc(p - vec3(0.15, 0.19, -0.75), 0.05, 0.18, 0.01));
  d = min(d, disc(p - vec3(0.15, 0.02, -0.75), 0.24, 0.012, 0.01));
  d = min(d, disc(p - vec3(0.02, 0.46, -0.72), 0.05, 0.06, 0.02));
  d = min(d, box(p - vec3(0.3, 0.413, -0.8), vec3(0.13, 0.014, 0.09), 0.003));
  d = min(d, min(disc(p - vec3(-1.8, 0.22, -2.1), 0.2, 0.22, 0.04), leaves(p - vec3(-1.8, 0.42, -2.1), 0.62)));
  // A lamp and a picture.
  d = min(d, min(rod(p, vec3(2.0, 0, -2.2), vec3(2.0, 1.55, -2.2), 0.014), disc(p - vec3(2.0, 0.015, -2.2), 0.16, 0.014, 0.005)));
  d = min(d, disc(p - vec3(2.0, 1.66, -2.2), 0.19, 0.14, 0.02));
  d = min(d, box(p - vec3(0.35, 1.72, -2.58), vec3(0.62, 0.42, 0.02), 0.004));
  return d;
}

Material material(vec3 p, vec3 n) {
  vec3 wallTint = variant == 1 ? vec3(0.34, 0.44, 0.4) : variant == 2 ? vec3(0.74, 0.6, 0.48) : vec3(0.78, 0.75, 0.7);
  vec3 cloth = variant == 1 ? vec3(0.78, 0.7, 0.58) : variant == 2 ? vec3(0.3, 0.36, 0.42) : vec3(0.42, 0.5, 0.5);
  if (p.y < 0.004) {
    float board = floor(p.x / 0.16);
    float shift_ = hash(vec2(board, 2)) * 1.2;
    float id = hash(vec2(board, floor((p.z + shift_) / 1.2)));
    vec3 wood = mix(vec3(0.42, 0.28, 0.17), vec3(0.58, 0.42, 0.28), id) * (0.85 + 0.25 * fbm(vec2(p.x * 50.0, p.z * 3.0)));
    if (fract(p.x / 0.16) < 0.015) wood *= 0.4;
    return paint(wood, 0.35);
  }
  if (p.y < 0.03 && p.z > -2.0) return paint(vec3(0.74, 0.7, 0.63) * (abs(fract(p.x * 2.0 + p.z * 2.0) - 0.5) < 0.04 || abs(fract(p.x * 2.0 - p.z * 2.0) - 0.5) < 0.04 ? 0.6 : 1.0), 1.0);
  if (p.z < -2.595 || (p.x < -2.39 && p.x > -2.41)) return paint(wallTint, 0.95);
  if (p.x < -2.35) return paint(vec3(0.85), 0.6);
  if (abs(p.x - 0.35) < 0.63 && p.y > 1.25 && p.z < -2.5) {
    vec2 q = p.xy - vec2(0.35, 1.72);
    if (rect(q, vec2(0.58, 0.38), 0.0) > 0.0) return paint(vec3(0.16, 0.12, 0.09), 0.5);
    float hill = q.y + 0.1 + 0.1 * sin(q.x * 5.0) ;
    float far = q.y - 0.06 + 0.07 * sin(q.x * 7.0 + 2.0);
    float sun = length(q - vec2(0.22, 0.18)) - 0.09;
    return paint(hill < 0.0 ? vec3(0.24, 0.36, 0.34) : far < 0.0 ? vec3(0.62, 0.52, 0.4) : sun < 0.0 ? vec3(0.85, 0.42, 0.2) : vec3(0.88, 0.82, 0.72), 0.8);
  }
  if (length(p.xz - vec2(2.0, -2.2)) < 0.2 && p.y > 1.5) return Material(vec3(0.9, 0.85, 0.75), 1.0, 0.0, vec3(1.0, 0.72, 0.42) * 1.1);
  if (length(p.xz - vec2(2.0, -2.2)) < 0.17) return Material(vec3(0.7, 0.55, 0.32), 0.35, 1.0, vec3(0));
  if (p.x < -0.95 && p.z < -1.2 && p.x < -1.0) {
    if (p.y < 0.45) return paint(vec3(0.8, 0.78, 0.74), 0.8);
    return paint(mix(vec3(0.05, 0.17, 0.05), vec3(0.16, 0.34, 0.1), noise(p.xy * 30.0)), 0.45);
  }
  if (length(p.xz - vec2(0.15, -0.75)) < 0.5 && p.z > -1.3) {
    if (p.y > 0.399) return paint(p.x < 0.1 ? vec3(0.75, 0.4, 0.25) : vec3(0.2, 0.3, 0.38), 0.5);
    return paint(vec3(0.4, 0.25, 0.14) * (0.85 + 0.3 * fbm(p.xz * vec2(50, 6))), 0.3);
  }
  vec3 s = p - vec3(0.35, 0, -2.0);
  if (s.y > 0.56 && s.z > -0.25) return paint(s.x < 0.0 ? vec3(0.78, 0.46, 0.24) : vec3(0.82, 0.78, 0.7), 1.0);
  return paint(cloth, 1.0);
}

vec3 sky(vec3 d) {
  // Daylight outside the window; a bright room behind the viewer.
  if (d.x < -0.2) return mix(vec3(1.9, 2.1, 2.3), vec3(1.1, 1.6, 2.6), clamp(d.y, 0.0, 1.0));
  return vec3(1.75, 1.7, 1.62);
}

View view() {
  View v;
  v.eye = vec3(0.45, 1.35, 3.1);
  v.target = vec3(-0.25, 0.85, -2.0);
  v.zoom = 2.0;
  v.sun = normalize(vec3(-0.85, 0.62, 0.14));
  v.sunColour = vec3(3.4, 3.0, 2.4);
  v.softness = 0.02;
  v.exposure = 0.55;
  return v;
}
