/*
 * Checks the helpers that read the page's address, load scripts and stylesheets, and search markup
 * for text. The cases work on the live page: parameters are put into its address, and a loaded
 * script counts its runs on globalThis.
 */
import { afterEach, describe, expect, it } from '@stencil/vitest';
import { htmlHasText } from '../html/html-has-text';
import { getQueryParam, injectScript, injectStylesheet } from './page';

describe('the page', () => {
  const address = location.href;
  afterEach(() => history.replaceState(null, '', address));

  it.each([
    ['code', false, 'a%2Fb=='],
    ['code', true, 'a/b=='],
    ['list[0]', false, '1'],
    ['broken', true, '100%'],
    ['ode', false, ''],
  ] as const)('has the parameter %s (decoded: %s)', (name, decode, expected) => {
    // The lone percent sign can't be decoded, so that value must come back as it stands; the code
    // after the hash must not be taken for the parameter.
    history.replaceState(null, '', '?code=a%2Fb==&list[0]=1&broken=100%#code=hash');
    expect(getQueryParam(name, decode)).toBe(expected);
  });

  it('loads a script once, and again after a failure', async () => {
    const source = 'data:text/javascript,globalThis.loads=(globalThis.loads??0)%2B1';
    expect(await injectScript('counting', source)).toBeUndefined();
    expect(await injectScript('counting', source)).toBe('js already injected');
    expect(globalThis).toHaveProperty('loads', 1);

    await expect(injectScript('missing', 'http://127.0.0.1:1/none.js')).rejects.toThrow('Error loading script.');
    // The script with this id has just failed, and an Event instead of the text about an earlier
    // injection shows that the id is free again.
    await expect(injectStylesheet('missing', 'data:text/css,')).resolves.toBeInstanceOf(Event);
  });

  it('looks for text in markup without running it', () => {
    expect(htmlHasText('<p> <br>&nbsp;</p>')).toBe(false);
    expect(htmlHasText('<img src="x" onerror="globalThis.ran = true"><b>text</b>')).toBe(true);
    expect(globalThis).not.toHaveProperty('ran');
  });
});
