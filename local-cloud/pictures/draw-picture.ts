/*
 * Turns a path, or a slug and its kind, into a complete SVG text. The kind selects a drawing
 * function, and slug words steer the movement, the food and the number of people. The remaining
 * choices come from one chance seeded with kind and slug, so the number and order of lots are part
 * of the result: adding or moving one changes what is drawn after it. The functions return
 * fragments, which svg wraps in the root element. The slug only seeds and selects and is not
 * written into the markup.
 */
import { type Chance, chanceFor } from './chance';
import { drawFood } from './draw-food';
import { drawPerson, type PersonColours, type PersonOptions } from './draw-person';
import { MOVEMENTS, movementFor, poseAt } from './poses';
import { COLOURS, drawScene, HEIGHT, swell, WIDTH } from './scenery';

/** What a picture is for: the folder of the asset bucket's images in which it lies. */
export type PictureKind =
  | 'workouts'
  | 'series'
  | 'exercises'
  | 'meditations'
  | 'learning-library'
  | 'assessments'
  | 'challenges'
  | 'trainers'
  | 'music';

interface PictureOptions {
  /** How far the exercise has come: 0 in its first frame, 1 in the middle of the movement. */
  progress?: number;
}

/** Draws the picture of a slug as SVG text: always the same for one slug, and another for the next. */
export function drawPicture(slug: string, kind: PictureKind, { progress = 1 }: PictureOptions = {}): string {
  // With the kind in the seed, the same slug draws different lots in two folders.
  const chance = chanceFor(`${kind}/${slug}`);
  switch (kind) {
    case 'exercises':
      return svg(drawExercise(slug, progress));
    case 'learning-library':
      return svg(drawFood(slug, chance));
    case 'assessments':
      return svg(drawMeasuredPerson(slug, chance));
    case 'challenges':
      return svg(drawWaves(chance, slug.startsWith('deep')));
    case 'trainers':
      return svg(drawPortrait(chance), 300);
    case 'music':
      return svg(drawRecord(chance), 300);
    default:
      // Takes workouts, series and meditations, and also any folder name that drawPictureForPath
      // passes on unchecked.
      return svg(drawWorkout(slug, kind, chance));
  }
}

/**
 * Draws the picture that belongs at a path of the asset bucket, such as "images/workouts/full-body.jpg".
 * Browsers show it under any extension when it is served as image/svg+xml.
 */
export function drawPictureForPath(path: string): string {
  // A path without a folder below images, such as "full-body.jpg", counts as a workout.
  const [, kind = 'workouts'] = path.match(/images\/([^/]+)\//) ?? [];
  // Drops everything up to the last slash and then one extension: "images/workouts/full-body.jpg"
  // gives "full-body".
  const slug = path.replace(/^.*\//, '').replace(/\.\w+$/, '');
  return drawPicture(slug, kind as PictureKind, { progress: path.includes('first-frame') ? 0 : 1 });
}

function svg(content: string, width = WIDTH): string {
  // The size is twice the view box, so drawings keep their own units. In a frame of other
  // proportions, slice fills it and cuts the overflow equally on both sides.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width * 2}" height="${HEIGHT * 2}" viewBox="0 0 ${width} ${HEIGHT}" preserveAspectRatio="xMidYMid slice">${content}</svg>`;
}

const SKINS = ['#f0c3a0', '#d9a07a', '#b5764f', '#8a5636', '#e8b088'];
const HAIRS = ['#2b2430', '#4a3128', '#1b1a22', '#7a4a2c'];
const SHIRTS = [COLOURS.orange, COLOURS.snow, '#35b8a4'];

function person(chance: Chance, dark = false): Pick<PersonOptions, 'colours' | 'hair'> {
  // The list has four shirts whether dark or not, so the same lot is used up either way.
  const shirt = chance.one([...SHIRTS, dark ? '#8fd0f5' : '#235a86']);
  const colours: PersonColours = {
    skin: chance.one(SKINS),
    hair: chance.one(HAIRS),
    shirt,
    trousers: chance.one(dark ? ['#9cc4de', '#b9d3e4', '#7fb2d4'] : ['#22364a', '#1b2a3c', '#2d3e4d']),
    shoes: shirt === COLOURS.orange ? COLOURS.snow : COLOURS.orange,
    prop: shirt === COLOURS.orange ? COLOURS.snow : COLOURS.orange,
  };
  return { colours, hair: chance.one(['short', 'bun', 'tail'] as const) };
}

function drawWorkout(slug: string, kind: PictureKind, chance: Chance): string {
  if (/eating|kitchen|nutrition|food/.test(slug)) return drawFood(slug, chance);
  const scene = drawScene(chance, kind === 'meditations' || /yoga|mind|tai-chi|sleep|breath/.test(slug));
  // pick can be passed on its own because it is a closure and does not use this.
  const movement = kind === 'meditations' ? MOVEMENTS.sit : movementFor(slug, chance.pick);
  const child = /kids|youth/.test(slug);
  const people = child || /challenge|dance|party|trending|studio/.test(slug) ? 3 : 1;
  // Compares references, which works because movementFor returns the object in MOVEMENTS itself.
  // Seated figures get shoes in the colour of their skin.
  const barefoot = movement === MOVEMENTS.sit;
  const mirrored = chance.pick(2) === 1;
  const figures = Array.from({ length: people }, (_, index) => {
    // Three people stand at -126, 0 and 126 from the middle, each in a room 124 wide; a single one
    // stands at 0.
    const x = WIDTH / 2 + (index - (people - 1) / 2) * 126;
    const { colours, hair } = person(chance, scene.dark);
    // Each of the three has come a different way through the movement, so they do not look copied.
    // More people would need more entries here.
    return drawPerson(poseAt(movement, people > 1 ? [0.75, 1, 0.85][index] : 1), {
      colours: barefoot ? { ...colours, shoes: colours.skin } : colours,
      hair,
      floor: [x, scene.floor],
      room: people > 1 ? { width: 124, height: child ? 150 : 176 } : { width: 330, height: 206 },
      prop: movement.prop,
      child,
    });
  });
  // Only the figures are mirrored, not the scene.
  return scene.svg + flip(figures.join(''), mirrored);
}

/** An exercise looks the same as its neighbours, so that only the movement differs. */
export function drawExercise(slug: string, progress: number): string {
  // Without its side, "side-plank-left" finds the same movement as "side-plank-right", and flip
  // below turns the left one round. The pick that returns 0 takes the first movement listed for a
  // word, so no chance is involved.
  const movement = movementFor(slug.replace(/-(left|right)\b/, ''), () => 0);
  const child = slug.includes('-kids');
  const colours: PersonColours = {
    skin: SKINS[1],
    hair: HAIRS[0],
    shirt: child ? COLOURS.orange : COLOURS.sky,
    trousers: COLOURS.slate,
    shoes: child ? COLOURS.sky : COLOURS.orange,
    prop: COLOURS.orange,
  };
  // The movement goes along with the pose so that both frames share one size and footing.
  const figure = drawPerson(poseAt(movement, progress), {
    colours,
    floor: [WIDTH / 2, 262],
    room: { width: 340, height: child ? 180 : 216 },
    prop: movement.prop,
    movement,
    hair: child ? 'short' : 'tail',
    child,
  });
  return (
    `<rect width="${WIDTH}" height="${HEIGHT}" fill="#eef4f9"/><path d="M0 236H${WIDTH}V${HEIGHT}H0z" fill="#dde8f1"/>` +
    `<path d="M84 263H396" stroke="${COLOURS.sky}" stroke-width="11" stroke-linecap="round" opacity=".55"/>` +
    flip(figure, slug.includes('left'))
  );
}

function drawMeasuredPerson(slug: string, chance: Chance): string {
  // Position of each corner, then the directions of its two strokes: 1, 1 at the top left runs
  // right and down.
  const corners = [
    [130, 28, 1, 1],
    [350, 28, -1, 1],
    [130, 280, 1, -1],
    [350, 280, -1, -1],
  ];
  return (
    `<rect width="${WIDTH}" height="${HEIGHT}" fill="${COLOURS.deep}"/>${swell(chance, 210, 30, COLOURS.sea, 0.5)}` +
    drawPerson(poseAt(movementFor(slug, chance.pick), 1), {
      ...person(chance, true),
      floor: [240, 266],
      room: { width: 260, height: 206 },
    }) +
    corners
      .map(
        ([x, y, h, v]) =>
          `<path d="M${x} ${y + 30 * v}V${y}h${30 * h}" fill="none" stroke="${COLOURS.sky}" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>`,
      )
      .join('')
  );
}

/** Calm water; the deep one carries white text. */
function drawWaves(chance: Chance, deep: boolean): string {
  // The first colour fills the background and the other five become bands, each painted over the
  // one before.
  const [air, ...bands] = deep
    ? ['#3a7fb0', COLOURS.sea, '#285f89', '#224f73', COLOURS.deep, '#172c41']
    : ['#dff0fb', COLOURS.mist, '#9fd3f4', COLOURS.sky, '#4c9fd2', COLOURS.sea];
  return (
    `<rect width="${WIDTH}" height="${HEIGHT}" fill="${air}"/><circle cx="${chance.between(90, 390)}" cy="78" r="34" fill="${COLOURS.peach}"/>` +
    bands.map((colour, index) => swell(chance, 104 + index * 40, 22, colour)).join('')
  );
}

function drawPortrait(chance: Chance): string {
  const { colours, hair } = person(chance);
  const hairLine = `<path d="M102 118C96 58 204 58 198 118 186 88 160 84 140 92 122 92 108 100 102 118z" fill="${colours.hair}"/>`;
  const longHair = `<path d="M98 116C88 44 212 44 202 116L208 196H92z" fill="${colours.hair}"/>`;
  const bun = `<circle cx="150" cy="58" r="20" fill="${colours.hair}"/>`;
  // Long hair or a bun is painted first and lies behind shoulders and face, while the hairline
  // goes over the face.
  return (
    `<rect width="300" height="300" fill="${COLOURS.sea}"/><circle cx="150" cy="150" r="126" fill="${COLOURS.sky}"/>` +
    { short: '', bun, tail: longHair }[hair ?? 'short'] +
    `<path d="M48 300C50 226 96 208 150 208S250 226 252 300z" fill="${colours.shirt}"/>` +
    `<path d="M132 160h36v46q-18 22-36 0z" fill="${colours.skin}"/><ellipse cx="150" cy="126" rx="46" ry="54" fill="${colours.skin}"/>` +
    `${hairLine}<circle cx="133" cy="126" r="4.5" fill="${COLOURS.night}"/><circle cx="167" cy="126" r="4.5" fill="${COLOURS.night}"/>` +
    `<path d="M133 149q17 16 34 0" fill="none" stroke="${COLOURS.night}" stroke-width="4" stroke-linecap="round"/>`
  );
}

function drawRecord(chance: Chance): string {
  const [back, label] = chance.one([
    [COLOURS.sea, COLOURS.orange],
    [COLOURS.sky, COLOURS.night],
    [COLOURS.orange, COLOURS.sky],
    [COLOURS.deep, COLOURS.peach],
  ]);
  // Nine bars, 25 apart, start at x 42 and end at 255. They all stand on y 252, so the tallest
  // reaches up to about 132.
  const bars = Array.from({ length: 9 }, (_, index) => {
    const height = chance.between(24, 120);
    return `<rect x="${42 + index * 25}" y="${Math.round(252 - height)}" width="13" height="${Math.round(height)}" rx="6" fill="${COLOURS.snow}" opacity=".9"/>`;
  });
  return (
    `<rect width="300" height="300" fill="${back}"/><circle cx="150" cy="118" r="84" fill="${COLOURS.night}"/>` +
    `<circle cx="150" cy="118" r="60" fill="none" stroke="${COLOURS.slate}" stroke-width="5"/><circle cx="150" cy="118" r="30" fill="${label}"/>` +
    `<circle cx="150" cy="118" r="6" fill="${COLOURS.snow}"/>${bars.join('')}`
  );
}

function flip(content: string, mirrored: boolean): string {
  // Maps x to WIDTH - x, a mirror image around the middle of the picture.
  return mirrored ? `<g transform="matrix(-1 0 0 1 ${WIDTH} 0)">${content}</g>` : content;
}
