import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { entriesByTag, importsOf, LOADER, matches, tagsIn } from './chunks';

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

/**
 * The scripts of a production build, given by name with their code, that nothing but those tags leads to: by an import,
 * or by naming a component, as only the editors name the one for rich text.
 */
export function deskChunks(chunks: Map<string, string>, tags: Set<string>): string[] {
  const entryOf = entriesByTag(chunks);
  const entriesOf = (someTags: string[]) => someTags.flatMap((tag) => entryOf.get(tag) ?? []);
  const memberTags = (candidates: string[]) => candidates.filter((tag) => !tags.has(tag));

  const reachedFrom = (roots: string[]) => {
    const reached = new Set(roots);
    for (const name of reached) {
      const code = chunks.get(name) ?? '';
      // The loader names every component, and the route table those of the desk.
      const named = name === LOADER ? [] : entriesOf(memberTags(tagsIn(code)));
      for (const next of [...importsOf(code), ...named]) reached.add(next);
    }
    return reached;
  };
  const neededAtDesk = reachedFrom(entriesOf([...tags]));
  // A tag that no script names, such as one put together from parts, counts as the members'.
  const otherEntries = [...entryOf.values()].filter((name) => !neededAtDesk.has(name));
  const neededByMembers = reachedFrom([LOADER, ...entriesOf(['kv-app']), ...otherEntries]);
  return [...neededAtDesk].filter((name) => !neededByMembers.has(name));
}
