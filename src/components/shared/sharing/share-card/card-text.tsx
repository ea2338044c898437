import { type FunctionalComponent, h } from '@stencil/core';

/** Of the font size, on the generous side. */
const LETTER_WIDTH = 0.58;

/** Those of Chinese, Japanese and Korean are as wide as they are high. */
const SQUARE_LETTERS = /[\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}]/gu;

const widthOf = (text: string): number => {
  const squares = text.match(SQUARE_LETTERS)?.length ?? 0;
  return squares + LETTER_WIDTH * (text.length - squares);
};

/** A drawing's text doesn't wrap, so a long one shrinks to stay within its room. */
export const fittingSize = (text: string, size: number, room: number): number =>
  Math.min(size, Math.floor(room / widthOf(text)));

/** The text itself where it fits, else the two halves around the space nearest to its middle. */
export function linesOf(text: string, size: number, room: number): string[] {
  if (fittingSize(text, size, room) === size) return [text];
  const fromMiddle = (place: number) => Math.abs(place - text.length / 2);
  const [space] = [...text.matchAll(/ /g)].map(({ index }) => index).sort((a, b) => fromMiddle(a) - fromMiddle(b));
  return space ? [text.slice(0, space), text.slice(space + 1)] : [text];
}

interface CardTextProps {
  text?: string | number;
  x: number;
  /** Of the line's middle. */
  y: number;
  size: number;
  weight?: number;
  anchor?: 'start' | 'middle' | 'end';
  /** How wide it may get. */
  room?: number;
  spacing?: number;
}

/** One white line of a card. */
export const CardText: FunctionalComponent<CardTextProps> = ({ text = '', x, y, size, room = 1000, ...look }) => (
  <text
    x={x}
    y={y}
    fill="var(--color-kv-white)"
    font-size={fittingSize(`${text}`, size, room)}
    font-weight={look.weight ?? 500}
    text-anchor={look.anchor ?? 'middle'}
    letter-spacing={look.spacing}
    dominant-baseline="middle"
  >
    {text}
  </text>
);
