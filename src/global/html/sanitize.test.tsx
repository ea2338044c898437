/*
 * Holds the sanitizer to a table of markup and the exact markup that must come out. The rows cover
 * what is kept, what is dropped and what is rewritten, so a change to one of the allowlists or
 * hooks shows up as a changed string.
 */
import { describe, expect, it } from '@stencil/vitest';
import { sanitizeHtml } from './sanitize';

describe('sanitizeHtml', () => {
  it.each([
    ['keeps formatted text', '<h2>Rest</h2><p>Sleep <b>well</b>.</p>', '<h2>Rest</h2><p>Sleep <b>well</b>.</p>'],
    ['drops scripts', '<p>Hi</p><script>alert(1)</script>', '<p>Hi</p>'],
    ['drops handlers', '<img src="/a.jpg" onerror="alert(1)">', '<img src="/a.jpg">'],
    ['drops scripts in links', '<a href="javascript:alert(1)">x</a>', '<a>x</a>'],
    ['drops links that leave by two slashes', '<a href="//other.example">x</a>', '<a>x</a>'],
    ['drops links that leave by a backslash', '<a href="/\\other.example">x</a>', '<a>x</a>'],
    ['keeps the size of pictures', '<img src="/a.jpg" width="40">', '<img src="/a.jpg" width="40">'],
    ['drops forms', '<form action="/x"><input name="password"></form>', ''],
    [
      'opens web pages beside the application',
      '<a href="https://kavora.example">x</a>',
      '<a href="https://kavora.example" target="_blank" rel="noopener noreferrer">x</a>',
    ],
    [
      'completes a web address',
      '<a href="www.kavora.example">x</a>',
      '<a href="https://www.kavora.example" target="_blank" rel="noopener noreferrer">x</a>',
    ],
    [
      'keeps the editor’s colours, formats and lists',
      '<ol><li class="ql-indent-1" data-list="bullet"><span class="ql-ui"></span><b style="color: red;">x</b></li></ol>',
      '<ol><li class="ql-indent-1" data-list="bullet"><span class="ql-ui"></span><b style="color: red;">x</b></li></ol>',
    ],
    [
      'lets no style lay a link over the page',
      '<a href="/x" style="position:fixed;inset:0;opacity:0;text-align:center">x</a>',
      '<a href="/x" style="text-align: center;">x</a>',
    ],
    ['nor a class', '<a href="/x" class="ion-page ql-ui">x</a>', '<a href="/x">x</a>'],
    ['leaves nothing of nothing', undefined, ''],
  ])('%s', (_rule, markup, safe) => {
    // Spacing and attribute order count, since styles are written anew: `text-align:center` comes
    // back as `text-align: center;`. An attribute with nothing left is removed altogether.
    expect(sanitizeHtml(markup)).toBe(safe);
  });
});
