// facilities/tennis 0 640x480, facilities/badminton 1 640x480, facilities/terrace 2 640x480

// A tennis court in the open, a badminton court in a hall, and a terrace with tables. In metres.

vec2 court() {
  return variant == 0 ? vec2(5.485, 11.885) : vec2(3.05, 6.7);
}

// How far a spot of the floor is from the next white line.
float line(vec2 p) {
  vec2 half_ = court(), q = abs(p);
  float d = abs(rect(p, half_, 0.0));
  float inner = variant == 0 ? 4.115 : 2.59, service = variant == 0 ? 6.4 : 1.98;
  d = min(d, max(abs(q.x - inner), q.y - half_.y));
  d = min(d, max(abs(q.y - service), q.x - (variant == 0 ? inner : half_.x)));
  if (variant == 0) return min(d, max(q.x, q.y - service));
  d = min(d, max(abs(q.y - 5.94), q.x - half_.x));
  return min(d, max(q.x, max(service - q.y, q.y - half_.y)));
}

float net(vec3 p) {
  float low = variant == 0 ? 0.05 : 0.79, high = variant == 0 ? 0.95 : 1.55, side = court().x + (variant == 0 ? 0.9 : 0.0);
  float d = box(p - vec3(0, 0.5 * (low + high), 0), vec3(side, 0.5 * (high - low), 0.006), 0.0);
  vec2 mesh = abs(mod(p.xy, 0.08) - 0.04) - 0.005;
  d = max(d, min(mesh.x, mesh.y));
  d = min(d, box(p - vec3(0, high, 0), vec3(side, 0.035, 0.012), 0.005));
  p.x = abs(p.x) - side;
  return min(d, rod(p, vec3(0), vec3(0, high + 0.05, 0), 0.04));
}

float grove(vec3 p, float line_) {
  float cell = floor(p.x / 5.0), d = 1e5;
  for (int k = -1; k <= 1; k++) {
    float id = cell + float(k), h = hash(vec2(id, line_));
    vec3 c = p - vec3((id + 0.3 + 0.4 * h) * 5.0, 3.2 + 1.8 * h, line_);
    float crown = length(c * vec3(1, 0.8, 1)) - 2.1 - 0.8 * h;
    if (crown < 1.2) crown += (noise(c.xy * 2.0 + c.z) + noise(c.zy * 4.0 + c.x) + noise(c.xy * 9.0 + c.z * 7.0) * 0.6 - 1.3) * 0.5;
    d = min(d, min(crown * 0.6, rod(c, vec3(0, -6, 0), vec3(0), 0.13)));
  }
  return d;
}

float furniture(vec3 p) {
  // Long tables with benches, one behind the other.
  vec3 q = vec3(p.x, p.y, p.z + 3.6 * clamp(floor(-p.z / 3.6 + 0.5), 0.0, 2.0));
  float d = box(q - vec3(0, 0.74, 0), vec3(1.5, 0.03, 0.42), 0.01);
  d = min(d, box(vec3(q.x, q.y, abs(q.z)) - vec3(0, 0.44, 0.78), vec3(1.5, 0.03, 0.16), 0.01));
  d = min(d, box(vec3(abs(q.x), q.y, abs(q.z)) - vec3(1.2, 0.22, 0.78), vec3(0.04, 0.22, 0.14), 0.01));
  d = min(d, box(vec3(abs(q.x), q.y, q.z) - vec3(1.2, 0.37, 0), vec3(0.04, 0.37, 0.34), 0.01));
  float roof = length(q.xz);
  d = min(d, max(roof - 1.9, abs(q.y - 3.0 + 0.3 * roof) - 0.02) * 0.8);
  d = min(d, rod(q, vec3(0), vec3(0, 3.0, 0), 0.03));
  // The grills along the wall.
  vec3 g = vec3(mod(p.x, 2.4) - 1.2, p.y, p.z + 11.6);
  if (abs(p.x) < 7.1) d = min(d, min(box(g - vec3(0, 0.45, 0), vec3(0.75, 0.45, 0.38), 0.02), box(g - vec3(0, 1.0, -0.1), vec3(0.5, 0.12, 0.26), 0.1)));
  return min(d, box(p - vec3(0, 0.55, -12.4), vec3(16, 0.55, 0.12), 0.02));
}

float map(vec3 p) {
  if (variant == 0) {
    float d = min(p.y, net(p));
    vec3 post = vec3(mod(p.x, 3.0) - 1.5, p.y, p.z + 17.0);
    d = min(d, max(length(post.xz) - 0.045, p.y - 3.6));
    d = min(d, min(rod(vec3(0, p.yz), vec3(0, 3.6, -17), vec3(0, 3.6, -17), 0.035), rod(vec3(0, p.yz), vec3(0, 1.8, -17), vec3(0, 1.8, -17), 0.025)));
    d = min(d, box(p - vec3(0, 0.8, -18.4), vec3(60, 0.8 + 0.12 * noise(p.xz * 5.0), 0.6), 0.2) * 0.8);
    return min(d, min(grove(p, -23.0), grove(p + vec3(2, -1.5, 0), -28.0)));
  }
  // The hall has no roof in sight: light falls in from above.
  if (variant == 1) return min(min(p.y, max(-rect(p.xz, vec2(7.5, 11), 0.0), p.y - 9.0)), net(p));
  return min(min(p.y, furniture(p)), min(grove(p, -16.0), grove(p + vec3(2, -1, 0), -21.0)));
}

float relief(vec3 p) {
  return variant == 0 && p.y < 0.01 ? (fbm(p.xz * 30.0) - 0.5) * 0.002 : 0.0;
}

Material wood(vec2 p, vec3 tint, float width) {
  float board = fract(p.x / width);
  return paint(tint * (board < 0.03 ? 0.45 : 0.82 + 0.3 * hash(vec2(floor(p.x / width), floor(p.y / 2.4)))), 0.6);
}

Material material(vec3 p, vec3 n) {
  vec3 leaves = mix(vec3(0.06, 0.15, 0.04), vec3(0.24, 0.35, 0.1), fbm(p.xy * 1.8 + p.z));
  if (variant < 2 && abs(p.z) < 0.06 && p.y > 0.01) return paint(p.y > (variant == 0 ? 0.9 : 1.5) ? vec3(0.85) : vec3(0.05), 0.8);
  if (variant == 0) {
    if (p.y < 0.02 && p.z > -17.6) {
      if (line(p.xz) < 0.045) return paint(vec3(0.86), 0.8);
      return paint((rect(p.xz, court(), 0.0) < 0.0 ? vec3(0.045, 0.16, 0.36) : vec3(0.05, 0.17, 0.11)) * (0.9 + 0.2 * fbm(p.xz * 0.7)), 0.85);
    }
    return paint(p.z > -17.3 ? vec3(0.05, 0.12, 0.09) : leaves, 0.9);
  }
  if (variant == 1) {
    if (p.y < 0.02) {
      if (line(p.xz) < 0.035) return paint(vec3(0.86), 0.6);
      if (rect(p.xz, court() + 0.9, 0.0) < 0.0) return paint(vec3(0.05, 0.3, 0.2), 0.55);
      return wood(p.xz, vec3(0.55, 0.36, 0.2), 0.12);
    }
    return paint(p.y < 2.2 ? vec3(0.1, 0.3, 0.36) : vec3(0.8, 0.79, 0.75), 0.9);
  }
  if (p.z < -13.0) return paint(leaves, 1.0);
  if (p.y < 0.02) return wood(p.zx, vec3(0.34, 0.23, 0.15), 0.14);
  if (p.z < -12.2) return paint(vec3(0.78, 0.76, 0.7), 0.9);
  if (p.z < -11.1 && p.y > 0.89) return Material(vec3(0.4), 0.35, 0.8, vec3(0));
  if (p.z < -11.1) return paint(vec3(0.33, 0.31, 0.29), 0.8);
  if (p.y > 1.2) return paint(vec3(0.86, 0.82, 0.73), 0.9);
  return wood(p.zx, vec3(0.58, 0.38, 0.2), 0.14);
}

vec3 sky(vec3 d) {
  if (variant == 1) return vec3(1.1, 1.08, 1.02);
  float h = max(d.y, 0.0);
  vec3 air = mix(vec3(0.88, 0.95, 1.04), vec3(0.2, 0.43, 0.83), pow(h, 0.45));
  float cloud = smoothstep(0.5, 0.78, fbm(d.xz / (h + 0.12) * vec2(0.8, 1.5) + 9.0)) * smoothstep(0.0, 0.12, h);
  return mix(air, vec3(1.25), cloud * 0.75) * 1.15;
}

View view() {
  View v;
  v.softness = variant == 1 ? 0.5 : 0.02;
  v.sun = normalize(variant == 1 ? vec3(0.15, 1, 0.2) : vec3(0.6, 0.75, 0.35));
  v.sunColour = variant == 1 ? vec3(1.5, 1.45, 1.35) : vec3(2.7, 2.5, 2.1);
  v.exposure = variant == 1 ? 0.75 : 0.5;
  v.zoom = variant == 0 ? 1.45 : 1.3;
  v.eye = variant == 0 ? vec3(-7.5, 3.6, 14.5) : variant == 1 ? vec3(-4.6, 3.1, 9.6) : vec3(-3.6, 2.3, 4.6);
  v.target = variant == 0 ? vec3(0.2, 0.4, -1) : variant == 1 ? vec3(0.3, 0.3, -1.5) : vec3(0.6, 0.9, -5);
  return v;
}
