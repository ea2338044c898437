/*
 * Turns a pose into an SVG group that shows a person from the side. fitBody finds the height at
 * which the body fills the room, jointsOf places the joints for that height around the hip, and a
 * translate then sets the lowest of them on the floor. Far limbs are darkened and painted before
 * the near ones, which gives the figure its depth. Thicknesses and props are shares of the body
 * height, so the figure scales as a whole.
 */
import { allPoints, fitBody, jointsOf, type Point, proportions } from './body';
import type { Movement, Pose, Prop } from './poses';

export interface PersonColours {
  skin: string;
  hair: string;
  shirt: string;
  trousers: string;
  shoes: string;
  prop: string;
}

export interface PersonOptions {
  colours: PersonColours;
  /** Where the feet, or whatever is lowest, touch the floor. */
  floor: Point;
  /** The room that the body may fill; a lying one is drawn larger than a standing one. */
  room: { width: number; height: number };
  /** Keeps size and footing the same in every pose of this movement. */
  movement?: Movement;
  prop?: Prop;
  child?: boolean;
  hair?: 'short' | 'bun' | 'tail';
}

export function drawPerson(pose: Pose, options: PersonOptions): string {
  const { colours, floor, room, prop = 'none', child, hair, movement } = options;
  // With a movement both of its ends are measured, so the size stays the same from frame to frame.
  // Without one, this pose alone decides.
  const { size: height, hipOffset } = fitBody(movement ? [movement.from, movement.to] : [pose], room, child);
  const body = jointsOf(pose, height, child);
  const { trunk, arm, farArm, leg, farLeg, toes } = body;
  const [head, shoulder, hip] = trunk;
  // y grows downwards, so the largest y is the lowest joint. The extra share makes room for the
  // thickness of the foot: at a height of 200 the joint ends 4 units above the floor.
  const lowest = Math.max(...allPoints(body).map(([, y]) => y)) + 0.02 * height;
  const move = `translate(${round(floor[0] + hipOffset(body))} ${round(floor[1] - lowest)})`;

  const w = height * (child ? 0.9 : 1);
  const drawLeg = ([root, knee, ankle]: Point[], tip: Point, colour: string) =>
    part(root, knee, w * 0.058, w * 0.043, colour) +
    part(knee, ankle, w * 0.043, w * 0.027, colour) +
    part(ankle, tip, w * 0.025, w * 0.019, colours.shoes);
  // The sleeve comes last so that it covers the upper end of the bare forearm.
  const drawArm = ([root, elbow, hand]: Point[], sleeve: string, skin: string) =>
    part(elbow, hand, w * 0.026, w * 0.019, skin) +
    dot(hand, w * 0.024, skin) +
    part(root, elbow, w * 0.036, w * 0.027, sleeve);

  // The order is the painting order. The chair lies behind everything, the torso covers the tops
  // of the legs, and the prop comes before the near arm so that the hand lies over it.
  return [
    `<g transform="${move}">`,
    prop === 'chair' ? chair(hip, lowest, height, colours.prop) : '',
    drawArm(farArm, shade(colours.shirt), shade(colours.skin)),
    drawLeg(farLeg, toes[1], shade(colours.trousers)),
    drawLeg(leg, toes[0], colours.trousers),
    part(shoulder, head, w * 0.028, w * 0.028, shade(colours.skin)),
    part(shoulder, hip, w * 0.062, w * 0.06, colours.shirt),
    drawHead(head, pose.head, proportions(child).head * height, colours, hair),
    heldProp(prop, arm[2], farArm[2], height, colours.prop),
    drawArm(arm, colours.shirt, colours.skin),
    '</g>',
  ].join('');
}

/**
 * Everything is drawn around the head's centre and turned with it, so the hair follows a tilted
 * head. A bun or tail comes first and lies behind the face.
 */
function drawHead([x, y]: Point, degrees: number, r: number, { skin, hair }: PersonColours, style = 'short'): string {
  const extra = {
    short: '',
    bun: `<circle cx="${round(-r * 0.75)}" cy="${round(-r * 1.05)}" r="${round(r * 0.48)}" fill="${hair}"/>`,
    tail: `<path d="M${round(-r * 0.8)} ${round(-r * 0.5)}q${round(-r * 1.5)} ${round(r * 0.3)} ${round(-r * 0.9)} ${round(r * 1.8)}q${round(r * 0.5)} ${round(-r * 0.9)} ${round(r * 1.1)} ${round(-r * 1.1)}z" fill="${hair}"/>`,
  }[style];
  return (
    `<g transform="translate(${round(x)} ${round(y)}) rotate(${round(degrees)})">${extra}` +
    `<circle r="${round(r)}" fill="${skin}"/>` +
    `<path d="M${round(r * 0.72)} ${round(-r * 0.72)}A${round(r * 1.04)} ${round(r * 1.04)} 0 1 0 ${round(-r * 0.62)} ${round(r * 0.84)}Q${round(-r * 0.2)} ${round(-r * 0.4)} ${round(r * 0.72)} ${round(-r * 0.72)}z" fill="${hair}"/></g>`
  );
}

function heldProp(prop: Prop, hand: Point, farHand: Point, height: number, colour: string): string {
  // A hundredth of the body height.
  const u = height / 100;
  if (prop === 'dumbbell') {
    return [farHand, hand]
      .map(
        ([x, y]) =>
          [-1, 1]
            .map(
              (side) =>
                `<rect x="${round(x + side * 4 * u - 1.6 * u)}" y="${round(y - 3.6 * u)}" width="${round(3.2 * u)}" height="${round(7.2 * u)}" rx="${round(u)}" fill="${colour}"/>`,
            )
            .join('') +
          `<path d="M${round(x - 4 * u)} ${round(y)}h${round(8 * u)}" stroke="${colour}" stroke-width="${round(1.6 * u)}"/>`,
      )
      .join('');
  }
  if (prop === 'kettlebell') {
    const [x, y] = hand;
    return `<circle cx="${round(x + 2 * u)}" cy="${round(y + 7 * u)}" r="${round(5.2 * u)}" fill="${colour}"/><circle cx="${round(x + u)}" cy="${round(y + u)}" r="${round(3.2 * u)}" fill="none" stroke="${colour}" stroke-width="${round(1.8 * u)}"/>`;
  }
  if (prop === 'band') {
    // map also passes an index, which round ignores; a second parameter on round would receive it
    // here.
    return `<path d="M${hand.map(round).join(' ')}L${farHand.map(round).join(' ')}" stroke="${colour}" stroke-width="${round(1.8 * u)}" stroke-linecap="round"/>`;
  }
  return '';
}

/**
 * Works in the body's own coordinates, where floor is its lowest point. The legs stop 2 units
 * above that because their round ends add 1.5.
 */
function chair([x, y]: Point, floor: number, height: number, colour: string): string {
  const u = height / 100;
  const seat = y + 4 * u;
  const legs = [-22, -6].map((leg) => `M${round(x + leg * u)} ${round(seat)}V${round(floor - 2 * u)}`).join('');
  return `<path d="M${round(x - 24 * u)} ${round(seat)}h${round(20 * u)}${legs}" fill="none" stroke="${colour}" stroke-width="${round(3 * u)}" stroke-linecap="round"/>`;
}

/** A limb that narrows from one joint to the next. */
function part([x1, y1]: Point, [x2, y2]: Point, r1: number, r2: number, colour: string): string {
  // Two joints at the same place would divide by zero and put NaN into the path; with 1 the part
  // shrinks to its rounded ends.
  const length = Math.hypot(x2 - x1, y2 - y1) || 1;
  // A unit vector across the limb. For one that runs straight down it is (-1, 0), so the corners
  // lie r to the left and r to the right.
  const [nx, ny] = [-(y2 - y1) / length, (x2 - x1) / length];
  const corner = (x: number, y: number, r: number) => `${round(x + nx * r)} ${round(y + ny * r)}`;
  return (
    `<path d="M${corner(x1, y1, r1)}L${corner(x2, y2, r2)}A${round(r2)} ${round(r2)} 0 0 0 ${corner(x2, y2, -r2)}` +
    `L${corner(x1, y1, -r1)}A${round(r1)} ${round(r1)} 0 0 0 ${corner(x1, y1, r1)}z" fill="${colour}"/>`
  );
}

function dot([x, y]: Point, r: number, colour: string): string {
  return `<circle cx="${round(x)}" cy="${round(y)}" r="${round(r)}" fill="${colour}"/>`;
}

/** The colour of a limb on the far side. */
function shade(colour: string): string {
  // Reads the colour as pairs of hex digits, so it needs the six-digit form: "#ffffff" becomes
  // "#c7c7c7", as 255 * 0.78 rounds to 199. Padding keeps a small channel at two digits.
  const channels = colour.match(/\w\w/g) ?? [];
  return `#${channels
    .map((hex) =>
      Math.round(parseInt(hex, 16) * 0.78)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}

export function round(value: number): number {
  return Math.round(value * 10) / 10;
}
