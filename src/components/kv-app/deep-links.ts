import { isProductHost } from '../../global/deployment/product-pages';

const APP_SCHEME = 'kavora://';

/** The page that a link from outside leads to, or undefined when it isn't ours. */
export function deepLinkPath(link: string): string | undefined {
  // Links to shared workouts carry nothing but the id, up to whatever else somebody appended.
  const sharedWorkoutId = link.split('=')[1];
  if (link.includes(`${APP_SCHEME}?workout`) && sharedWorkoutId) return `/share/${sharedWorkoutId}`;

  const [, appPath] = link.split(APP_SCHEME);
  if (appPath !== undefined) return `/${appPath.replace(/^\/+/, '')}`;

  if (link.includes('/import') && sharedWorkoutId) return `/share/${sharedWorkoutId}`;

  const url = parseUrl(link);
  return url && isProductHost(url.hostname) ? url.pathname + url.search : undefined;
}

/** The web views of older phones have no `URL.canParse`. */
function parseUrl(link: string): URL | undefined {
  try {
    return new URL(link);
  } catch {
    return undefined;
  }
}
