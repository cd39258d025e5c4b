import { pointIsInPoly } from '@/core/helpers/geometry';
import type { Point } from '@/kit';
import { asList, sameId, type DrillDownLink, type Id, type PlanLocation, type PlanPoint, type UnitPlan } from '@/core/records';

/**
 * How a plan lies on the screen, and how a touch becomes a pin. Pins are stored in pixels of the plan
 * picture by `getMarkerXY`; every pin that was ever stored depends on these rules, so they stay as they are.
 *
 * The frame is the box that holds the plan: the picture with a free strip above it. Its points count
 * from its upper left corner, whatever the zoom.
 */

/** Height of the free strip above the picture. */
export const intMargin = 28;
/** Side of a pin. */
export const intIssueMarkerSize = 30;
/** Side of the mark that leads to another plan. */
const intDrilldownMarkerSize = 20;

export interface Pin {
  pos_x: Id;
  pos_y: Id;
}

export interface PlanFit {
  /** Which side of the screen the plan fills. */
  followAction: 'WIDTH' | 'HEIGHT';
  /** The plan's size in its own pixels. */
  intImageWidth: number;
  intImageHeight: number;
  /** The size of the frame on the screen. */
  ImageLoadWidth: number;
  ImageLoadHeight: number;
}

interface Space {
  width: number;
  /** The height that a plan may fill; without it the plan always fills the width. */
  height?: number;
}

/** The height that the window leaves to a unit's plan. */
export function planAreaHeight(windowHeight: number, tablet: boolean, notched: boolean): number {
  const intTitleHeight = tablet ? 60 : 48;
  const screenSize90 = 90;
  const screenSize105 = notched ? 156 : 105;
  return windowHeight - intTitleHeight - screenSize90 - screenSize105;
}

/** Nothing for a plan without a size: there is nothing to show. */
export function fitPlan(plan: UnitPlan, { width, height = Infinity }: Space): PlanFit | undefined {
  const intImageWidth = Number(plan.width ?? 0);
  const intImageHeight = Number(plan.height ?? 0);
  if (!(intImageWidth > 0 && intImageHeight > 0)) return undefined;
  const size = { intImageWidth, intImageHeight };
  const fittedHeight = (width * intImageHeight) / intImageWidth;
  return fittedHeight >= height
    ? { ...size, followAction: 'HEIGHT', ImageLoadWidth: (height * intImageWidth) / intImageHeight, ImageLoadHeight: height }
    : { ...size, followAction: 'WIDTH', ImageLoadWidth: width, ImageLoadHeight: fittedHeight };
}

/** The size and the rooms of a plan as one text: pins hold as long as it is the same. Its picture may have another address each time. */
export function shapeOf({ width, height, location }: UnitPlan): string {
  const rooms = asList(location).map(({ id, name, pos_x, pos_y, points }) => {
    const corners = asList(points).map(({ x, y }) => [x, y]);
    return [id, name, pos_x, pos_y, corners];
  });
  return JSON.stringify([width, height, rooms]);
}

/** The size of a plan and one room as such a text. */
export const shapeOfLocation = (plan: UnitPlan, location_id?: Id): string =>
  shapeOf({ ...plan, location: asList(plan.location).filter(({ id }) => sameId(id, location_id)) });

/** Where a point of the plan picture lies in the frame. */
function inFrame(fit: PlanFit, x?: Id, y?: Id): Point {
  return {
    x: (fit.ImageLoadWidth * Number(x)) / fit.intImageWidth,
    y: ((fit.ImageLoadHeight - intMargin) * Number(y)) / fit.intImageHeight + intMargin,
  };
}

const isPlaced = ({ x, y }: PlanPoint): boolean => [x, y].every((value) => value !== '' && Number.isFinite(Number(value)));

/** The edges of a location as the path of a drawing. A corner without a place leaves a gap. */
export function outline(fit: PlanFit, location: PlanLocation): string {
  const points = asList(location.points);
  let step = 'M';
  return points
    .concat(points.slice(0, 1))
    .map((point) => {
      if (!isPlaced(point)) {
        step = 'M';
        return '';
      }
      const { x, y } = inFrame(fit, point.x, point.y);
      const drawn = `${step}${x.toFixed(2)} ${y.toFixed(2)}`;
      step = 'L';
      return drawn;
    })
    .join('');
}

export function locationHolds(fit: PlanFit, { points }: PlanLocation, { x, y }: Point): boolean {
  const corners = asList(points)
    .filter(isPlaced)
    .map((point) => inFrame(fit, point.x, point.y));
  return pointIsInPoly(
    x,
    y,
    corners.map((corner) => corner.x),
    corners.map((corner) => corner.y),
  );
}

/** The location that a tap selects: of several that hold it the last. The one named "Other" can't be tapped. */
export function locationAt(fit: PlanFit, locations: PlanLocation[], tap: Point): PlanLocation | undefined {
  for (const location of locations.slice().reverse())
    if (location.name !== 'Other' && locationHolds(fit, location, tap)) return location;
  return undefined;
}

/** Where a location lies, for those who choose it by its name: the box around it, and the point inside where its pin goes. */
export interface Room {
  location: PlanLocation;
  box: { left: number; top: number; width: number; height: number };
  middle: Point;
}

/** The locations that a tap can select. Their middle lies half-way down, where they are widest: rooms have corners. */
export function roomsOf(fit: PlanFit, locations: PlanLocation[]): Room[] {
  return locations.flatMap((location) => {
    const corners = asList(location.points)
      .filter(isPlaced)
      .map(({ x, y }) => inFrame(fit, x, y));
    if (location.name === 'Other' || corners.length < 3) return [];
    const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
    const [left, top] = [Math.min(...xs), Math.min(...ys)];
    const [width, height] = [Math.max(...xs) - left, Math.max(...ys) - top];
    const y = top + height / 2;
    const edges = corners.flatMap((corner, index) => {
      const next = corners[(index + 1) % corners.length]!;
      return corner.y > y === next.y > y ? [] : corner.x + ((y - corner.y) * (next.x - corner.x)) / (next.y - corner.y);
    });
    edges.sort((one, other) => one - other);
    let x = left + width / 2;
    for (let index = 0, widest = 0; index + 1 < edges.length; index += 2) {
      const [from, to] = [edges[index]!, edges[index + 1]!];
      if (to - from <= widest) continue;
      widest = to - from;
      x = (from + to) / 2;
    }
    return { location, box: { left, top, width, height }, middle: { x, y } };
  });
}

/** What one plan pixel down measures for pins: a plan that fills the width uses its width here too. */
const pinHeight = (fit: PlanFit) => (fit.followAction === 'WIDTH' ? fit.ImageLoadWidth : fit.ImageLoadHeight);

/** The pin that a tap places, as it is sent and stored. */
export function getMarkerXY(fit: PlanFit, tap: Point): Pin {
  return {
    pos_x: (tap.x / fit.ImageLoadWidth) * fit.intImageWidth - intIssueMarkerSize / 4.5,
    pos_y: (tap.y / pinHeight(fit)) * fit.intImageHeight - 10,
  };
}

/**
 * Where the tip of a pin stands in the frame: on the point that the finger touched, since a pin beside it
 * may point into the next room. A phone of another shape stores the height by the plan's other side;
 * where only that leads into the pin's location, it holds.
 */
export function placeOfPin(fit: PlanFit, { pos_x, pos_y }: Pin, location: PlanLocation): Point {
  const x = ((Number(pos_x) + intIssueMarkerSize / 4.5) / fit.intImageWidth) * fit.ImageLoadWidth;
  const [own, ...others] = [pinHeight(fit), fit.ImageLoadWidth, fit.ImageLoadHeight].map((side) => ({
    x,
    y: ((Number(pos_y) + 10) / fit.intImageHeight) * side,
  }));
  return [own!, ...others].find((place) => locationHolds(fit, location, place)) ?? own!;
}

/** The middle of the mark that leads to another plan: it stands on its point. */
export function drillDownPlace(fit: PlanFit, { pos_x, pos_y }: DrillDownLink): Point {
  const { x, y } = inFrame(fit, pos_x, pos_y);
  return { x, y: y - intDrilldownMarkerSize / 2 };
}
