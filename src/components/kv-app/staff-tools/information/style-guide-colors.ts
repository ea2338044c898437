/** The theme's tokens by group, without their "--color-kv-". */
export const COLOR_TOKENS = {
  'Brand Colors': ['blue-steel', 'blue-steel-2', 'blue', 'orange'],
  'Informative colors': ['premium-blue', 'feature-1', 'feature-2', 'error'],
  'UI colors': ['grey-1', 'grey-2', 'grey-3', 'grey-4', 'grey-5'],
};

/** The labels of the issue tracker, with the colours that they have there. */
export const ISSUE_LABELS: Record<string, Record<string, string>> = {
  Priority: { Low: '#009800', Medium: '#fbca04', High: '#eb6420', Critical: '#e11d21' },
  Status: {
    Abandoned: '#000000',
    Accepted: '#009800',
    Available: '#bfe5bf',
    Blocked: '#e11d21',
    Completed: '#006b75',
    'In Progress': '#cccccc',
    'On Hold': '#e11d21',
    Pending: '#fef2c0',
    'Review Needed': '#fbca04',
    'Revision Needed': '#e11d21',
  },
  Type: {
    Bug: '#e11d21',
    Maintenance: '#fbca04',
    Enhancement: '#84b6eb',
    'New Feature': '#fffd1a',
    Question: '#cc317c',
  },
  Platform: { 'Apple TV': '#2be22b', iOS: '#002ca8', Android: '#c9e57e', Web: '#008cff', Data: '#871aff' },
  Stack: { Server: '#f9f045', Middleware: '#5eff28', Client: '#8df48d', Native: '#1463e2' },
  Point: Object.fromEntries([1, 2, 3, 5, 8, 13, 21].map((points) => [points, '#1463e2'])),
};

/** The luminance at which black and white words are equally easy to read. */
const EVEN_CONTRAST = 0.179;

/** Black or white, whichever reads better on "#rrggbb". */
export function readableOn(color: string): string {
  const [red, green, blue] = [1, 3, 5].map((at) => (Number.parseInt(color.slice(at, at + 2), 16) / 255) ** 2.2);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > EVEN_CONTRAST ? 'black' : 'white';
}
