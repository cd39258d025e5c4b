import {
  drillDownPlace,
  fitPlan,
  locationAt,
  locationHolds,
  outline,
  getMarkerXY,
  placeOfPin,
  planAreaHeight,
  roomsOf,
} from '../planGeometry';

const wide = fitPlan({ width: '2000', height: 1000 }, { width: 400, height: 600 })!;
const tall = fitPlan({ width: 1000, height: 2000 }, { width: 400, height: 600 })!;

const square = (id: number, x: number, y: number, side: number, name = `Room ${id}`) => ({
  id,
  name,
  points: [
    { x, y },
    { x: x + side, y },
    { x: x + side, y: String(y + side) },
    { x, y: y + side },
  ],
});

test('a plan fills the width, or the height where it would be too tall', () => {
  expect(wide).toMatchObject({ followAction: 'WIDTH', ImageLoadWidth: 400, ImageLoadHeight: 200 });
  expect(tall).toMatchObject({ followAction: 'HEIGHT', ImageLoadWidth: 300, ImageLoadHeight: 600 });
  // Exactly as tall as its area.
  expect(fitPlan({ width: 800, height: 1200 }, { width: 400, height: 600 })?.followAction).toBe('HEIGHT');
  // Plans of common areas have no such limit.
  expect(fitPlan({ width: 1000, height: 2000 }, { width: 400 })).toMatchObject({ followAction: 'WIDTH', ImageLoadHeight: 800 });
  expect(fitPlan({}, { width: 400 })).toBeUndefined();
  expect([planAreaHeight(844, false, false), planAreaHeight(844, false, true), planAreaHeight(1100, true, false)]).toEqual([
    601, 550, 845,
  ]);
});

test('a tap becomes a pin in plan pixels, and a stored pin stands where that tap was', () => {
  const examples = [
    { fit: wide, tap: { x: 200, y: 100 }, texts: ['993.3333333333334', '240'] },
    { fit: wide, tap: { x: 0, y: 0 }, texts: ['-6.666666666666667', '-10'] },
    { fit: tall, tap: { x: 150, y: 300 }, texts: ['493.3333333333333', '990'] },
  ];
  for (const { fit, tap, texts } of examples) {
    const pin = getMarkerXY(fit, tap);
    expect([String(pin.pos_x), String(pin.pos_y)]).toEqual(texts);
    const back = placeOfPin(fit, { pos_x: texts[0]!, pos_y: texts[1]! }, { id: 1 });
    expect(back.x).toBeCloseTo(tap.x, 9);
    expect(back.y).toBeCloseTo(tap.y, 9);
  }
});

test('a pin that a phone of another shape stored still stands in its room', () => {
  const filled = fitPlan({ width: 1000, height: 2000 }, { width: 400 })!;
  const room = square(1, 0, 1000, 900);
  // Plan pixel (450, 1450), once where the plan fills the width and once where it fills the height.
  const onFilled = { x: 180, y: 588 };
  const onTall = { x: 135, y: 443 };
  const onto = [
    { place: placeOfPin(tall, getMarkerXY(filled, onFilled), room), point: onTall },
    { place: placeOfPin(filled, getMarkerXY(tall, onTall), room), point: onFilled },
  ];
  for (const { place, point } of onto) expect(Math.hypot(place.x - point.x, place.y - point.y)).toBeLessThan(5);
});

test('outlines and marks lie on the picture, under its free strip', () => {
  expect(outline(wide, square(1, 0, 0, 1000))).toBe('M0.00 28.00L200.00 28.00L200.00 200.00L0.00 200.00L0.00 28.00');
  expect(outline(tall, square(1, 500, 1000, 500))).toBe('M150.00 314.00L300.00 314.00L300.00 457.00L150.00 457.00L150.00 314.00');
  // No edge touches a corner without a place.
  const [first, , third, fourth] = square(1, 0, 0, 1000).points;
  expect(outline(wide, { id: 1, points: [first!, { x: '', y: 3 }, third!, fourth!] })).toBe(
    'M0.00 28.00M200.00 200.00L0.00 200.00L0.00 28.00',
  );
  expect(drillDownPlace(wide, { id: 1, pos_x: 1000, pos_y: 500, link_plan_id: 2 })).toEqual({ x: 200, y: 104 });
});

test('a tap selects the last location that holds it, never "Other"', () => {
  const rooms = [square(1, 0, 0, 1000), square(2, 500, 0, 500), { id: 3 }, square(4, 0, 0, 1000, 'Other')];
  // Plan pixels (250, 250), (750, 250), (750, 750) and (1500, 250).
  const taps = [
    { x: 50, y: 71 },
    { x: 150, y: 71 },
    { x: 150, y: 157 },
    { x: 300, y: 71 },
  ];
  expect(taps.map((tap) => locationAt(wide, rooms, tap)?.id)).toEqual([1, 2, 1, undefined]);
});

test('a room that is chosen by its name gets its pin inside, whatever its shape', () => {
  const shape = (id: number, ...corners: [number, number][]) => ({
    id,
    name: `Room ${id}`,
    points: corners.map(([x, y]) => ({ x, y })),
  });
  const shapes = [
    square(1, 0, 0, 400),
    // An L, a U and an arrow whose box has its middle outside.
    shape(2, [0, 0], [100, 0], [100, 900], [1000, 900], [1000, 1000], [0, 1000]),
    shape(3, [0, 0], [100, 0], [100, 900], [700, 900], [700, 0], [1000, 0], [1000, 1000], [0, 1000]),
    shape(4, [0, 0], [900, 500], [0, 1000], [800, 500]),
  ];
  const rooms = roomsOf(wide, [...shapes, square(5, 0, 0, 900, 'Other'), { id: 6, name: 'Not drawn' }]);
  expect(rooms.map(({ location }) => location.id)).toEqual([1, 2, 3, 4]);
  for (const { location, middle } of rooms) expect(locationHolds(wide, location, middle)).toBe(true);
  expect(rooms[0]).toMatchObject({ box: { left: 0, top: 28, width: 80 }, middle: { x: 40 } });
});
