/*
 * Draws one item of food or drink as an SVG fragment: a plain ground, a large circle and the item
 * on top. Words in the slug choose the item, and the chance chooses it only when none of them
 * fits; ground colours and sideways position are left to the chance in either case. The fragment
 * has no svg element of its own, so the caller wraps it in one whose view box is WIDTH by HEIGHT.
 */
import type { Chance } from './chance';
import { COLOURS, HEIGHT, WIDTH } from './scenery';

const { night, slate, deep, sea, sky, mist, snow, orange, peach } = COLOURS;
const green = '#5fa88a';

/**
 * Each item is drawn around the origin, because drawFood moves it into place with a translate.
 * Shapes are painted in the order written, so later ones cover earlier ones.
 */
const FOODS = {
  plate:
    `<circle r="82" fill="${snow}"/><circle r="64" fill="${mist}"/><path d="M0 0V-56A56 56 0 0 1 0 56z" fill="${green}"/>` +
    `<path d="M0 0V56A56 56 0 0 1 -56 0z" fill="${peach}"/><path d="M0 0H-56A56 56 0 0 1 0-56z" fill="${orange}"/>` +
    `<path d="M118-70V72M106-70v34q12 16 24 0v-34M-116 72V-10q-22-26 0-62z" fill="none" stroke="${snow}" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>`,
  glass:
    `<path d="M-44-86H44L32 84H-32z" fill="${snow}" opacity=".55"/><path d="M-40-34Q-18-48 0-34T39-34L31 78H-31z" fill="${sky}"/>` +
    `<circle cx="46" cy="-84" r="27" fill="${peach}"/><circle cx="46" cy="-84" r="20" fill="${orange}"/><path d="M-8-118L12 60" stroke="${snow}" stroke-width="7" stroke-linecap="round"/>`,
  apple:
    `<path d="M0-42C34-72 92-50 84 14 78 66 36 92 0 76-36 92-78 66-84 14-92-50-34-72 0-42z" fill="${orange}"/>` +
    `<path d="M0-42Q-4-78 14-94" stroke="${deep}" stroke-width="8" fill="none" stroke-linecap="round"/><path d="M12-72Q36-108 72-88 52-58 12-72z" fill="${green}"/><path d="M-60 0Q-58-28-36-34" stroke="${peach}" stroke-width="9" fill="none" stroke-linecap="round"/>`,
  pot:
    `<path d="M-92-18H92V30Q92 78 44 78H-44Q-92 78-92 30z" fill="${orange}"/><path d="M-104-18H104" stroke="${snow}" stroke-width="13" stroke-linecap="round"/>` +
    `<path d="M-84-32Q0-92 84-32z" fill="${peach}"/><circle cy="-70" r="11" fill="${snow}"/><path d="M-46-96q-12-14 0-26t0-26M46-96q-12-14 0-26t0-26" stroke="${mist}" stroke-width="6" fill="none" stroke-linecap="round" opacity=".8"/>`,
  carrot:
    `<g transform="rotate(38)"><path d="M-28-56Q0-78 28-56L6 92Q0 104-6 92z" fill="${orange}"/><path d="M-20-18H4M20 8H-2M-12 40H4" stroke="${peach}" stroke-width="6" stroke-linecap="round"/>` +
    `<path d="M0-62Q-34-78-30-118-4-108 0-62ZM0-62Q34-78 30-118 4-108 0-62ZM0-62Q-12-100 0-132 12-100 0-62Z" fill="${green}"/></g>`,
  bowl:
    `<circle cx="-42" cy="-26" r="30" fill="${orange}"/><circle cx="8" cy="-40" r="34" fill="${green}"/><circle cx="54" cy="-22" r="26" fill="${peach}"/>` +
    `<path d="M-96-18H96Q92 72 0 76-92 72-96-18z" fill="${snow}"/><path d="M-96-18H96Q95 4 88 20H-88Q-95 4-96-18z" fill="${mist}"/><path d="M-40 86H40" stroke="${snow}" stroke-width="12" stroke-linecap="round"/>`,
};

/**
 * The first match wins: "protein-snack" gets the apple, since that row stands above the bowl. The
 * carrot has no word and comes up only by chance.
 */
const FOODS_BY_WORD: [word: RegExp, food: keyof typeof FOODS][] = [
  [/plate|balanced/, 'plate'],
  [/water|drink/, 'glass'],
  [/snack|fruit/, 'apple'],
  [/cook|kitchen|prep/, 'pot'],
  [/workout|sport|protein/, 'bowl'],
];

const GROUNDS = [
  [slate, deep],
  [sea, '#3d84b5'],
  [night, slate],
  ['#4c9fd2', sky],
];

/** Something to eat or drink on a table, for lessons and articles. */
export function drawFood(slug: string, chance: Chance): string {
  const names = Object.keys(FOODS) as (keyof typeof FOODS)[];
  // A lot is drawn here only if no word matches. The ground and x below use the lots that follow,
  // so moving these lines changes the pictures.
  const food = FOODS_BY_WORD.find(([word]) => word.test(slug))?.[1] ?? chance.one(names);
  const [ground, shape] = chance.one(GROUNDS);
  const x = chance.between(170, 310);
  return (
    `<rect width="${WIDTH}" height="${HEIGHT}" fill="${ground}"/><circle cx="${x}" cy="150" r="190" fill="${shape}"/>` +
    `<g transform="translate(${x} 160)">${FOODS[food]}</g>`
  );
}
