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

/** The scripts of a production build, given by name with their code, that nothing but those tags leads to. */
export function deskChunks(chunks: Map<string, string>, tags: Set<string>): string[] {
  // The loader lists each entry with its components: ["p-78f1ca6f",[[512,"kv-logo",…],…]].
  const listed = (chunks.get('app.esm.js') ?? '').split(/\["(?=p-\w+",\[\[)/).slice(1);
  const deskEntries = listed
    .filter((entry) => matches(entry, /\[\d+,"([a-z]+-[a-z0-9-]+)"[,\]]/g).every((tag) => tags.has(tag)))
    .map((entry) => `${entry.slice(0, entry.indexOf('"'))}.entry.js`);
  const otherEntries = [...chunks.keys()].filter((name) => name.endsWith('.entry.js') && !deskEntries.includes(name));

  const reachedFrom = (roots: string[]) => {
    const reached = new Set(roots);
    for (const name of reached) {
      for (const imported of matches(chunks.get(name) ?? '', /"\.\/([\w.-]+\.js)"/g)) reached.add(imported);
    }
    return reached;
  };
  const neededByMembers = reachedFrom(['app.esm.js', ...otherEntries]);
  return [...reachedFrom(deskEntries)].filter((name) => !neededByMembers.has(name));
}

const matches = (text: string, pattern: RegExp): string[] => [...text.matchAll(pattern)].map(([, found]) => found);
