// defects/door-scratch 0, defects/door-fixed 1, defects/cabinet-door 2, defects/socket-loose 3, defects/socket-fixed 4, defects/window-sealant 5

// Things on a wall: a door, kitchen cabinets, a socket, a window frame. The wall is at z = 0.

bool door() { return variant < 2; }
bool cabinet() { return variant == 2; }
bool plug() { return variant == 3 || variant == 4; }

float scratch(vec2 p) {
  p = turn(0.5) * (p - vec2(-0.02, 0.06));
  float a = abs(p.y - 0.006 * sin(p.x * 40.0)) + smoothstep(0.09, 0.11, abs(p.x)) * 0.05;
  float b = abs(p.y + 0.018 - p.x * 0.12) + smoothstep(0.05, 0.06, abs(p.x - 0.02)) * 0.05;
  float c = abs(p.y - 0.013 + p.x * 0.05) + smoothstep(0.03, 0.04, abs(p.x + 0.03)) * 0.05;
  return min(a, min(b, c));
}

vec3 onPlate(vec3 p) {
  if (variant == 3) p.xy = turn(-0.09) * p.xy, p.z -= 0.006 + p.x * 0.09;
  return p;
}

float relief(vec3 p) {
  if (door()) {
    float height = (fbm(vec2(p.x * 160.0, p.y * 5.0)) - 0.5) * 0.0004;
    if (variant == 0 && p.z < 0.02) height -= 0.0009 * smoothstep(0.0016, 0.0004, scratch(p.xy));
    return p.z > 0.012 ? 0.0 : height;
  }
  if (plug()) return p.z > 0.003 ? 0.0 : (fbm(p.xy * 150.0) - 0.5) * 0.0005 + (fbm(p.xy * 6.0) - 0.5) * 0.003;
  if (variant == 5) return p.x > 0.0 ? (fbm(p.xy * 150.0) - 0.5) * 0.0009 : 0.0;
  return 0.0;
}

float map(vec3 p) {
  if (door()) {
    float leaf = box(p - vec3(-0.3, 0, -0.02), vec3(0.42, 1.2, 0.02), 0.002);
    float frame = box(p - vec3(0.185, 0, -0.01), vec3(0.058, 1.2, 0.03), 0.003);
    float lever = min(rod(p, vec3(0.045, -0.13, 0.0), vec3(0.045, -0.13, 0.05), 0.009), rod(p, vec3(0.045, -0.13, 0.052), vec3(-0.07, -0.13, 0.052), 0.009));
    float rose = disc((p - vec3(0.045, -0.13, 0.003)).xzy, 0.026, 0.004, 0.002);
    float key = disc((p - vec3(0.045, -0.21, 0.003)).xzy, 0.024, 0.004, 0.002);
    return min(min(min(leaf, frame), p.z + 0.012 + step(p.x, 0.2) * 0.03), min(lever, min(rose, key)));
  }
  if (cabinet()) {
    // Two doors; the right one hangs.
    vec3 left = p - vec3(-0.225, 0.1, 0), right = p - vec3(0.23, 0.086, 0.004);
    right.xy = turn(0.03) * right.xy;
    float doors = min(box(left, vec3(0.222, 0.36, 0.009), 0.002), box(right, vec3(0.222, 0.36, 0.009), 0.002));
    float handles = min(box(left - vec3(0.18, -0.27, 0.024), vec3(0.006, 0.06, 0.004), 0.003), box(right - vec3(-0.18, -0.27, 0.024), vec3(0.006, 0.06, 0.004), 0.003));
    float body = box(p - vec3(0, 0.1, -0.17), vec3(0.46, 0.37, 0.155), 0.001);
    float splash = p.z + 0.33;
    return min(min(doors, handles), min(body, splash));
  }
  if (plug()) {
    vec3 q = onPlate(p);
    float plate = box(q, vec3(0.073, 0.043, 0.006), 0.004);
    for (int side = -1; side <= 1; side += 2) {
      vec3 s = q - vec3(0.034 * float(side), -0.004, 0.004);
      plate = max(plate, -min(box(s - vec3(0, 0.011, 0), vec3(0.0022, 0.0042, 0.01), 0.0), min(box(s - vec3(-0.011, -0.01, 0), vec3(0.0034, 0.0021, 0.01), 0.0), box(s - vec3(0.011, -0.01, 0), vec3(0.0034, 0.0021, 0.01), 0.0))));
      plate = min(plate, box(s - vec3(0.017 * float(side) * -1.0, 0.026, 0.004), vec3(0.005, 0.008, 0.003), 0.0015));
    }
    return min(p.z, plate);
  }
  // A window frame at the left of a wall; the sealant between them ends half way.
  float frame = box(p - vec3(-0.075, 0, 0.0), vec3(0.05, 2.0, 0.03), 0.003);
  float lip = box(p - vec3(-0.118, 0, -0.012), vec3(0.016, 2.0, 0.03), 0.002);
  float wall = box(p - vec3(0.487, 0, -0.3), vec3(0.5, 2.0, 0.32), 0.005);
  float end = smoothstep(0.02, -0.02, p.y - 0.03 + (noise(p.xy * 90.0) - 0.5) * 0.03);
  float bead = rod(p, vec3(-0.019, -2, 0.012), vec3(-0.019, 0.04, 0.012), 0.011 * max(end, 0.1));
  float glass = max(p.z + 0.02, p.x + 0.12);
  return min(min(frame, lip), min(min(wall, glass), min(bead, p.z + 0.04)));
}

Material material(vec3 p, vec3 n) {
  if (door()) {
    if (p.z > 0.012 || length(p.xy - vec2(0.045, -0.13)) < 0.027 || length(p.xy - vec2(0.045, -0.21)) < 0.025) {
      if (p.x < 0.12) return Material(vec3(0.72, 0.7, 0.68), 0.3, 1.0, vec3(0));
    }
    if (p.x > 0.244) return paint(vec3(0.78, 0.76, 0.72), 0.95);
    float grain = fbm(vec2(p.x * 26.0 + 2.5 * fbm(vec2(p.x * 6.0, p.y * 1.2)), p.y * 1.5));
    float fine = fbm(vec2(p.x * 260.0, p.y * 9.0));
    vec3 tint = mix(vec3(0.3, 0.17, 0.09), vec3(0.52, 0.33, 0.19), grain) * (0.82 + 0.3 * fine);
    if (variant == 0) tint = mix(vec3(0.74, 0.6, 0.44), tint, smoothstep(0.0004, 0.0017, scratch(p.xy)));
    return paint(tint, 0.5);
  }
  if (cabinet()) {
    if (p.z < -0.3) {
      vec2 t = abs(fract(p.xy / vec2(0.2, 0.1) + vec2(0.5 * step(0.5, fract(p.y / 0.2)), 0)) - 0.5) * vec2(0.2, 0.1);
      return paint(max(t.x - 0.098, t.y - 0.048) > 0.0 ? vec3(0.5) : vec3(0.8, 0.82, 0.8), 0.25);
    }
    if (p.z > 0.016) return Material(vec3(0.75, 0.62, 0.42), 0.3, 1.0, vec3(0));
    if (p.z < -0.012) return paint(vec3(0.5, 0.48, 0.45), 0.8);
    return paint(vec3(0.28, 0.36, 0.34), 0.45);
  }
  if (plug()) {
    if (p.z < 0.0012 && abs(map(p + vec3(0, 0, 0.002)) - p.z - 0.002) < 0.0005) return paint(vec3(0.72, 0.715, 0.69), 0.95);
    return paint(vec3(0.86, 0.86, 0.84), 0.3);
  }
  if (p.x > -0.0135) return paint(vec3(0.74, 0.72, 0.67) * (0.94 + 0.1 * fbm(p.xy * 9.0)), 0.95);
  if (p.x < -0.133) return Material(vec3(0.08, 0.1, 0.11), 0.02, 0.3, vec3(0.12, 0.16, 0.2) * (0.6 + 1.3 * fbm(p.xy * 6.0)));
  if (p.z < -0.02) return paint(vec3(0.06, 0.055, 0.05), 1.0);
  if (p.x > -0.0265) return paint(vec3(0.6, 0.6, 0.58), 0.5);
  return paint(vec3(0.16, 0.165, 0.17), 0.4);
}

vec3 sky(vec3 d) {
  float window = smoothstep(0.2, 0.95, dot(d, normalize(vec3(-0.8, 0.35, 0.6))));
  return vec3(0.2, 0.195, 0.185) + window * vec3(1.1, 1.13, 1.2);
}

View view() {
  View v;
  v.target = vec3(0);
  v.eye = vec3(0.12, 0.05, 0.8);
  v.zoom = 1.7;
  v.sun = normalize(vec3(-0.75, 0.55, 0.42));
  v.sunColour = vec3(1.5, 1.42, 1.28);
  v.softness = 0.16;
  v.exposure = 0.62;
  if (plug()) v.eye = vec3(0.1, 0.06, 0.32), v.zoom = 2.3;
  if (door()) v.eye = vec3(0.1, 0.05, 0.62);
  if (variant == 5) v.eye = vec3(0.1, -0.08, 0.4), v.target = vec3(-0.03, 0, 0);
  if (cabinet()) v.eye = vec3(0.12, -0.3, 0.95), v.target = vec3(0.02, -0.1, 0);
  return v;
}
