import { transform } from 'esbuild';
import { expect, it, vi } from 'vitest';
import { classicStart, compileAtOnce, MODULE_KEEPER } from './classic-start';

it('runs the first files as scripts, whose later changes reach the modules that import them', async () => {
  const table = JSON.stringify([['p-kv-app', [[0, 'kv-app', {}]]]]);
  // `p-core.js` brings the two hard cases: an exported variable that changes later, and a
  // destructuring with a rest, for which the compiled code calls `__rest`.
  const chunks = new Map([
    ['app.esm.js', `JSON.parse('${table}')`],
    [
      'p-core.js',
      'let member="nobody";const{a,...rest}={a:1,b:2};function enter(name){member=name}export{member as m,enter,rest}',
    ],
    ['p-kv-app.entry.js', 'import{enter as e}from"./p-core.js";const greet=()=>e("ada");export{greet}'],
    ['p-loader.js', 'import"./p-core.js";export{enter as open}from"./p-core.js"'],
  ]);
  const { files, scripts } = classicStart(chunks, 'p-loader.js');
  expect(scripts).toEqual(['p-core.start.js', 'p-kv-app.entry.start.js', 'p-loader.start.js']);

  vi.stubGlobal('window', globalThis);
  // `System.register` reads the address of the running script from here.
  vi.stubGlobal('document', { currentScript: { src: 'http://localhost/build/p-core.start.js' } });
  // Must run before the scripts, which register themselves with the `System` that it creates.
  new Function(MODULE_KEEPER.replace(/<\/?script>/g, ''))();
  for (const name of scripts) {
    // Minified first, as in the build: `compileAtOnce` throws where its pattern for minified code
    // doesn't fit.
    const { code } = await transform(files.get(name)!, { minify: true, target: 'es2022' });
    new Function(compileAtOnce(code))();
  }
  const importModule = (name: string) =>
    import(/* @vite-ignore */ `data:text/javascript,${encodeURIComponent(files.get(name)!)}`);
  const core = await importModule('p-core.js');
  const { greet } = await importModule('p-kv-app.entry.js');
  expect([core.m, core.rest]).toEqual(['nobody', { b: 2 }]);
  greet();
  expect(core.m).toBe('ada');
  vi.unstubAllGlobals();
});
