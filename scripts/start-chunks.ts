import { readFileSync } from 'node:fs';

/** The start calls these, and each would be fetched at its first call. */
const CALLED_EARLY = [
  /@capacitor\/(preferences|device|network|local-notifications|app|splash-screen)\/dist\/esm\/web\.js$/,
  /\/native\/kavora-mobile-web\.ts$/,
  /\/content\/content-documents\.ts$/,
  /@ionic\/core\/.*\/swipe-back[^/]*\.js$/,
];
/** Only the charts parse dates, but the library's index leads there too. */
const DATE_PARSER = /date-fns\/parse(\.js$|\/)/;
const COMPONENT_RUNTIME = /@stencil\/core\/internal\/client\/index\.js/;
const ROOT_COMPONENT = /\/kv-app\.tsx$/;
/** These write the start's files after they were named. */
const WRITERS = ['scripts/classic-start.ts', 'scripts/build-service-worker.ts'];

interface ModuleGraph {
  getModuleIds(): Iterable<string>;
  getModuleInfo(id: string): { isEntry: boolean; importedIds: readonly string[] } | null;
}

/**
 * For the bundler of a production build. It would make a file of each module that the start shares with other pages:
 * two hundred, most of them under 1 kB.
 */
export const startInTwoFiles = {
  name: 'start-in-two-files',
  outputOptions(options: object) {
    let chunks: Map<string, string> | undefined;
    const manualChunks = (id: string, graph: ModuleGraph) => {
      chunks ??= startChunks(graph);
      return chunks.get(id);
    };
    return { ...options, manualChunks };
  },
  // Browsers keep a file by its name for a year: a start that is written otherwise needs other names.
  augmentChunkHash: () => WRITERS.map((path) => readFileSync(path, 'utf8')).join(),
};

/** The name of the file for each module that the start leads to. */
function startChunks({ getModuleIds, getModuleInfo }: ModuleGraph): Map<string, string> {
  const ids = [...getModuleIds()];
  const matching = (...patterns: RegExp[]) => ids.filter((id) => patterns.some((pattern) => pattern.test(id)));
  const importsOf = (id: string) => getModuleInfo(id)?.importedIds ?? [];

  const chunks = new Map(matching(DATE_PARSER).map((id) => [id, 'date-parser']));
  const collect = (chunk: string, modules: readonly string[]) => {
    for (const id of modules) {
      if (chunks.has(id)) continue;
      chunks.set(id, chunk);
      collect(chunk, importsOf(id));
    }
  };
  // The runtime leads to the global script, which has to run before the code of any component.
  collect('runtime', matching(COMPONENT_RUNTIME));

  const holdsRoot = (id: string) => importsOf(id).some((imported) => ROOT_COMPONENT.test(imported));
  const rootBundle = ids.filter((id) => getModuleInfo(id)?.isEntry && holdsRoot(id));
  collect('first-screen', [...rootBundle.flatMap(importsOf), ...matching(...CALLED_EARLY)]);
  return chunks;
}
