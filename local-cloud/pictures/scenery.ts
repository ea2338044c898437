import type { Chance } from './chance';
import { round } from './draw-person';

export const WIDTH = 480;
export const HEIGHT = 300;

export const COLOURS = {
  night: '#131b28',
  slate: '#2d3e4d',
  deep: '#1d3a54',
  sea: '#2f6f9f',
  sky: '#6bbcee',
  mist: '#cfe6f6',
  snow: '#f2f7fb',
  orange: '#f39a4a',
  peach: '#ffcf9c',
};

const { night, slate, deep, sea, sky, mist, snow, orange, peach } = COLOURS;

/** A place with a floor to exercise on. */
interface Scene {
  svg: string;
  floor: number;
  /** Dark clothes would vanish here. */
  dark?: boolean;
}

type DrawScene = (chance: Chance) => Scene;

const gradient = (from: string, to: string) =>
  `<linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>` +
  `<rect width="${WIDTH}" height="${HEIGHT}" fill="url(#g)"/>`;

const disc = (x: number, y: number, r: number, fill: string, opacity = 1) =>
  `<circle cx="${round(x)}" cy="${round(y)}" r="${round(r)}" fill="${fill}" opacity="${opacity}"/>`;

/** A soft line of hills or waves from edge to edge, filled down to the bottom. */
export function swell(chance: Chance, y: number, height: number, fill: string, opacity = 1): string {
  const steps = 3;
  const width = WIDTH / steps;
  const lift = () => round(chance.between(-height, height));
  let line = `M0 ${round(y + lift() / 2)}`;
  for (let i = 0; i < steps; i++) {
    line += `c${round(width * 0.35)} ${lift()} ${round(width * 0.65)} ${lift()} ${round(width)} ${round(lift() / 3)}`;
  }
  return `<path d="${line}V${HEIGHT}H0z" fill="${fill}" opacity="${opacity}"/>`;
}

const hillsAtDawn: DrawScene = (chance) => ({
  floor: 262,
  svg:
    gradient(deep, sky) +
    disc(chance.between(120, 360), 150, chance.between(62, 84), peach, 0.9) +
    swell(chance, 190, 34, sea, 0.75) +
    swell(chance, 222, 22, deep, 0.9) +
    `<path d="M0 246H480V300H0z" fill="#41647e"/>`,
});

const nightSky: DrawScene = (chance) => ({
  floor: 264,
  dark: true,
  svg:
    gradient(night, sea) +
    Array.from({ length: 16 }, () =>
      disc(chance.between(0, WIDTH), chance.between(0, 130), chance.between(0.6, 1.7), snow, 0.7),
    ).join('') +
    disc(240, 168, 118, sky, 0.28) +
    disc(240, 168, 86, sky, 0.35) +
    swell(chance, 238, 12, deep) +
    `<path d="M0 256H480V300H0z" fill="${night}" opacity=".75"/>`,
});

export const livingRoom: DrawScene = (chance) => {
  const window = chance.one([46, 300]);
  const plant = window > 200 ? 70 : 408;
  return {
    floor: 262,
    svg:
      gradient('#3d6f95', '#5b9cc6') +
      `<rect x="${window}" y="34" width="132" height="136" rx="8" fill="${mist}"/><path d="M${window + 66} 34v136M${window} 96h132" stroke="#3d6f95" stroke-width="6"/>` +
      disc(window + 98, 66, 15, peach) +
      `<path d="M0 236H480V300H0z" fill="${slate}"/><path d="M0 236H480" stroke="${deep}" stroke-width="5"/>` +
      `<g transform="translate(${plant} 236)"><path d="M0-22C-4-70-34-74-40-96-6-94 4-66 0-22ZM0-22C2-78 30-88 42-110 44-74 22-50 0-22ZM0-22C-2-64 4-92 2-122-18-96-16-56 0-22Z" fill="${deep}"/><path d="M-18-26H18L13 12H-13z" fill="${orange}"/></g>` +
      `<ellipse cx="240" cy="268" rx="150" ry="13" fill="${sea}"/>`,
  };
};

const studio: DrawScene = (chance) => {
  const tilt = chance.between(-60, 60);
  return {
    floor: 260,
    dark: true,
    svg:
      gradient(slate, deep) +
      `<path d="M${round(110 + tilt)} 0H${round(250 + tilt)}L${round(180 + tilt)} 300H${round(20 + tilt)}z" fill="${sky}" opacity=".2"/>` +
      `<path d="M${round(300 + tilt)} 0H${round(360 + tilt)}L${round(310 + tilt)} 300H${round(240 + tilt)}z" fill="${sky}" opacity=".14"/>` +
      disc(240, 156, 112, sea, 0.95) +
      `<path d="M0 240H480V300H0z" fill="${night}"/><path d="M96 262H384" stroke="${orange}" stroke-width="10" stroke-linecap="round"/>`,
  };
};

const seaside: DrawScene = (chance) => ({
  floor: 264,
  svg:
    gradient(sky, mist) +
    disc(chance.one([110, 240, 372]), 108, 40, orange, 0.92) +
    swell(chance, 168, 8, sky) +
    swell(chance, 190, 8, '#4c9fd2') +
    swell(chance, 212, 8, sea) +
    swell(chance, 244, 6, peach),
});

const bigShapes: DrawScene = (chance) => {
  const x = chance.between(150, 330);
  return {
    floor: 266,
    svg:
      gradient(sea, '#4c9fd2') +
      disc(x, 190, 150, sky, 0.55) +
      disc(x, 190, 104, mist, 0.75) +
      disc(x > 240 ? 64 : 416, 66, 34, orange) +
      `<path d="M0 250H480V300H0z" fill="#8cc6ea"/>`,
  };
};

const SCENES = [hillsAtDawn, nightSky, livingRoom, studio, seaside, bigShapes];
const QUIET_SCENES = [hillsAtDawn, nightSky, seaside];

export function drawScene(chance: Chance, quiet: boolean): Scene {
  return chance.one(quiet ? QUIET_SCENES : SCENES)(chance);
}
