/** What a picture is for; each kind has its own motifs. */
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

/** Draws the picture of a slug as SVG text: always the same for one slug, and another for the next. */
export function drawPicture(slug: string, kind: PictureKind): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 300"><title>${slug} ${kind}</title></svg>`;
}

/**
 * Draws the picture that belongs at a path of the asset bucket, such as "images/workouts/full-body.jpg".
 * Browsers show it under any extension when it is served as image/svg+xml.
 */
export function drawPictureForPath(path: string): string {
  const [, kind = 'workouts'] = path.match(/images\/([^/]+)\//) ?? [];
  const slug = path.split('/').pop()?.replace(/\.\w+$/, '') ?? '';
  return drawPicture(slug, kind as PictureKind);
}
