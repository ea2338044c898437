/** The colours of the UI kit's theme, for telling things apart. */
export const THEME_COLOR_NAMES = [
  'primary',
  'secondary',
  'tertiary',
  'success',
  'warning',
  'danger',
  'light',
  'medium',
  'dark',
] as const;
