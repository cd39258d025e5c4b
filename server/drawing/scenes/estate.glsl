// banners/lakeside 0 760x640, banners/pool 1 760x640, notices/solar 2 640x480

// Towers by a lake, a pool between them, and solar panels on a roof. In metres.

float tower(vec3 p, vec3 half_) {
  float body = box(p - vec3(0, half_.y, 0), half_, 0.1);
  if (body > 3.0) return body - 1.6;
  float floor_ = mod(p.y, 3.3) - 1.65;
  float slab = max(rect(p.xz, half_.xz + vec2(1.3, 0.9), 0.5), abs(floor_) - 0.16);
  // Balconies break up the front.
  float bay = mod(p.x + 40.0, 9.0) - 4.5;
  slab = max(slab, p.y - half_.y * 2.0);
  float cut = box(vec3(bay, floor_ * 0.0, p.z - half_.z), vec3(1.3, 400.0, 1.5), 0.2);
  return min(max(body, -cut), slab);
}

float trees(vec3 p, float spacing, float line, float height) {
  vec2 cell = floor(vec2(p.x / spacing, 0.0));
  float d = 1e5;
  for (int k = -1; k <= 1; k++) {
    float id = cell.x + float(k);
    float h = hash(vec2(id, line));
    vec3 q = p - vec3((id + 0.5 + (h - 0.5) * 0.5) * spacing, 0, line + (hash(vec2(line, id)) - 0.5) * 4.0);
    float tall = height * (0.6 + 0.75 * h);
    float r = tall * (0.26 + 0.12 * hash(vec2(id, line + 5.0)));
    vec3 c = q - vec3(0, tall * 0.68, 0);
    float crown = smoothMin(length(c) - r, length(c - vec3(r * 0.7, -r * 0.35, r * 0.2)) - r * 0.7, r * 0.4);
    crown = smoothMin(crown, length(c - vec3(-r * 0.65, -r * 0.5, -r * 0.1)) - r * 0.66, r * 0.4);
    if (crown < 1.2) crown += (noise(c.xy * 1.9 + c.z) + noise(c.zy * 4.0 + c.x) + noise(c.xy * 9.0 + c.z * 7.0) * 0.6 - 1.3) * 0.5;
    d = min(d, min(crown * 0.6, rod(q, vec3(0), vec3(0, tall * 0.6, 0), 0.14)));
  }
  return d;
}

bool inPool(vec2 p) {
  return rect(p - vec2(2, -9), vec2(9, 6.0), 1.5) < 0.0;
}

float relief(vec3 p) {
  if (variant == 0 && p.y < 0.05 && p.z > -30.0) return (fbm(p.xz * vec2(0.35, 1.1)) - 0.5) * 0.09;
  if (variant == 1 && p.y < -0.1) return (fbm(p.xz * 1.6) - 0.5) * 0.05;
  return 0.0;
}

float map(vec3 p) {
  if (variant == 0) {
    float d = p.y;
    d = min(d, max(p.z + 30.0, p.y - 0.6 - 0.02 * max(0.0, -30.0 - p.z)) * 0.8);
    d = min(d, tower(p - vec3(-24, 0, -76), vec3(13, 44, 9)));
    d = min(d, tower(p - vec3(15, 0, -92), vec3(12, 56, 9)));
    d = min(d, tower(p - vec3(52, 0, -80), vec3(14, 33, 9)));
    d = min(d, trees(p, 7.0, -40.0, 8.0));
    return min(d, trees(p + vec3(3, 0, 0), 9.0, -52.0, 12.0));
  }
  if (variant == 1) {
    float deck = max(p.y, -max(rect(p.xz - vec2(2, -9), vec2(9, 6.0), 1.5), -p.y - 1.6));
    float d = min(deck, max(p.y + 0.14, rect(p.xz - vec2(2, -9), vec2(9.2, 6.2), 1.5)));
    d = min(d, tower(p - vec3(20, 0, -60), vec3(12, 40, 9)));
    d = min(d, tower(p - vec3(-22, 0, -66), vec3(13, 46, 9)));
    d = min(d, trees(p, 6.5, -24.0, 7.0));
    // Sunbeds and parasols along the far side.
    vec3 q = vec3(mod(p.x + 8.0, 4.4) - 2.2, p.y, p.z + 16.8);
    if (abs(p.x - 1.0) < 9.6) {
      d = min(d, box(q - vec3(-0.6, 0.3, 0), vec3(0.34, 0.06, 0.95), 0.05));
      d = min(d, box(q - vec3(0.6, 0.3, 0), vec3(0.34, 0.06, 0.95), 0.05));
      float shade = max(length(vec2(length(q.xz - vec2(0, 0.3)), 0.0)) - 1.5, abs(q.y - 2.6 + 0.36 * length(q.xz - vec2(0, 0.3))) - 0.03);
      d = min(d, min(shade * 0.8, rod(q, vec3(0, 0, 0.3), vec3(0, 2.6, 0.3), 0.035)));
    }
    return d;
  }
  // Rows of panels, tilted to the sun.
  vec3 q = vec3(p.x, p.y, mod(p.z, 3.4) - 1.7);
  q.yz = turn(0.36) * (q.yz - vec2(0.7, 0));
  float panel = box(q, vec3(60, 0.02, 1.05), 0.005) * 0.85;
  return min(min(p.y, panel), box(p - vec3(0, 0, -31), vec3(80, 1.2, 0.2), 0.05));
}

Material glassFront(vec3 p, vec3 n) {
  float floor_ = floor(p.y / 3.3), part = floor(p.x / 1.5);
  float h = hash(vec2(floor_, part + floor(p.z / 4.0)));
  float edge = mod(p.y, 3.3);
  if (edge > 1.45 && edge < 1.85) return paint(vec3(0.82, 0.8, 0.76), 0.9);
  if (abs(fract(p.x / 1.5) - 0.5) > 0.46 || abs(n.y) > 0.5) return paint(vec3(0.75, 0.73, 0.69), 0.9);
  return Material(vec3(0.2, 0.26, 0.3), 0.05, 0.35, h > 0.8 ? vec3(1.0, 0.75, 0.45) * 0.5 : vec3(0));
}

Material material(vec3 p, vec3 n) {
  if (variant == 2) {
    if (p.z < -30.5) return paint(vec3(0.7), 0.9);
    if (p.y < 0.03) return paint(vec3(0.3, 0.29, 0.27) * (0.85 + 0.25 * fbm(p.xz * 3.0)), 0.95);
    vec2 cell = abs(fract(vec2(p.x / 1.06, (mod(p.z, 3.4) - 0.7) / 0.99)) - 0.5);
    if (max(cell.x, cell.y) > 0.485) return Material(vec3(0.75), 0.3, 0.8, vec3(0));
    vec2 wire = abs(fract(vec2(p.x / 0.176, p.z / 0.16)) - 0.5);
    return paint(max(wire.x, wire.y) > 0.47 ? vec3(0.16, 0.2, 0.28) : vec3(0.012, 0.025, 0.075), 0.04);
  }
  bool far = p.z < (variant == 0 ? -62.0 : -45.0);
  if (far && p.y > 2.0) return glassFront(p, n);
  if (variant == 0 && p.y < 0.06 && p.z > -31.0) return paint(vec3(0.02, 0.05, 0.055), 0.02);
  if (variant == 1 && p.y < -0.05 && inPool(p.xz)) {
    vec2 t = abs(fract(p.xz / 0.6) - 0.5);
    float light = pow(fbm(p.xz * 2.2 + fbm(p.xz * 3.0) * 1.4), 2.0) * 1.3;
    return paint(mix(vec3(0.04, 0.42, 0.52), vec3(0.2, 0.68, 0.74), light), 0.03);
  }
  if (variant == 1 && p.z > -20.0) {
    if (p.y > 1.8) return paint(vec3(0.88, 0.84, 0.76), 0.9);
    if (p.y > 0.1) return paint(vec3(0.86, 0.85, 0.82), 0.8);
    float board = fract(p.z / 0.16);
    return paint(vec3(0.46, 0.32, 0.2) * (board < 0.07 ? 0.3 : 0.8 + 0.35 * hash(vec2(floor(p.z / 0.16), floor(p.x / 3.0)))), 0.85);
  }
  if (p.y < 0.9) return paint(vec3(0.24, 0.34, 0.12) * (0.7 + 0.5 * fbm(p.xz)), 1.0);
  return paint(mix(vec3(0.06, 0.15, 0.04), vec3(0.24, 0.35, 0.1), fbm(p.xy * 1.8 + p.z)), 1.0);
}

vec3 sky(vec3 d) {
  float h = max(d.y, 0.0);
  vec3 low = variant == 0 ? vec3(1.25, 0.86, 0.6) : vec3(0.86, 0.95, 1.05);
  vec3 high = variant == 0 ? vec3(0.32, 0.46, 0.78) : vec3(0.2, 0.42, 0.82);
  vec3 air = mix(low, high, pow(h, variant == 0 ? 0.5 : 0.45));
  vec2 at = d.xz / (h + 0.12);
  float cloud = smoothstep(0.5, 0.78, fbm(at * vec2(0.8, 1.5) + 4.0)) * smoothstep(0.0, 0.12, h);
  air = mix(air, variant == 0 ? vec3(1.5, 1.1, 0.86) : vec3(1.25), cloud * 0.75);
  return air * 1.15;
}

View view() {
  View v;
  v.softness = 0.02;
  v.zoom = 1.7;
  if (variant == 0) {
    v.eye = vec3(2, 4.5, 44);
    v.target = vec3(4, 26, -60);
    v.sun = normalize(vec3(-0.8, 0.42, 0.55));
    v.sunColour = vec3(2.6, 1.85, 1.2);
    v.exposure = 0.72;
  } else if (variant == 1) {
    v.eye = vec3(-5, 3.4, 3.0);
    v.target = vec3(2, 4.2, -18);
    v.zoom = 1.25;
    v.sun = normalize(vec3(0.55, 0.8, 0.4));
    v.sunColour = vec3(2.7, 2.55, 2.2);
    v.exposure = 0.6;
  } else {
    v.eye = vec3(-4, 3.4, 5);
    v.target = vec3(2.5, 1.0, -7);
    v.zoom = 1.3;
    v.sun = normalize(vec3(0.5, 0.75, 0.45));
    v.sunColour = vec3(2.7, 2.5, 2.1);
    v.exposure = 0.62;
  }
  return v;
}
