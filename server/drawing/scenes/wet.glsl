// defects/basin-leak 0, defects/railing-rust 1

// A bathroom basin with a leaking tap, and the railing of a balcony.

float water(vec2 p) {
  return length((p - vec2(0.05, 0.16)) * vec2(0.6, 1.3)) - 0.09 + (fbm(p * 18.0) - 0.5) * 0.09;
}

float relief(vec3 p) {
  if (variant == 1) return (noise(p.xy * 260.0) - 0.5) * 0.0005;
  if (p.y > -0.001 && p.y < 0.002) return 0.0022 * smoothstep(0.0, -0.012, water(p.xz - vec2(0.0, -0.38)));
  return 0.0;
}

float map(vec3 p) {
  if (variant == 0) {
    // The counter is at y = 0; behind it a tiled wall.
    float top = max(p.y, -(length(p.xz * vec2(0.72, 1.0) - vec2(0, 0.02)) - 0.2));
    float bowl = abs(length((p - vec3(0, 0.03, 0.02)) * vec3(0.72, 1.0, 1.0)) - 0.205) - 0.006;
    bowl = max(bowl, p.y - 0.004);
    float rim = length(vec2(length(p.xz * vec2(0.72, 1.0) - vec2(0, 0.02)) - 0.204, p.y)) - 0.009;
    float tap = min(rod(p, vec3(0, 0, -0.24), vec3(0, 0.15, -0.24), 0.015), rod(p, vec3(0, 0.15, -0.24), vec3(0, 0.13, -0.1), 0.013));
    tap = min(tap, rod(p, vec3(0, 0.165, -0.24), vec3(0.0, 0.2, -0.3), 0.009));
    tap = min(tap, disc(p - vec3(0, 0.004, -0.24), 0.03, 0.005, 0.002));
    float drain = disc(p - vec3(0, -0.17, 0.02), 0.025, 0.006, 0.002);
    float drops = max(p.y, 0.02);
    if (p.y < 0.03) for (int i = 0; i < 7; i++) {
      vec2 c = vec2(hash(vec2(i, 1)) - 0.5, hash(vec2(i, 7)) * 0.14 - 0.31) * vec2(0.5, 1.0);
      drops = min(drops, (length((p - vec3(c.x, 0, c.y)) * vec3(1, 2.2, 1)) - 0.005 - 0.007 * hash(vec2(i, 3))) * 0.5);
    }
    return min(min(min(top, bowl), min(rim, tap)), min(min(drain, p.z + 0.36), drops));
  }
  float bars = rod(vec3(mod(p.x + 0.06, 0.12) - 0.06, p.y, p.z), vec3(0, -0.9, 0), vec3(0, 0.2, 0), 0.009);
  float hand = box(p - vec3(0, 0.215, 0), vec3(5, 0.02, 0.028), 0.01);
  float low = box(p - vec3(0, -0.62, 0), vec3(5, 0.012, 0.014), 0.004);
  return min(min(bars, hand), min(low, box(p - vec3(0, -0.9, 0.2), vec3(5, 0.1, 0.3), 0.004)));
}

Material material(vec3 p, vec3 n) {
  if (variant == 0) {
    if (p.z < -0.355) {
      vec2 t = abs(fract(p.xy / vec2(0.3, 0.1)) - 0.5) * vec2(0.3, 0.1);
      return paint(max(t.x - 0.1485, t.y - 0.0485) > 0.0 ? vec3(0.45, 0.46, 0.45) : vec3(0.74, 0.78, 0.77) * (0.95 + 0.08 * hash(floor(p.xy / vec2(0.3, 0.1)))), 0.18);
    }
    float ring = length(p.xz * vec2(0.72, 1.0) - vec2(0, 0.02));
    if (p.y > 0.0105 || length(p.xz - vec2(0, -0.24)) < 0.031 || (p.y < -0.1 && ring < 0.027)) return Material(vec3(0.82, 0.83, 0.85), 0.08, 1.0, vec3(0));
    if (ring < 0.216) return paint(vec3(0.86, 0.86, 0.85), 0.08);
    float wet = water(p.xz - vec2(0.0, -0.38));
    vec3 stone = mix(vec3(0.42, 0.38, 0.34), vec3(0.6, 0.56, 0.5), fbm(p.xz * 14.0 + fbm(p.xz * 30.0)));
    if (wet < 0.0 || p.y > 0.0012) return paint(stone * 0.55, 0.01);
    return paint(stone, 0.3);
  }
  if (p.y < -0.79) return paint(vec3(0.55, 0.54, 0.52) * (0.85 + 0.25 * fbm(p.xz * 30.0)), 0.95);
  float near_ = min(abs(p.y - 0.17), abs(p.y + 0.58));
  float rust = smoothstep(0.52, 0.66, fbm(p.xy * 26.0 + p.z * 30.0) + 0.42 * exp(-near_ * 22.0));
  vec3 brown = mix(vec3(0.2, 0.07, 0.025), vec3(0.5, 0.21, 0.07), fbm(p.xy * 130.0));
  return paint(mix(vec3(0.11, 0.115, 0.12), brown, rust), mix(0.35, 1.0, rust));
}

vec3 sky(vec3 d) {
  if (variant == 0) {
    float mirror = smoothstep(0.3, 0.9, dot(d, normalize(vec3(-0.3, 0.9, 0.45))));
    return vec3(0.3, 0.3, 0.29) + mirror * vec3(1.9, 1.85, 1.75);
  }
  // Trees and houses out of focus.
  vec3 air = mix(vec3(0.85, 0.92, 1.0), vec3(0.42, 0.6, 0.88), clamp(d.y * 1.6, 0.0, 1.0)) * 1.25;
  float hill = smoothstep(0.05, -0.06, d.y + (noise(d.xz * 5.0) - 0.5) * 0.16);
  vec3 green = mix(vec3(0.16, 0.27, 0.12), vec3(0.34, 0.44, 0.22), noise(d.xy * 11.0));
  return mix(air, green, hill);
}

View view() {
  View v;
  v.zoom = 1.5;
  v.softness = 0.14;
  if (variant == 0) {
    v.target = vec3(0.02, -0.01, -0.1);
    v.eye = vec3(0.2, 0.5, 0.42);
    v.sun = normalize(vec3(-0.4, 0.9, 0.3));
    v.sunColour = vec3(0.9, 0.86, 0.8);
    v.exposure = 0.5;
    return v;
  }
  v.target = vec3(0.0, 0.04, 0);
  v.eye = vec3(-0.34, 0.3, 0.62);
  v.sun = normalize(vec3(-0.6, 0.7, 0.5));
  v.sunColour = vec3(2.4, 2.25, 2.0);
  v.softness = 0.03;
  v.exposure = 0.62;
  return v;
}
