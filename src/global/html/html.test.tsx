/*
 * Checks that scripts and styles load by id, and that text is read from markup without side
 * effects.
 */
import { describe, expect, it } from '@stencil/vitest';
import { htmlHasText, htmlText } from './html-text';
import { injectScript, injectStylesheet } from './inject';

describe('the page', () => {
  it('loads a script once, and again after a failure', async () => {
    // Each run adds one to a global counter; `%2B` is an escaped plus sign.
    const source = 'data:text/javascript,globalThis.loads=(globalThis.loads??0)%2B1';
    expect(await injectScript('counting', source)).toBeUndefined();
    expect(await injectScript('counting', source)).toBe('js already injected');
    expect(globalThis).toHaveProperty('loads', 1);

    await expect(injectScript('missing', 'http://127.0.0.1:1/none.js')).rejects.toThrow('Error loading script.');
    // Reuses the id of the failed script: had that element stayed, the answer would be a text
    // instead of the load event.
    await expect(injectStylesheet('missing', 'data:text/css,')).resolves.toBeInstanceOf(Event);
  });

  it('looks for text in markup without running it', () => {
    // Trimming also removes the no-break space.
    expect(htmlHasText('<p> <br>&nbsp;</p>')).toBe(false);
    expect(htmlHasText('<img src="x" onerror="globalThis.ran = true"><b>text</b>')).toBe(true);
    expect(globalThis).not.toHaveProperty('ran');
    expect(htmlText('<p>Sleep &amp; rest aren&#8217;t the same.</p>\n')).toBe('Sleep & rest aren’t the same.');
  });
});
