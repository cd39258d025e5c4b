// notices/lift 0 640x480, promotions/laundry 1 640x480

// A lift lobby, and a row of washing machines. The wall is at z = 0, in metres.

float relief(vec3 p) {
  if (variant == 0 && abs(p.x) < 0.6 && p.y < 2.2) return (noise(vec2(p.x * 4.0, p.y * 700.0)) - 0.5) * 0.00004;
  return 0.0;
}

float map(vec3 p) {
  if (variant == 0) {
    float wall = max(p.z, -box(p - vec3(0, 1.05, 0), vec3(0.56, 1.1, 0.12), 0.002));
    vec3 leaf = p - vec3(0, 1.05, -0.09);
    leaf.x = abs(leaf.x) - 0.2815;
    float doors = box(leaf, vec3(0.28, 1.1, 0.02), 0.002);
    float frame = max(box(p - vec3(0, 1.05, 0.0), vec3(0.63, 1.19, 0.02), 0.003), -box(p - vec3(0, 1.0, 0), vec3(0.555, 1.16, 0.1), 0.0));
    float panel = box(p - vec3(0.95, 1.15, 0.005), vec3(0.065, 0.17, 0.008), 0.004);
    float button = min(disc((p - vec3(0.95, 1.19, 0.014)).xzy, 0.02, 0.004, 0.002), disc((p - vec3(0.95, 1.11, 0.014)).xzy, 0.02, 0.004, 0.002));
    float potted = min(disc(p - vec3(-1.15, 0.25, 0.35), 0.2, 0.25, 0.02), length((p - vec3(-1.15, 0.95, 0.35)) * vec3(1.0, 0.62, 1.0)) - 0.3 + (noise(p.xy * 19.0) + noise(p.zy * 23.0 + 4.0) - 1.0) * 0.12);
    return min(min(min(wall, doors), min(frame, panel)), min(min(button, p.y), potted * 0.7));
  }
  vec3 q = p;
  q.x = mod(p.x + 0.35, 0.7) - 0.35;
  float body = box(q - vec3(0, 0.47, 0.3), vec3(0.335, 0.46, 0.3), 0.02);
  vec3 door = (q - vec3(0, 0.46, 0.6)).xzy;
  float ring = length(vec2(length(door.xz) - 0.195, door.y)) - 0.032;
  float glass = length((door + vec3(0, 0.1, 0)) * vec3(1, 1, 1)) - 0.215;
  float knob = disc((q - vec3(0.2, 0.83, 0.61)).xzy, 0.036, 0.016, 0.006);
  float tray = box(q - vec3(-0.2, 0.83, 0.6), vec3(0.1, 0.045, 0.006), 0.004);
  float top = box(p - vec3(0, 0.97, 0.31), vec3(9.0, 0.022, 0.33), 0.004);
  float basket = max(box(p - vec3(0.35, 1.1, 0.33), vec3(0.24, 0.11, 0.17), 0.03), -box(p - vec3(0.35, 1.16, 0.33), vec3(0.22, 0.14, 0.15), 0.02));
  float towels = min(box(p - vec3(0.3, 1.19, 0.33), vec3(0.14, 0.05, 0.12), 0.04), box(p - vec3(0.42, 1.25, 0.34), vec3(0.1, 0.035, 0.11), 0.03));
  return min(min(min(body, ring), min(glass, knob)), min(min(tray, top), min(min(p.z, p.y), min(basket, towels))));
}

Material material(vec3 p, vec3 n) {
  if (variant == 0) {
    if (p.y < 0.002) {
      vec2 t = abs(fract(p.xz / 0.6) - 0.5);
      return paint(max(t.x, t.y) > 0.496 ? vec3(0.25) : mix(vec3(0.5, 0.47, 0.43), vec3(0.66, 0.63, 0.58), fbm(p.xz * 3.0)), 0.06);
    }
    if (p.x < -0.8 && p.z > 0.03) {
      if (p.y < 0.51) return paint(vec3(0.13, 0.14, 0.15), 0.5);
      return paint(mix(vec3(0.04, 0.14, 0.04), vec3(0.2, 0.38, 0.1), noise(p.xy * 26.0)), 0.6);
    }
    if (length(p.xy - vec2(0.95, 1.19)) < 0.021 && p.z > 0.012) return Material(vec3(0.9), 0.4, 0.0, vec3(1.0, 0.62, 0.2) * 1.6);
    if (abs(p.x) < 0.635 && p.y < 2.26) return Material(vec3(0.74, 0.71, 0.66), 0.24, 1.0, vec3(0));
    if (abs(p.x - 0.95) < 0.067 && abs(p.y - 1.15) < 0.172) return Material(vec3(0.5, 0.48, 0.46), 0.25, 1.0, vec3(0));
    vec2 t = abs(fract(vec2(p.x / 1.2 + 0.5, p.y / 0.8)) - 0.5);
    if (max(t.x, t.y) > 0.4975) return paint(vec3(0.25, 0.23, 0.2), 0.6);
    float vein = fbm(p.xy * 1.6 + 2.2 * vec2(fbm(p.xy * 2.0), fbm(p.xy * 2.0 + 9.0)));
    return paint(mix(vec3(0.76, 0.72, 0.66), vec3(0.48, 0.42, 0.36), smoothstep(0.45, 0.56, vein) * smoothstep(0.68, 0.56, vein)), 0.16);
  }
  float x = mod(p.x + 0.35, 0.7) - 0.35;
  if (p.y > 1.13 && abs(p.x - 0.35) < 0.225 && p.z < 0.49 && p.z > 0.18) return paint(p.y > 1.215 ? vec3(0.82, 0.8, 0.75) : vec3(0.2, 0.45, 0.5), 1.0);
  if (p.y > 1.0 && p.z > 0.1) return paint(vec3(0.62, 0.44, 0.26) * (0.75 + 0.4 * step(0.5, fract(p.x * 26.0 + floor(p.y * 40.0) * 0.5))), 0.9);
  if (p.y > 0.94 && p.z > 0.0015) return paint(vec3(0.5, 0.34, 0.21) * (0.85 + 0.3 * fbm(vec2(p.x * 3.0, p.z * 50.0))), 0.4);
  if (p.z < 0.002) {
    vec2 t = abs(fract(p.xy / vec2(0.15, 0.15)) - 0.5);
    return paint(max(t.x, t.y) > 0.485 ? vec3(0.7) : vec3(0.16, 0.4, 0.42) * (0.85 + 0.3 * hash(floor(p.xy / 0.15))), 0.14);
  }
  if (p.y < 0.004) return paint(vec3(0.5), 0.3);
  float r = length(vec2(x, p.y - 0.46));
  if (r < 0.172 && p.z > 0.58) return Material(vec3(0.04, 0.06, 0.08), 0.02, 0.1, vec3(0));
  if (r < 0.232 && p.z > 0.602) return Material(vec3(0.78), 0.15, 1.0, vec3(0));
  return paint(vec3(0.84, 0.84, 0.83), 0.22);
}

vec3 sky(vec3 d) {
  float lamps = smoothstep(0.55, 0.8, d.y) * step(0.4, fract(d.x * 3.0));
  float window = smoothstep(0.4, 0.9, dot(d, normalize(vec3(-0.8, 0.3, 0.6))));
  return vec3(0.5, 0.48, 0.45) + lamps * vec3(1.3, 1.2, 1.05) + window * vec3(1.0, 1.05, 1.1);
}

View view() {
  View v;
  v.eye = variant == 0 ? vec3(-0.55, 1.35, 3.3) : vec3(-0.8, 1.35, 2.5);
  v.target = variant == 0 ? vec3(0, 1.12, 0) : vec3(0.1, 0.75, 0.3);
  v.zoom = variant == 0 ? 2.3 : 2.2;
  v.sun = normalize(vec3(-0.6, 0.7, 0.7));
  v.sunColour = vec3(1.0, 0.94, 0.84);
  v.softness = 0.2;
  v.exposure = 0.62;
  return v;
}
