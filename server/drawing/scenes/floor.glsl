// defects/tile-hollow 0, defects/tile-chipped 1, defects/tile-fixed 2, defects/grout-uneven 3, defects/grout-fixed 4, defects/pool-tile 5, defects/floor-trap 6, defects/water-ponding 7

// A tiled floor; its surface is at y = 0, in metres.

float pitch() {
  return variant == 5 ? 0.05 : variant >= 3 ? 0.3 : 0.6;
}

// Distance to the nearest joint, and the tile's own number.
vec3 tile(vec2 p) {
  float w = pitch();
  vec2 q = p / w;
  if (variant == 3) q.x += 0.035 * sin(floor(q.y) * 2.3);
  vec2 cell = floor(q), f = abs(fract(q) - 0.5);
  return vec3((0.5 - max(f.x, f.y)) * w, cell);
}
float joint() {
  return variant == 5 ? 0.0016 : variant == 3 ? 0.0042 : 0.0017;
}

float chip(vec2 p) {
  p -= vec2(0.0, -0.02);
  return length(p * vec2(0.8, 1.2)) - 0.045 + (fbm(p * 45.0) - 0.5) * 0.06;
}
float puddle(vec2 p) {
  return length(p * vec2(0.6, 1.0) - vec2(0.02, -0.05)) - 0.3 + (fbm(p * 4.0) - 0.5) * 0.35;
}
bool missing(vec2 cell) {
  return variant == 5 && (cell == vec2(0, 0) || cell == vec2(1, 0) || cell == vec2(0, -1));
}

float relief(vec3 p) {
  vec3 t = tile(p.xz);
  float j = joint();
  if (variant == 3) j *= 0.5 + 1.3 * noise(p.xz * 9.0);
  if (variant == 7 && puddle(p.xz) < 0.0) return (noise(p.xz * 14.0) - 0.5) * 0.0012;
  if (variant == 6 && rect(p.xz, vec2(0.075), 0.004) < 0.0) return 0.0;
  float height = -0.0014 * smoothstep(j + 0.0012, j - 0.0004, t.x);
  height += (noise(t.yz * 7.0 + p.xz) - 0.5) * 0.0006;
  if (variant == 1) height -= 0.004 * smoothstep(0.002, -0.004, chip(p.xz)) * (0.6 + 0.8 * fbm(p.xz * 120.0));
  if (missing(t.yz)) height -= 0.003 * (0.6 + 0.8 * fbm(p.xz * 200.0));
  if (variant >= 3 && variant != 5) height += (noise(p.xz * 160.0) - 0.5) * 0.00012;
  return height;
}

float map(vec3 p) {
  float floor_ = p.y;
  if (variant == 6) {
    // The trap's cover, with slots.
    vec2 slot = vec2(abs(p.x) - 0.024, mod(p.z + 0.006, 0.012) - 0.006);
    float holes = max(rect(slot, vec2(0.018, 0.0028), 0.0025), rect(p.xz, vec2(0.05), 0.0));
    floor_ = max(floor_, -box(p, vec3(0.052, 0.03, 0.052), 0.002));
    floor_ = min(floor_, max(box(p - vec3(0, -0.001, 0), vec3(0.075, 0.0035, 0.075), 0.002), -holes));
  }
  return floor_;
}

bool tape(vec2 p) {
  vec2 a = turn(0.78) * p, b = turn(-0.72) * p;
  return rect(a, vec2(0.12, 0.012), 0.0) < 0.0 || rect(b, vec2(0.11, 0.012), 0.0) < 0.0;
}

Material material(vec3 p, vec3 n) {
  vec3 t = tile(p.xz);
  float vary = hash(t.yz + 3.0);
  float j = joint();
  if (variant == 3) j *= 0.5 + 1.3 * noise(p.xz * 9.0);
  vec3 grout = vec3(0.42, 0.4, 0.37) * (variant == 3 ? 0.5 + 0.9 * fbm(p.xz * 8.0) : 1.0);
  vec3 tint = vec3(0.66, 0.62, 0.55) * (0.95 + 0.08 * vary);
  float rough = 0.28;
  if (variant < 3) {
    // Stone that runs through each tile in its own way.
    vec2 q = p.xz * 2.2 + t.yz * 5.7;
    float vein = fbm(q + 2.4 * vec2(fbm(q * 1.3), fbm(q * 1.3 + 5.0)));
    tint = mix(vec3(0.74, 0.7, 0.63), vec3(0.55, 0.5, 0.43), smoothstep(0.3, 0.75, vein));
  } else if (variant == 5) {
    tint = mix(vec3(0.08, 0.35, 0.5), vec3(0.16, 0.52, 0.66), vary);
    rough = 0.12;
    grout = vec3(0.62);
  } else {
    tint = vec3(0.44, 0.45, 0.45) * (0.9 + 0.12 * vary) * (0.93 + 0.14 * fbm(p.xz * 60.0));
    rough = 0.62;
  }
  bool isJoint = t.x < j;
  if (isJoint) tint = grout, rough = 0.95;
  if (missing(t.yz)) tint = vec3(0.5, 0.49, 0.46) * (0.7 + 0.5 * fbm(p.xz * 150.0)), rough = 1.0;
  if (variant == 1) {
    float hole = chip(p.xz);
    if (hole < 0.0) tint = vec3(0.75, 0.62, 0.5) * (0.65 + 0.5 * fbm(p.xz * 130.0)), rough = 1.0;
    vec2 q = turn(0.5) * (p.xz - vec2(-0.14, 0.07));
    if (rect(q, vec2(0.055, 0.012), 0.0) < 0.0) return paint(vec3(0.05, 0.26, 0.62), 0.7);
  }
  if (variant == 0 && tape(p.xz - vec2(0.27, -0.28))) return paint(vec3(0.05, 0.26, 0.62) * (0.9 + 0.2 * noise(p.xz * 300.0)), 0.7);
  if (variant == 6) {
    float r = rect(p.xz, vec2(0.075), 0.002);
    if (p.y < -0.006) return paint(vec3(0.03), 0.5);
    if (r < 0.0) return Material(vec3(0.72, 0.7, 0.67) * (0.75 + 0.3 * noise(p.xz * vec2(500, 30))), 0.38, 1.0, vec3(0));
    float dirt = smoothstep(0.12, 0.0, r) * fbm(p.xz * 25.0);
    tint = mix(tint, vec3(0.16, 0.13, 0.1), dirt * 0.9);
  }
  if (variant == 7) {
    float water = puddle(p.xz);
    if (water < 0.0) return paint(tint * 0.5, 0.015);
    tint *= mix(0.6, 1.0, smoothstep(0.0, 0.05, water));
  }
  return paint(tint, rough);
}

vec3 sky(vec3 d) {
  // A bright door to the balcony ahead, walls around.
  vec3 room = mix(vec3(0.36, 0.34, 0.31), vec3(0.62, 0.6, 0.57), smoothstep(-0.1, 0.8, d.y));
  float door = smoothstep(0.02, 0.0, rect(d.xy / max(-d.z, 0.001) - vec2(-0.25, 0.42), vec2(0.42, 0.4), 0.0)) * step(d.z, 0.0);
  float bar = smoothstep(0.012, 0.02, abs(d.x / max(-d.z, 0.001) + 0.25));
  return room + door * bar * vec3(2.6, 2.9, 3.2);
}

View view() {
  View v;
  v.target = vec3(0.03, 0, -0.02);
  v.eye = vec3(-0.12, 0.62, 0.42);
  v.zoom = 1.35;
  if (variant < 3) v.eye = vec3(-0.2, 0.85, 0.72);
  if (variant == 0) v.target = vec3(0.26, 0, -0.26);
  if (variant == 1) v.eye = vec3(-0.12, 0.42, 0.36);
  if (variant == 5) v.eye = vec3(-0.1, 0.3, 0.2);
  if (variant == 6) v.eye = vec3(0.1, 0.36, 0.26);
  if (variant == 7) v.eye = vec3(-0.1, 0.75, 0.95);
  v.sun = normalize(vec3(-0.5, 0.45, -0.8));
  v.sunColour = vec3(0.85, 0.8, 0.7);
  v.softness = 0.25;
  v.exposure = 0.78;
  return v;
}
