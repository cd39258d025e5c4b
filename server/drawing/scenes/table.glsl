// promotions/coffee 0 640x480, rewards/coffee 1 640x480, promotions/breakfast 2 640x480, notices/keys 3 640x480, promotions/plants 4 640x480, rewards/plant 5 640x480, notices/market 6 640x480

// Small things on a wooden table, which lies at y = 0. In decimetres.

float ring(vec3 p, float r, float thick) {
  return length(vec2(length(p.xz) - r, p.y)) - thick;
}

float cup(vec3 p) {
  float wide = 0.3 + 0.16 * smoothstep(0.0, 0.62, p.y);
  float outer = max(length(p.xz) - wide, abs(p.y - 0.4) - 0.36);
  float d = max(outer, -max(length(p.xz) - wide + 0.03, -(p.y - 0.09)));
  d = min(d, max(length(p.xz) - wide + 0.01, abs(p.y - 0.62) - 0.02));
  vec3 h = p - vec3(0.48, 0.44, 0);
  d = min(d, max(length(vec2(length(h.xy) - 0.15, h.z)) - 0.032, -(p.x - 0.4)));
  float saucer = length(p.xz);
  return min(d * 0.8, disc(p - vec3(0, 0.03 + 0.05 * saucer * saucer, 0), 0.78, 0.018, 0.015) * 0.8);
}

float leaf(vec3 p, vec3 dir, float len, float wide) {
  vec3 side = normalize(cross(dir, vec3(0, 1, 0)));
  vec3 up = cross(side, dir);
  vec3 q = vec3(dot(p, side), dot(p, up), dot(p, dir) - len * 0.55);
  q.y += q.z * q.z * 0.55 - abs(q.x) * 0.35;
  return (length(vec3(q.x / wide, q.y * 9.0, q.z / (len * 0.5))) - 1.0) * min(wide, 0.1) * 0.8;
}

float pot(vec3 p, float size, float kind) {
  float wide = size * (0.72 + 0.3 * p.y / size);
  float d = max(length(p.xz) - wide, abs(p.y - size * 0.6) - size * 0.6) * 0.85;
  d = max(d, -max(length(p.xz) - wide + 0.06, -(p.y - size * 0.95)));
  vec3 top = p - vec3(0, size * 0.9, 0);
  if (length(top) > size * 5.0) return min(d, length(top) - size * 4.4);
  for (int i = 0; i < 11; i++) {
    float a = float(i) * 2.4 + kind;
    float rise = kind > 1.5 ? 1.9 : 0.45 + 0.14 * float(i);
    vec3 dir = normalize(vec3(cos(a), rise, sin(a)));
    float len = size * (kind > 1.5 ? 2.2 + 0.5 * sin(a * 3.0) : 2.5 - 0.06 * float(i));
    d = min(d, leaf(top, dir, len, size * (kind > 1.5 ? 0.16 : 0.42)));
  }
  return d;
}

bool coffee() { return variant < 3; }
bool plants() { return variant == 4 || variant == 5; }

// Fruit in wooden crates, four kinds.
vec3 fruitCell(vec2 p) {
  vec2 crate = floor(p / vec2(3.0, 2.4));
  return vec3(crate, mod(crate.x + crate.y * 2.0 + 8.0, 4.0));
}
float fruit(vec3 p) {
  vec3 cell = fruitCell(p.xz);
  vec2 inside = mod(p.xz, vec2(3.0, 2.4));
  float step_ = cell.z < 0.5 ? 0.56 : cell.z < 1.5 ? 0.7 : cell.z < 2.5 ? 0.46 : 0.62;
  float d = 1e5;
  vec2 base = floor(inside / step_);
  for (int x = -1; x <= 1; x++)
    for (int y = -1; y <= 1; y++) {
      vec2 id = base + vec2(x, y);
      vec2 c = (id + 0.5) * step_;
      if (c.x < 0.2 || c.y < 0.2 || c.x > 2.8 || c.y > 2.2) continue;
      vec2 jig = vec2(hash(id + cell.xy * 9.0), hash(id + cell.xy * 7.0 + 3.0)) - 0.5;
      d = min(d, length(vec3(inside - c - jig * step_ * 0.25, p.y - 0.32 - 0.16 * hash(id + cell.xy)).xzy) - step_ * 0.52);
    }
  return d;
}

float relief(vec3 p) {
  if (p.y < 0.002) return (fbm(vec2(p.x * 2.0, p.z * 34.0)) - 0.5) * 0.006;
  if (variant == 6) return (noise(p.xz * 26.0) - 0.5) * 0.006;
  return 0.0;
}

float map(vec3 p) {
  float d = p.y;
  if (coffee()) {
    d = min(d, cup(p - vec3(-0.25, 0, 0)));
    d = min(d, min(rod(p, vec3(0.62, 0.07, 0.5), vec3(0.1, 0.07, 0.95), 0.025), (length((p - vec3(0.72, 0.07, 0.41)) * vec3(0.8, 2.5, 1.0)) - 0.1) * 0.4));
    if (variant == 2) {
      vec3 q = p - vec3(1.55, 0, -0.35);
      d = min(d, disc(q - vec3(0, 0.04, 0), 0.95, 0.025, 0.02));
      for (int i = 0; i < 3; i++) {
        vec3 t = q - vec3(-0.2 + 0.2 * float(i), 0.2 + 0.11 * float(i), 0.1 - 0.12 * float(i));
        t.xz = turn(0.3 + 0.25 * float(i)) * t.xz;
        d = min(d, box(t, vec3(0.42, 0.06, 0.42), 0.05));
      }
    } else {
      vec3 q = p - vec3(1.35, 0, -0.9);
      for (int i = 0; i < 5; i++) {
        vec3 b = q - vec3(hash(vec2(i, 1)) * 1.3 - 0.6, 0.05, hash(vec2(i, 5)) * 1.1 - 0.2);
        b.xz = turn(float(i) * 1.3) * b.xz;
        d = min(d, (length(b * vec3(1.0, 1.5, 1.5)) - 0.085) * 0.6);
      }
    }
    return d;
  }
  if (variant == 3) {
    vec3 q = p - vec3(0, 0.05, 0);
    d = min(d, ring((q - vec3(-0.25, 0.03, 0.0)), 0.34, 0.022));
    for (int i = 0; i < 2; i++) {
      vec3 k = q - vec3(0.08, 0.0, -0.02);
      k.xz = turn(-0.35 + 0.75 * float(i)) * k.xz;
      k.y -= 0.03 * float(i);
      float head = max(disc(k - vec3(0.28, 0, 0), 0.23, 0.02, 0.01), -(length(k.xz - vec2(0.16, 0)) - 0.06));
      float blade = box(k - vec3(0.85, 0, 0), vec3(0.42, 0.02, 0.065), 0.008);
      blade = max(blade, -box(vec3(mod(k.x, 0.13) - 0.065, k.y, k.z - 0.075), vec3(0.03, 0.1, 0.03 + 0.02 * sin(k.x * 21.0)), 0.0));
      d = min(d, min(head, blade));
    }
    // The tag is a little house.
    vec3 h = q - vec3(-1.0, 0.0, 0.3);
    h.xz = turn(0.5) * h.xz;
    float house = max(max(abs(h.x) - 0.34, abs(h.z - 0.08) - 0.3), abs(h.y) - 0.03);
    float roof = max(max(abs(h.x) * 0.72 - h.z - 0.62, h.z + 0.2), abs(h.y) - 0.03) * 0.8;
    return min(d, max(min(house, roof), -(length(h.xz - vec2(0, -0.32)) - 0.05)));
  }
  if (plants()) {
    d = min(d, pot(p - vec3(0, 0, 0), 0.62, 0.0));
    if (variant == 4) d = min(d, min(pot(p - vec3(-1.9, 0, 0.3), 0.46, 2.0), pot(p - vec3(1.75, 0, 0.35), 0.4, 1.0)));
    return min(d, p.z + 2.6);
  }
  vec2 inside = mod(p.xz, vec2(3.0, 2.4));
  float crate = max(min(min(inside.x, 3.0 - inside.x), min(inside.y, 2.4 - inside.y)) - 0.07, abs(p.y - 0.3) - 0.36);
  return min(d, min(crate, fruit(p) * 0.8));
}

Material material(vec3 p, vec3 n) {
  vec3 wood = mix(vec3(0.3, 0.17, 0.09), vec3(0.56, 0.37, 0.22), fbm(vec2(p.x * 0.9, p.z * 9.0) + fbm(p.xz * 1.5) * 1.6));
  if (plants() && p.z < -2.55) return paint(vec3(0.72, 0.6, 0.5), 0.95);
  if (p.y < 0.004) return paint(fract(p.z / 1.4 + 0.3) < 0.012 ? wood * 0.25 : wood, 0.42);
  if (coffee()) {
    vec3 q = p - vec3(-0.25, 0, 0);
    float r = length(q.xz);
    if (r < 0.45 && p.y > 0.6 && p.y < 0.655 && r < 0.41) {
      // A leaf in the milk.
      vec2 c = q.xz;
      float art = sin((abs(c.x) * 1.2 + c.y) * 34.0) * smoothstep(0.3, 0.2, length(c * vec2(1.5, 1.0)));
      return paint(mix(vec3(0.3, 0.14, 0.055), vec3(0.86, 0.72, 0.55), smoothstep(0.1, 0.5, art)), 0.3);
    }
    if (r < 0.8) return paint(variant == 1 ? vec3(0.16, 0.32, 0.32) : vec3(0.84, 0.83, 0.8), 0.12);
    if (p.x > 0.0 && p.x < 0.95 && p.z > 0.28) return Material(vec3(0.8, 0.8, 0.82), 0.12, 1.0, vec3(0));
    if (variant != 2) return paint(vec3(0.11, 0.05, 0.025), 0.35);
    if (p.y < 0.1) return paint(vec3(0.84, 0.83, 0.8), 0.12);
    return paint(mix(vec3(0.8, 0.55, 0.26), vec3(0.42, 0.2, 0.06), smoothstep(0.35, 0.75, fbm(p.xz * 6.0)) * step(0.5, n.y)), 0.9);
  }
  if (variant == 3) {
    if (p.x < -0.58) return paint(vec3(0.05, 0.42, 0.43) * (0.95 + 0.1 * noise(p.xz * 60.0)), 0.6);
    return Material(p.z > -0.05 && p.x > 0.1 ? vec3(0.83, 0.66, 0.36) : vec3(0.8, 0.8, 0.82), 0.2, 1.0, vec3(0));
  }
  if (plants()) {
    float size = abs(p.x) < 0.85 && abs(p.z) < 0.85 ? 0.62 : p.x < 0.0 ? 0.46 : 0.4;
    vec2 middle = size > 0.6 ? vec2(0) : p.x < 0.0 ? vec2(-1.9, 0.3) : vec2(1.75, 0.35);
    float r = length(p.xz - middle);
    if (p.y < size * 1.21 && r < size * 1.1) {
      if (n.y > 0.8 && r < size * 0.98 && p.y < size * 1.1) return paint(vec3(0.1, 0.06, 0.04), 1.0);
      return paint(size > 0.6 ? vec3(0.82, 0.79, 0.73) : p.x < 0.0 ? vec3(0.66, 0.32, 0.2) : vec3(0.22, 0.34, 0.38), 0.7);
    }
    return paint(mix(vec3(0.04, 0.16, 0.05), vec3(0.2, 0.4, 0.12), fbm(p.xz * 4.0 + p.y)), 0.35);
  }
  if (fruit(p) > 0.01) return paint(vec3(0.62, 0.45, 0.27) * (0.8 + 0.35 * fbm(vec2(p.x + p.z, p.y * 20.0))), 0.9);
  float kind = fruitCell(p.xz).z;
  vec3 tint = kind < 0.5 ? vec3(0.9, 0.38, 0.04) : kind < 1.5 ? vec3(0.58, 0.05, 0.04) : kind < 2.5 ? vec3(0.42, 0.56, 0.08) : vec3(0.93, 0.68, 0.08);
  return paint(tint * (0.75 + 0.45 * noise(p.xz * 3.0)), 0.4);
}

vec3 sky(vec3 d) {
  float window = smoothstep(0.35, 0.9, dot(d, normalize(vec3(-0.75, 0.5, plants() ? 0.6 : -0.35))));
  return vec3(0.42, 0.4, 0.38) + window * vec3(2.0, 1.95, 1.85);
}

View view() {
  View v;
  v.target = vec3(0.3, 0.2, -0.1);
  v.eye = vec3(0.5, 3.1, 3.2);
  v.zoom = 2.1;
  if (variant == 1) v.eye = vec3(-0.9, 2.5, 2.6), v.target = vec3(0.1, 0.3, -0.1);
  if (variant == 2) v.eye = vec3(0.7, 3.3, 3.1), v.target = vec3(0.7, 0.1, -0.15);
  if (variant == 3) v.eye = vec3(0.2, 2.9, 2.3), v.target = vec3(0.1, 0, 0.1);
  if (plants()) v.eye = vec3(0.3, 1.9, 6.2), v.target = vec3(0, 0.95, 0), v.zoom = variant == 5 ? 2.9 : 2.2;
  if (variant == 6) v.eye = vec3(1.2, 6.5, 6.0), v.target = vec3(1.6, 0, -0.6), v.zoom = 1.9;
  v.sun = normalize(vec3(-0.72, 0.62, -0.3));
  v.sunColour = vec3(2.1, 1.9, 1.6);
  if (plants()) v.sun = normalize(vec3(-0.7, 0.55, 0.62));
  v.softness = 0.09;
  v.exposure = 0.58;
  return v;
}
