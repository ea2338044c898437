import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Where the screens of administrators and staff stand. They work at a desk, with a network. */
const DESK_AREA = /^kv-app\/(kv-portal|content-admin|staff-tools)\//;

/** The tags of the components in those areas. */
export function deskTags(componentsFolder: string): Set<string> {
  const files = readdirSync(componentsFolder, { recursive: true, encoding: 'utf8' });
  const sources = files.filter((file) => DESK_AREA.test(file) && file.endsWith('.tsx'));
  return new Set(
    sources.flatMap((file) => matches(readFileSync(join(componentsFolder, file), 'utf8'), /\btag: '(.+?)'/g)),
  );
}

const LOADER = 'app.esm.js';

/**
 * The scripts of a production build, given by name with their code, that nothing but those tags leads to: by an import,
 * or by naming a component, as only the editors name the one for rich text.
 */
export function deskChunks(chunks: Map<string, string>, tags: Set<string>): string[] {
  const entryOf = entriesByTag(chunks.get(LOADER) ?? '');
  const entriesOf = (someTags: string[]) => someTags.flatMap((tag) => entryOf.get(tag) ?? []);
  const memberTags = (candidates: string[]) => candidates.filter((tag) => !tags.has(tag));

  const reachedFrom = (roots: string[]) => {
    const reached = new Set(roots);
    for (const name of reached) {
      const code = chunks.get(name) ?? '';
      // The loader names every component, and the route table those of the desk.
      const named = name === LOADER ? [] : entriesOf(memberTags(matches(code, /"([a-z]+-[a-z0-9-]+)"/g)));
      for (const next of [...matches(code, /"\.\/([\w.-]+\.js)"/g), ...named]) reached.add(next);
    }
    return reached;
  };
  const neededAtDesk = reachedFrom(entriesOf([...tags]));
  // A tag that no script names, such as one put together from parts, counts as the members'.
  const otherEntries = [...entryOf.values()].filter((name) => !neededAtDesk.has(name));
  const neededByMembers = reachedFrom([LOADER, ...entriesOf(['kv-app']), ...otherEntries]);
  return [...neededAtDesk].filter((name) => !neededByMembers.has(name));
}

/** The loader lists each entry with its components: ["p-78f1ca6f",[[512,"kv-logo",…],…]]. */
function entriesByTag(loader: string): Map<string, string> {
  const [table] = matches(loader, /JSON\.parse\('(\[\["p-.+\]\])'\)/g);
  if (!table) throw new Error('The loader holds no table of components.');
  const entries: [string, [number, string][]][] = JSON.parse(table);
  return new Map(entries.flatMap(([id, components]) => components.map(([, tag]) => [tag, `${id}.entry.js`] as const)));
}

const matches = (text: string, pattern: RegExp): string[] => [...text.matchAll(pattern)].map(([, found]) => found);
