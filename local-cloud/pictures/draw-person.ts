import type { Pose, Prop } from './poses';

type Point = [x: number, y: number];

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
  prop?: Prop;
  child?: boolean;
  hair?: 'short' | 'bun' | 'tail';
}

/** Parts of the body in shares of the standing height. */
const ADULT = { head: 0.075, neck: 0.125, torso: 0.3, arm: 0.15, leg: 0.245 };
const CHILD = { head: 0.11, neck: 0.165, torso: 0.3, arm: 0.125, leg: 0.2 };

/** A lying body may be this much larger than one that stands in the same room. */
const LARGEST = 1.4;

export function drawPerson(pose: Pose, options: PersonOptions): string {
  const { room, child } = options;
  const { width, height } = boundsOf(Object.values(bodyPoints(pose, 1, child)).flat());
  const fitting = Math.min(room.width / (width + 0.05), room.height / (height + 0.1), room.height * LARGEST);
  return drawBody(pose, fitting, options);
}

/** Where the joints of a body of this standing height lie, seen from the hip. */
function bodyPoints(pose: Pose, height: number, child?: boolean) {
  const size = child ? CHILD : ADULT;
  const at = ([x, y]: Point, degrees: number, length: number): Point => {
    const angle = (degrees * Math.PI) / 180;
    return [x + Math.sin(angle) * length * height, y - Math.cos(angle) * length * height];
  };

  const hip: Point = [0, 0];
  const shoulder = at(hip, pose.torso, size.torso);
  const head = at(shoulder, pose.head, size.neck);
  const limb = (root: Point, upper: number, lower: number, length: number): [Point, Point, Point] => {
    const joint = at(root, upper, length);
    return [root, joint, at(joint, lower, length)];
  };
  const [upperArm, lowerArm, farUpperArm, farLowerArm] = pose.arms;
  const [thigh, shin, farThigh, farShin] = pose.legs;
  const arm = limb(shoulder, upperArm, lowerArm, size.arm);
  const farArm = limb(shoulder, farUpperArm, farLowerArm, size.arm);
  const leg = limb(hip, thigh, shin, size.leg);
  const farLeg = limb(hip, farThigh, farShin, size.leg);
  const toes = [at(leg[2], shin - 84, 0.055), at(farLeg[2], farShin - 84, 0.055)];
  return { trunk: [head, shoulder, hip], arm, farArm, leg, farLeg, toes };
}

function boundsOf(points: Point[]) {
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  const [left, top, bottom] = [Math.min(...xs), Math.min(...ys), Math.max(...ys)];
  const width = Math.max(...xs) - left;
  return { width, height: bottom - top, centre: left + width / 2, bottom };
}

function drawBody(pose: Pose, height: number, { colours, floor, prop = 'none', child, hair }: PersonOptions): string {
  const size = child ? CHILD : ADULT;
  const points = bodyPoints(pose, height, child);
  const { trunk, arm, farArm, leg, farLeg, toes } = points;
  const [head, shoulder, hip] = trunk;
  const { centre, bottom } = boundsOf(Object.values(points).flat());
  const move = `translate(${round(floor[0] - centre)} ${round(floor[1] - bottom - 0.02 * height)})`;

  const w = height * (child ? 0.9 : 1);
  const drawLeg = ([root, knee, ankle]: Point[], tip: Point, colour: string) =>
    part(root, knee, w * 0.058, w * 0.043, colour) +
    part(knee, ankle, w * 0.043, w * 0.027, colour) +
    part(ankle, tip, w * 0.025, w * 0.019, colours.shoes);
  const drawArm = ([root, elbow, hand]: Point[], sleeve: string, skin: string) =>
    part(elbow, hand, w * 0.026, w * 0.019, skin) +
    dot(hand, w * 0.024, skin) +
    part(root, elbow, w * 0.036, w * 0.027, sleeve);

  return [
    `<g transform="${move}">`,
    prop === 'chair' ? chair(hip, height, colours.prop) : '',
    drawArm(farArm, shade(colours.shirt), shade(colours.skin)),
    drawLeg(farLeg, toes[1], shade(colours.trousers)),
    drawLeg(leg, toes[0], colours.trousers),
    part(shoulder, head, w * 0.028, w * 0.028, shade(colours.skin)),
    part(shoulder, hip, w * 0.062, w * 0.06, colours.shirt),
    drawHead(head, pose.head, size.head * height, colours, hair),
    heldProp(prop, arm[2], farArm[2], height, colours.prop),
    drawArm(arm, colours.shirt, colours.skin),
    '</g>',
  ].join('');
}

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
    return `<path d="M${hand.map(round).join(' ')}L${farHand.map(round).join(' ')}" stroke="${colour}" stroke-width="${round(1.8 * u)}" stroke-linecap="round"/>`;
  }
  return '';
}

function chair([x, y]: Point, height: number, colour: string): string {
  const u = height / 100;
  return `<path d="M${round(x - 24 * u)} ${round(y + 4 * u)}h${round(20 * u)}m${round(-18 * u)} 0v${round(30 * u)}m${round(16 * u)} 0v${round(-30 * u)}" fill="none" stroke="${colour}" stroke-width="${round(3 * u)}" stroke-linecap="round"/>`;
}

/** A limb that narrows from one joint to the next. */
function part([x1, y1]: Point, [x2, y2]: Point, r1: number, r2: number, colour: string): string {
  const length = Math.hypot(x2 - x1, y2 - y1) || 1;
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
