/** Of so many rings in a box of 100 by 100: how wide each is, and their radii from the outside. */
export function ringGeometry(count: number): { width: number; radii: number[] } {
  const width = Math.min(30 / count, 10);
  const gap = width / 3;
  return { width, radii: Array.from({ length: count }, (_, index) => 50 - width / 2 - index * (width + gap)) };
}
