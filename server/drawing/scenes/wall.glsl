// defects/wall-crack 0, defects/wall-crack-close 1, defects/paint-peeling 2, defects/wall-patched 3, defects/wall-fixed 4, defects/ceiling-stain 5, defects/downlight 6

// A painted wall, seen from up close; its surface is at z = 0, in metres.

float crackLine(vec2 p) {
  // From the corner of the window up to the right, with a side branch.
  float wander = (fbm(vec2(p.y * 14.0, 3.0)) - 0.5) * 0.09 + (fbm(vec2(p.y * 60.0, 9.0)) - 0.5) * 0.012;
  float main_ = abs(p.x - 0.02 - p.y * 0.32 - wander);
  float side = abs(p.x - 0.075 - (p.y - 0.16) * 1.35 - (fbm(vec2(p.x * 40.0, 5.0)) - 0.5) * 0.03);
  float ends = smoothstep(0.0, 0.02, p.y + 0.14) * smoothstep(0.34, 0.24, p.y);
  float branch = smoothstep(0.155, 0.165, p.y) * smoothstep(0.25, 0.2, p.y);
  return min(main_ + (1.0 - ends) * 0.02, side + (1.0 - branch) * 0.02);
}

float peel(vec2 p) {
  p += (vec2(fbm(p * 22.0), fbm(p * 22.0 + 7.0)) - 0.5) * 0.08;
  return min(length((p - vec2(0.01, 0.02)) * vec2(1.0, 0.75)) - 0.075, length((p - vec2(0.11, 0.12)) * vec2(0.8, 1.1)) - 0.03);
}

float patchEdge(vec2 p) {
  return length((p - vec2(0.02, 0.03)) * vec2(0.9, 1.2)) + (fbm(p * 12.0) - 0.5) * 0.04;
}

bool isCrack() { return variant == 0 || variant == 1; }
bool isCeiling() { return variant == 5 || variant == 6; }

float relief(vec3 p) {
  if (isCrack() && p.x < -0.035 && p.y < -0.15) return 0.0;
  if (variant == 6 && length(p.xy) < 0.087) return 0.0;
  float height = (fbm(p.xy * 150.0) - 0.5) * 0.0005 + (fbm(p.xy * 5.0) - 0.5) * 0.005;
  if (variant == 3) height += smoothstep(0.12, 0.1, patchEdge(p.xy)) * ((fbm(p.xy * 45.0) - 0.5) * 0.0022 + 0.0007);
  if (isCrack()) height -= 0.0012 * smoothstep(0.0011, 0.0003, crackLine(p.xy));
  if (variant == 2) {
    float hole = peel(p.xy);
    height -= 0.0011 * smoothstep(0.001, -0.001, hole);
    height += 0.0045 * exp(-pow((hole - 0.004) * 260.0, 2.0)) * (0.3 + 0.7 * noise(p.xy * 30.0));
  }
  return height;
}

float map(vec3 p) {
  float wall = p.z;
  if (isCrack()) {
    // The frame of the window, at the lower left.
    vec3 q = p - vec3(-0.34, -0.42, 0);
    wall = min(wall, box(q, vec3(0.3, 0.26, 0.018), 0.004));
    wall = max(wall, -box(q - vec3(0, 0, 0.02), vec3(0.258, 0.218, 0.03), 0.003));
    wall = min(wall, box(q + vec3(0, 0, 0.012), vec3(0.27, 0.23, 0.004), 0.001));
  }
  if (variant == 6) {
    float ring = max(disc(p.xzy, 0.085, 0.006, 0.003), -(length(p.xy) - 0.066));
    wall = max(wall, -(length(p.xy) - 0.072));
    wall = min(wall, min(ring, p.z + 0.03));
  }
  return wall;
}

Material material(vec3 p, vec3 n) {
  vec3 tint = vec3(0.78, 0.765, 0.73) * (0.97 + 0.06 * fbm(p.xy * 7.0));
  float rough = 0.95;
  if (isCeiling()) tint = vec3(0.8, 0.8, 0.785);
  if (isCrack()) {
    if (p.x < -0.035 && p.y < -0.15 && (p.z > 0.008 || p.z < -0.004)) {
      vec2 q = p.xy - vec2(-0.34, -0.42);
      bool glass = rect(q, vec2(0.257, 0.217), 0.0) < 0.0;
      if (glass) return Material(vec3(0.1, 0.14, 0.17), 0.04, 0.25, vec3(0));
      return paint(vec3(0.12, 0.13, 0.14), 0.4);
    }
    float line = crackLine(p.xy);
    tint *= mix(0.16, 1.0, smoothstep(0.0002, 0.0016, line));
    tint *= mix(0.9, 1.0, smoothstep(0.0, 0.014, line));
    // Masking tape shows the contractor where to look.
    vec2 t = turn(0.25) * (p.xy - vec2(-0.1, 0.17));
    if (rect(t, vec2(0.055, 0.012), 0.0) < 0.0) tint = vec3(0.05, 0.26, 0.62) * (0.9 + 0.2 * noise(t * vec2(30, 400)));
  }
  if (variant == 2) {
    float hole = peel(p.xy);
    tint = mix(vec3(0.47, 0.45, 0.42) * (0.8 + 0.4 * fbm(p.xy * 70.0)), tint, smoothstep(-0.0015, 0.0015, hole));
    tint *= mix(0.86, 1.0, smoothstep(0.0, 0.05, hole));
  }
  if (variant == 3) {
    float patch_ = smoothstep(0.125, 0.115, patchEdge(p.xy));
    tint = mix(tint, vec3(0.87, 0.87, 0.86), patch_);
  }
  if (variant == 5) {
    vec2 q = p.xy - vec2(0.03, 0.0);
    float edge = length(q * vec2(0.8, 1.1)) + (fbm(q * 9.0) - 0.5) * 0.16;
    float wet = smoothstep(0.2, 0.1, edge);
    float rim = exp(-pow((edge - 0.17) * 48.0, 2.0)) + 0.6 * exp(-pow((edge - 0.11) * 60.0, 2.0));
    tint = mix(tint, tint * vec3(0.8, 0.66, 0.45), wet * 0.75);
    tint = mix(tint, vec3(0.36, 0.22, 0.1), clamp(rim * 0.8, 0.0, 0.9) * (0.6 + 0.6 * fbm(q * 20.0)));
  }
  if (variant == 6) {
    float r = length(p.xy);
    if (r < 0.068) return Material(vec3(0.85), 0.6, 0.0, vec3(1.0, 0.86, 0.62) * smoothstep(0.07, 0.0, r) * (p.x > 0.004 * sin(p.y * 300.0) ? 2.4 : 0.12));
    if (r < 0.087) return paint(vec3(0.8), 0.35);
  }
  return paint(tint, rough);
}

vec3 sky(vec3 d) {
  // A window at the left and a dim room around.
  float window = smoothstep(0.25, 0.95, dot(d, normalize(vec3(-0.9, 0.25, 0.45))));
  return vec3(0.22, 0.215, 0.205) + window * vec3(1.2, 1.25, 1.35);
}

View view() {
  View v;
  v.target = vec3(0.03, 0.02, 0);
  v.eye = vec3(0.06, -0.05, 0.62);
  v.zoom = 1.6;
  v.sun = normalize(vec3(-0.93, 0.3, 0.24));
  v.sunColour = vec3(1.3, 1.24, 1.12);
  v.softness = 0.12;
  v.exposure = 0.6;
  if (variant == 0) v.eye = vec3(0.1, -0.1, 0.95);
  if (variant == 0) v.target = vec3(-0.01, -0.01, 0);
  if (variant == 1) v.eye = vec3(0.13, 0.12, 0.3);
  if (variant == 1) v.target = vec3(0.085, 0.14, 0);
  if (variant == 4) v.eye = vec3(0.3, -0.2, 0.9);
  if (variant == 2 || variant == 3) v.zoom = 2.5;
  if (isCeiling()) v.eye = vec3(-0.02, -0.42, 0.75), v.zoom = variant == 6 ? 4.0 : 2.2;
  return v;
}
