/**
 * Maps file extensions to content types, falling back to plain bytes for those not listed.
 */
const TYPES: Record<string, string> = {
  css: 'text/css; charset=utf-8',
  html: 'text/html; charset=utf-8',
  ico: 'image/x-icon',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  js: 'text/javascript; charset=utf-8',
  json: 'application/json; charset=utf-8',
  map: 'application/json',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  png: 'image/png',
  svg: 'image/svg+xml',
  txt: 'text/plain; charset=utf-8',
  vtt: 'text/vtt; charset=utf-8',
  wasm: 'application/wasm',
  webmanifest: 'application/manifest+json',
  woff: 'font/woff',
  woff2: 'font/woff2',
};

/**
 * Looks only behind the last dot of the last segment: '/a.b/Photo.JPG' gives 'jpg', and
 * '/a.b/readme' an empty string.
 */
export const extensionOf = (path: string): string => path.match(/\.([^./]+)$/)?.[1].toLowerCase() ?? '';

export const contentTypeOf = (path: string): string => TYPES[extensionOf(path)] ?? 'application/octet-stream';
