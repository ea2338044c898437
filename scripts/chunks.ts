/** How the scripts of a production build refer to each other. They are given by name, with their code. */
export type Chunks = Map<string, string>;

export const LOADER = 'app.esm.js';

/** The loader lists each entry with its components: ["p-78f1ca6f",[[512,"kv-logo",…],…]]. */
export function entriesByTag(chunks: Chunks): Map<string, string> {
  const [table] = matches(chunks.get(LOADER) ?? '', /JSON\.parse\('(\[\["p-.+\]\])'\)/g);
  if (!table) throw new Error('The loader holds no table of components.');
  const entries: [string, [number, string][]][] = JSON.parse(table);
  return new Map(entries.flatMap(([id, components]) => components.map(([, tag]) => [tag, `${id}.entry.js`] as const)));
}

/** The scripts without which this one can't run. */
export const staticImportsOf = (code: string): string[] => matches(code, /(?:\bfrom|\bimport)"\.\/([\w.-]+\.js)"/g);

const matches = (text: string, pattern: RegExp): string[] => [...text.matchAll(pattern)].map(([, found]) => found);
