import ts from 'typescript';
import { type Chunks, entriesByTag, staticImportsOf } from './chunks';

/**
 * Browsers keep the compiled code of a classic script, but compile a module anew at every start: with the third of a
 * second of our first files, most of what a member waits for. So these files run as classic scripts, and modules that
 * import them later get what those have made.
 */
interface ClassicStart {
  /** The new scripts in the order in which they run, and what stands in for their modules. */
  files: Map<string, string>;
  scripts: string[];
}

/** `loader` is the one that the page names. */
export function classicStart(chunks: Chunks, loader: string): ClassicStart {
  const modules = inOrder(chunks, [entriesByTag(chunks).get('kv-app')!, loader]);
  const files = new Map<string, string>();
  const scripts = modules.map((name) => {
    const script = name.replace(/\.js$/, '.start.js');
    files.set(script, asScript(name, chunks.get(name)!) + (name === loader ? `System.run(${nameIn(name)});` : ''));
    files.set(name, standIn(name, chunks.get(name)!));
    return script;
  });
  return { files, scripts };
}

/** As the modules call each other. */
const nameIn = (name: string) => JSON.stringify(`./${name}`);

/** Each after those that it imports. */
function inOrder(chunks: Chunks, names: string[], found = new Set<string>()): string[] {
  for (const name of names) {
    if (found.has(name)) continue;
    inOrder(chunks, staticImportsOf(chunks.get(name) ?? ''), found);
    found.add(name);
  }
  return [...found];
}

/** The compiler's own format for modules without the browser's help: imports and exports stay alive in it. */
const asScript = (name: string, code: string): string =>
  ts.transpileModule(code, {
    fileName: name,
    moduleName: `./${name}`,
    compilerOptions: { module: ts.ModuleKind.System, target: ts.ScriptTarget.ES2022, allowJs: true },
  }).outputText;

/**
 * For a minified script. Browsers compile a function in brackets together with its file, while that arrives. Others they
 * only look through then, and compile them when they are called: here, all of the start's code with the page waiting.
 */
export function compileAtOnce(script: string): string {
  const compiled = script.replace(
    /^(System\.register\([^[]+\[[^\]]*\],)(function.*?\],execute:)(function.*\})\}\}\)/s,
    '$1($2($3)}}))',
  );
  if (compiled === script) throw new Error('The script is no module of the start.');
  return compiled;
}

function standIn(name: string, code: string): string {
  const exported = exportedNames(code);
  const [variables, setters, exports] = [
    exported.map((_, at) => `e${at}`),
    exported.map((key, at) => `${JSON.stringify(key)}:v=>e${at}=v`),
    exported.map((key, at) => `e${at} as ${key}`),
  ].map((parts) => parts.join(','));
  return `let ${variables || '_'};System.follow(${nameIn(name)},{${setters}});export{${exports}};`;
}

/** Bundled code names them all in lists. */
const exportedNames = (code: string): string[] =>
  [...code.matchAll(/\bexport\{([^}]*)\}/g)].flatMap(([, list]) =>
    list
      .split(',')
      .filter(Boolean)
      .map((part) => part.split(' as ').at(-1)!.trim()),
  );

/** For the page's head: keeps the modules of those scripts, and lets other modules follow what they export. */
export const MODULE_KEEPER = `<script>
  (() => {
    // The compiler counts on this one for what a destructuring leaves over.
    window.__rest = ({ ...rest }, taken) => {
      for (const key of taken) delete rest[key];
      return rest;
    };
    const modules = {};
    const run = (name) => {
      const module = modules[name];
      if (module.exports) return module;
      module.exports = {};
      const set = (key, value) => {
        module.exports[key] = value;
        for (const follow of module.followers) follow[key]?.(value);
      };
      const publish = (key, value) => {
        if (typeof key === 'string') set(key, value);
        else for (const each of Object.keys(key)) set(each, key[each]);
        return value;
      };
      const load = async (other) => (modules[other] ? run(other).exports : import('/build/' + other));
      const { setters, execute } = module.declare(publish, { import: load, meta: { url: module.url } });
      module.imports.forEach((imported, at) => setters[at](run(imported).exports));
      execute();
      return module;
    };
    window.System = {
      // As with modules, nothing runs before it is asked for.
      register(name, imports, declare) {
        modules[name] = { imports, declare, url: document.currentScript.src, followers: [] };
      },
      run,
      follow(name, setters) {
        const { exports, followers } = run(name);
        for (const key of Object.keys(exports)) setters[key]?.(exports[key]);
        followers.push(setters);
      },
    };
  })();
</script>`;
