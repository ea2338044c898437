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
    ['leaves nothing of nothing', undefined, ''],
  ])('%s', (_rule, markup, safe) => {
    expect(sanitizeHtml(markup)).toBe(safe);
  });
});
