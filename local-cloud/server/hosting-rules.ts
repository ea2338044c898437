/** The part of firebase.json that says how the built pages are served. */
export interface HostingConfig {
  public: string;
  rewrites: { source: string; destination: string }[];
  headers: { source: string; headers: { key: string; value: string }[] }[];
}

/** The headers of every rule that fits the path; a later rule wins. */
export function hostingHeaders(config: HostingConfig, path: string): Record<string, string> {
  const fitting = config.headers.filter((rule) => matchesGlob(path, rule.source)).flatMap((rule) => rule.headers);
  return Object.fromEntries(fitting.map(({ key, value }) => [key, value]));
}

/** The page that stands in for a path without a file; nothing where only a file will do. */
export function rewrittenPath(config: HostingConfig, path: string): string | undefined {
  return config.rewrites.find((rule) => matchesGlob(path, rule.source))?.destination;
}

/** `*` stands for part of a segment, `**` for any number of them, `{a,b}` for either, and `!` in front for all others. */
function matchesGlob(path: string, glob: string): boolean {
  if (glob.startsWith('!')) return !matchesGlob(path, glob.slice(1));
  const pattern = glob
    .split(/(\*\*\/?|[*{,}])/)
    .map((part) => (part.startsWith('**') ? '.*' : (WILDCARDS[part] ?? part.replace(/[.+?^$()|[\]\\]/g, '\\$&'))))
    .join('');
  return new RegExp(`^${pattern}$`).test(path);
}

const WILDCARDS: Record<string, string> = { '*': '[^/]*', '{': '(?:', ',': '|', '}': ')' };
