// properties/terraces 0 640x480, properties/villas 1 640x480

// Two-storey homes along a lane: a row under one roof, or each in its own garden. In metres.

float pitch() {
  return variant == 0 ? 7.0 : 15.0;
}

// From the middle of its home, and which home that is.
vec3 atHome(vec3 p, out float id) {
  id = clamp(floor(p.x / pitch() + 0.5), -4.0, 3.0);
  return vec3(p.x - id * pitch(), p.y, p.z + 14.0);
}

float crown(vec3 p, float r) {
  float d = smoothMin(length(p) - r, length(p - vec3(r * 0.7, -r * 0.3, r * 0.2)) - r * 0.7, r * 0.4);
  d = smoothMin(d, length(p - vec3(-r * 0.6, -r * 0.45, 0)) - r * 0.66, r * 0.4);
  return d < 1.0 ? (d + (noise(p.xy * 3.1 + p.z * 2.0) + noise(p.zy * 6.0 + p.x * 5.0) - 1.0) * 0.22) * 0.5 : d * 0.7;
}

float roof(vec3 p, vec2 half_, float low) {
  float slope = (p.y - low) * 0.87 - (half_.y - abs(p.z)) * 0.5;
  return max(max(abs(slope) - 0.1, abs(p.x) - half_.x), low - 0.15 - p.y);
}

float home(vec3 p) {
  float wide = variant == 0 ? 3.5 : 5.2;
  float d = box(p - vec3(0, 3.1, 0), vec3(wide, 3.1, 4.5), 0.02);
  // Windows and the door lie back in the wall.
  float hole = box(p - vec3(wide * 0.42, 4.7, 4.5), vec3(wide * 0.36, 0.85, 0.25), 0.01);
  hole = min(hole, box(p - vec3(-wide * 0.45, 4.7, 4.5), vec3(wide * 0.28, 0.85, 0.25), 0.01));
  hole = min(hole, box(p - vec3(wide * 0.42, 1.5, 4.5), vec3(wide * 0.4, 1.2, 0.25), 0.01));
  hole = min(hole, box(p - vec3(-wide * 0.5, 1.2, 4.5), vec3(0.55, 1.2, 0.25), 0.01));
  d = max(d, -hole);
  // A party wall between the homes of a row, a balcony slab, a porch on one post.
  if (variant == 0) d = min(d, box(p - vec3(3.5, 3.4, 0.6), vec3(0.14, 3.5, 5.3), 0.02));
  d = min(d, box(p - vec3(0, 3.05, 5.5), vec3(wide - 0.3, 0.13, 1.3), 0.02));
  d = min(d, box(p - vec3(wide - 0.7, 1.5, 6.5), vec3(0.14, 1.5, 0.14), 0.01));
  d = min(d, max(p.z - 4.45, roof(p, vec2(wide + 0.01, 5.4), 6.1)));
  float gable = max(max((p.y - 6.1) * 0.87 - (5.2 - abs(p.z)) * 0.5, abs(p.x) - wide + 0.15), 5.5 - p.y);
  d = min(d, gable);
  return min(d, roof(p, vec2(wide + (variant == 0 ? 0.02 : 0.5), 5.5), 6.15));
}

float relief(vec3 p) {
  if (p.y < 0.05 && p.z < 0.4) return (noise(p.xz * 9.0) - 0.5) * 0.03;
  return 0.0;
}

// A home with a hedge and a young tree before it.
float plot(vec3 q, float id) {
  vec3 hedge = vec3(q.x + pitch() * 0.34, q.y - 0.45, q.z - 10.4);
  float d = min(home(q), (box(hedge, vec3(pitch() * 0.12, 0.42, 0.4), 0.2) - (noise(q.xy * 9.0 + q.z * 5.0) - 0.5) * 0.16) * 0.7);
  float tall = 3.4 + 1.1 * hash(vec2(id, 4.0));
  vec3 tree = q - vec3(-pitch() * 0.25, 0, 11.6);
  return min(d, min(rod(tree, vec3(0), vec3(0, tall, 0), 0.09), crown(tree - vec3(0, tall, 0), 0.95)));
}

float map(vec3 p) {
  float id;
  vec3 q = atHome(p, id);
  float side = sign(q.x);
  // What stands next door may be nearer.
  float d = min(p.y, min(plot(q, id), plot(q - vec3(side * pitch(), 0, 0), id + side)));
  d = min(d, box(p - vec3(0, 0.06, 0.5), vec3(80, 0.09, 0.12), 0.02));
  // Woods behind.
  vec3 wood = vec3(mod(p.x, 6.0) - 3.0, p.y - 6.0 - 3.0 * hash(vec2(floor(p.x / 6.0), 1.0)), p.z + 34.0);
  return min(d, crown(wood, 4.6));
}

Material material(vec3 p, vec3 n) {
  float id;
  vec3 q = atHome(p, id);
  if (p.y < 0.17 && q.z > 4.6) {
    if (p.z > 0.66) return paint(vec3(0.17, 0.17, 0.175) * (0.85 + 0.3 * fbm(p.xz * 6.0)), 0.95);
    if (p.z > 0.3) return paint(vec3(0.66), 0.9);
    // The drive before the door, the lawn beside it.
    if (q.x > pitch() * 0.02 && q.x < pitch() * 0.46) {
      vec2 stone = abs(fract(vec2(q.x / 0.6, p.z / 0.6)) - 0.5);
      return paint(vec3(0.6, 0.56, 0.5) * (max(stone.x, stone.y) > 0.47 ? 0.6 : 0.9 + 0.15 * hash(floor(vec2(q.x / 0.6, p.z / 0.6)))), 0.9);
    }
    return paint(vec3(0.22, 0.36, 0.1) * (0.65 + 0.6 * fbm(p.xz * 3.0)), 1.0);
  }
  if (p.z < -26.0 || (q.z > 8.0 && length(vec2(q.x + pitch() * 0.25, q.z - 11.6)) > 0.12))
    return paint(mix(vec3(0.07, 0.17, 0.04), vec3(0.27, 0.4, 0.11), fbm(p.xy * 2.5 + p.z)), 1.0);
  if (q.z > 8.0) return paint(vec3(0.3, 0.22, 0.15), 1.0);
  if (p.y > 6.0 && n.y > 0.4) {
    float row = fract(p.z / 0.34), tile = hash(floor(vec2(p.x / 0.3, p.z / 0.34)));
    vec3 clay = variant == 0 ? vec3(0.42, 0.2, 0.13) : vec3(0.2, 0.215, 0.235);
    return paint(clay * (row < 0.14 ? 0.5 : 0.8 + 0.4 * tile), 0.8);
  }
  if (q.z > 4.2 && q.z < 4.35 && n.z > 0.7) {
    if (p.y < 2.45 && q.x < 0.0) return paint(vec3(0.4, 0.25, 0.14), 0.45);
    if (abs(fract(q.x * 0.9 + 0.25) - 0.5) > 0.47) return paint(vec3(0.12), 0.5);
    return Material(vec3(0.2, 0.27, 0.32), 0.05, 0.35, hash(vec2(id, floor(p.y / 3.0))) > 0.72 ? vec3(0.8, 0.55, 0.3) * 0.5 : vec3(0));
  }
  vec3 wall = hash(vec2(id, 7.0)) > 0.5 ? vec3(0.84, 0.81, 0.75) : vec3(0.78, 0.72, 0.62);
  if (variant == 1 && p.y < 3.0 && q.x > -0.6 && q.z > 4.0) wall = vec3(0.44, 0.3, 0.2) * (fract(p.y / 0.2) < 0.08 ? 0.5 : 1.0);
  return paint(wall, 0.95);
}

vec3 sky(vec3 d) {
  float h = max(d.y, 0.0);
  vec3 air = mix(vec3(0.9, 0.97, 1.04), vec3(0.22, 0.45, 0.84), pow(h, 0.5));
  vec2 at = d.xz / (h + 0.14);
  float cloud = smoothstep(0.48, 0.8, fbm(at * vec2(0.7, 1.3) + 2.0)) * smoothstep(0.0, 0.15, h);
  return mix(air, vec3(1.25), cloud * 0.8) * 1.15;
}

View view() {
  View v;
  v.eye = variant == 0 ? vec3(-9.5, 2.1, 6.5) : vec3(-7.5, 2.3, 7.5);
  v.target = variant == 0 ? vec3(3.0, 3.6, -12) : vec3(2.5, 3.4, -12);
  v.zoom = variant == 0 ? 1.25 : 1.3;
  v.sun = normalize(vec3(-0.5, 0.62, 0.6));
  v.sunColour = vec3(2.7, 2.5, 2.1);
  v.softness = 0.02;
  v.exposure = 0.62;
  return v;
}
