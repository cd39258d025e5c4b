// progress/foundations 0 640x480, progress/floors 1 640x480, progress/roof 2 640x480, progress/facade 3 640x480

// A tower that grows: floors on columns, walls that follow from below, and the crane beside it. In metres.

const float STOREY = 3.3;

float storeys() {
  return variant == 0 ? 0.0 : variant == 1 ? 7.0 : 15.0;
}
float clad() {
  return variant < 2 ? 0.0 : variant == 2 ? 6.0 : 13.0;
}

float building(vec3 p) {
  vec2 half_ = vec2(13, 8);
  float around = box(p - vec3(0, 30, 0), vec3(half_.x + 3.0, 32, half_.y + 3.0), 0.1);
  if (around > 4.0) return around;
  float top = storeys() * STOREY;
  float level = p.y - STOREY * clamp(floor(p.y / STOREY + 0.5), 0.0, storeys());
  float d = max(rect(p.xz, half_ + 0.9, 0.2), abs(level) - 0.16);
  vec2 q = p.xz - vec2(5.2, 5.2) * clamp(floor(p.xz / 5.2 + 0.5), vec2(-2, -1), vec2(2, 1));
  d = min(d, max(max(abs(q.x), abs(q.y)) - 0.32, max(-p.y, p.y - top - 1.5)));
  // Steel that the next columns will grow around.
  vec2 bar = q - 0.2 * sign(q);
  d = min(d, max(length(bar) - 0.03, max(-p.y, p.y - top - 2.9)));
  // The shaft of the lifts runs ahead.
  d = min(d, box(p - vec3(3, top * 0.5 + 1.6, -1), vec3(3, top * 0.5 + 1.8, 2.6), 0.05));
  if (clad() > 0.0) {
    float high = clad() * STOREY * 0.5;
    float wall = box(p - vec3(0, high, 0), vec3(half_.x, high, half_.y), 0.05);
    float bay = mod(p.x + 40.0, 6.5) - 3.25;
    wall = max(wall, -box(vec3(bay, mod(p.y, STOREY) - 1.7, p.z - half_.y), vec3(1.9, 1.2, 0.35), 0.05));
    d = min(d, wall);
  }
  return d;
}

float crane(vec3 p) {
  float high = storeys() * STOREY + 17.0;
  float mast = max(abs(p.x), abs(p.z));
  if (mast > 3.0 && p.y < high - 3.0) return mast - 1.0;
  float lattice = min(abs(fract((p.y + p.x) / 1.8) - 0.5), abs(fract((p.y - p.x) / 1.8) - 0.5)) * 1.2 - 0.08;
  float d = max(max(mast - 0.8, -(mast - 0.66)), p.y - high);
  d = max(d, min(lattice, 0.14 - abs(abs(p.x) - 0.73) - abs(abs(p.z) - 0.73)));
  d = min(d, max(max(abs(abs(p.x) - 0.73), abs(abs(p.z) - 0.73)) - 0.09, p.y - high));
  vec3 q = p - vec3(0, high, 0);
  q.xz = turn(variant == 1 ? 0.5 : -0.35) * q.xz;
  d = min(d, min(rod(q, vec3(-11, 0, 0), vec3(30, 0, 0), 0.22), rod(q, vec3(-11, 1.3, 0), vec3(30, 0.9, 0), 0.12)));
  float brace = max(abs(abs(fract(q.x / 1.6) - 0.5) * 2.2 - q.y) - 0.07, max(abs(q.z) - 0.08, max(abs(q.x - 9.5) - 20.5, abs(q.y - 0.6) - 0.7)));
  d = min(d, brace * 0.5);
  d = min(d, min(rod(q, vec3(0), vec3(0, 6, 0), 0.3), min(rod(q, vec3(0, 6, 0), vec3(22, 1, 0), 0.06), rod(q, vec3(0, 6, 0), vec3(-10, 1, 0), 0.06))));
  d = min(d, box(q - vec3(-9.5, -0.9, 0), vec3(1.6, 1.2, 0.7), 0.05));
  d = min(d, box(q - vec3(1.2, -1.1, 1.1), vec3(0.9, 1.0, 0.8), 0.1));
  return min(d, rod(q, vec3(17, 0, 0), vec3(17, -9, 0), 0.05)) * 0.8;
}

float relief(vec3 p) {
  return p.y < 0.1 ? (fbm(p.xz * 0.8) - 0.5) * 0.25 : 0.0;
}

float map(vec3 p) {
  // Woods on hills behind the site.
  float far = max(length(p.xz) - 60.0, 0.0);
  float ground = (p.y + 0.3 - 0.5 * noise(p.xz * 0.12) - min(far * 0.16, 16.0) * (0.35 + noise(p.xz * 0.017) + 0.12 * noise(p.xz * 0.3))) * 0.8;
  float d = min(ground, building(p));
  d = min(d, crane(p - vec3(-19, 0, 3)));
  // Site huts, and a fence of boards along the road.
  d = min(d, box(p - vec3(15, 1.4, 17), vec3(3, 1.4, 1.3), 0.05));
  d = min(d, box(p - vec3(15.6, 4.2, 17), vec3(3, 1.4, 1.3), 0.05));
  return min(d, max(abs(p.z - 24.0) - 0.06, abs(p.y - 0.9) - 0.9));
}

Material material(vec3 p, vec3 n) {
  if (length(p.xz) > 48.0) return paint(mix(vec3(0.09, 0.14, 0.05), vec3(0.05, 0.1, 0.04), smoothstep(50.0, 90.0, length(p.xz))) * (0.5 + 0.9 * fbm(p.xz * 0.6)), 1.0);
  if (p.z > 23.5 && p.z < 24.5 && p.y > 0.05) return paint(mod(p.x, 7.0) < 0.12 ? vec3(0.6) : vec3(0.03, 0.27, 0.36), 0.6);
  if (rect(p.xz - vec2(15.3, 17), vec2(3.4, 1.4), 0.0) < 0.0 && p.y > 0.2) {
    vec2 window = abs(vec2(mod(p.x, 2.0) - 1.0, mod(p.y, 2.8) - 1.7));
    if (n.z > 0.5 && max(window.x * 0.8, window.y) < 0.45) return paint(vec3(0.05, 0.08, 0.1), 0.1);
    return paint(vec3(0.8, 0.8, 0.78), 0.7);
  }
  if ((length(p.xz - vec2(-19, 3)) < 2.0 && p.y > 0.4) || p.y > storeys() * STOREY + 6.0) return paint(vec3(0.85, 0.55, 0.05), 0.5);
  if (p.y < 0.35 && abs(p.x) + abs(p.z) > 0.0 && rect(p.xz, vec2(13.9, 8.9), 0.1) > 0.0)
    return paint(mix(vec3(0.33, 0.23, 0.14), vec3(0.09, 0.14, 0.05), smoothstep(26.0, 48.0, length(p.xz))) * (0.6 + 0.6 * fbm(p.xz * 0.6)), 1.0);
  if (p.y < clad() * STOREY - 0.1) {
    bool glass = n.z > 0.5 && p.z < 7.8;
    if (glass) return Material(vec3(0.2, 0.27, 0.32), 0.05, 0.4, vec3(0));
    return paint(abs(mod(p.y, STOREY) - 0.1) < 0.3 ? vec3(0.3, 0.5, 0.52) : vec3(0.86, 0.84, 0.79), 0.85);
  }
  return paint(vec3(0.5, 0.49, 0.47) * (0.8 + 0.3 * fbm(p.xy * 1.5 + p.z)), 0.95);
}

vec3 sky(vec3 d) {
  float h = max(d.y, 0.0);
  vec3 air = mix(vec3(0.92, 0.96, 1.0), vec3(0.25, 0.47, 0.84), pow(h, 0.5));
  vec2 at = d.xz / (h + 0.15);
  float cloud = smoothstep(0.48, 0.8, fbm(at * vec2(0.9, 1.4) + float(variant) * 3.0)) * smoothstep(0.0, 0.1, h);
  return mix(air, vec3(1.25), cloud * 0.8) * 1.1;
}

View view() {
  View v;
  v.softness = 0.02;
  v.sun = normalize(vec3(-0.6, 0.7, 0.6));
  v.sunColour = vec3(2.7, 2.45, 2.05);
  v.exposure = 0.5;
  v.zoom = 1.35;
  v.eye = variant == 0 ? vec3(-16, 11, 34) : variant == 1 ? vec3(14, 7, 50) : variant == 2 ? vec3(-22, 5, 66) : vec3(24, 6, 62);
  v.target = vec3(-2, variant == 0 ? 3.0 : variant == 1 ? 14.0 : 26.0, 0);
  return v;
}
