/*
 * Reads the colour tokens out of the style sheets and checks, for the light and the dark scheme,
 * that text and its background differ enough to be read. Each colour becomes a relative luminance,
 * and two of these give the contrast ratio.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';

const read = (file: string) => readFileSync(new URL(file, import.meta.url), 'utf8');

/** The tokens of one scheme; the dark one lies over the light one. */
function tokensOf(scheme: 'light' | 'dark') {
  const tokens: Record<string, string> = {};
  for (const file of ['tokens.css', 'ui-kit-colors.css']) {
    const [light, dark] = read(file).split('@media (prefers-color-scheme: dark)');
    // The order matters: dark values overwrite light ones of the same name, and tokens without a
    // dark value keep the light one.
    for (const css of scheme === 'dark' ? [light, dark] : [light]) {
      for (const [, name, value] of css.matchAll(/(--[\w-]+):\s*([^;]+);/g)) tokens[name] = value;
    }
  }
  return tokens;
}

function luminance(hex: string) {
  // Doubles the digits of a short colour, so "#fa0" becomes "#ffaa00" and the slices at 1, 3 and 5
  // fit both forms.
  const digits = hex.length === 4 ? hex.replace(/[\da-f]/gi, '$&$&') : hex;
  const [red, green, blue] = [1, 3, 5].map((start) => {
    const channel = Number.parseInt(digits.slice(start, start + 2), 16) / 255;
    return channel <= 0.03928 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(a: string, b: string) {
  // Sorted so that the order of the arguments doesn't matter. Black and white give 1.05 / 0.05 =
  // 21.
  const [lighter, darker] = [luminance(a), luminance(b)].sort((x, y) => y - x);
  return (lighter + 0.05) / (darker + 0.05);
}

const words = ['--kv-text', '--kv-text-quiet', '--kv-text-blue', '--kv-text-orange', '--color-kv-error'];
const grounds = ['--kv-surface', '--color-kv-grey-1', '--ion-background-color'];
const kitColors = ['primary', 'secondary', 'tertiary', 'success', 'warning', 'danger', 'light', 'medium', 'dark'];

describe.each(['light', 'dark'] as const)('the %s scheme', (scheme) => {
  const tokens = tokensOf(scheme);
  const pairs = [
    ...words.flatMap((word) => grounds.map((ground) => [word, ground])),
    ...kitColors.map((color) => [`--ion-color-${color}-contrast`, `--ion-color-${color}`]),
  ];

  it.each(pairs)('%s can be read on %s', (word, ground) => {
    // 4.5 is the WCAG AA minimum for text of normal size. A value that isn't a hex colour, such as
    // a var(), ends in NaN and fails here.
    expect(contrast(tokens[word], tokens[ground])).toBeGreaterThanOrEqual(4.5);
  });
});
