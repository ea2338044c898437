/*
 * Renders an article whose HTML carries script and checks that the text survives while the script
 * doesn't.
 */
import { expect, h, it, render } from '@stencil/vitest';
import './kv-learning-library-article-page';

it('shows the text of an article and runs nothing of it', async () => {
  // Three ways to run code: an event attribute, a link with a script address and a script element.
  const content =
    '<h2>Water</h2><img src="/none.jpg" onerror="alert(1)"><a href="javascript:alert(1)">more</a><script>alert(1)</script>';
  const { root } = await render(
    <kv-learning-library-article-page
      learningLibrary={{ slug: 'water', name: 'Water', mediaType: 'article', content }}
    />,
  );
  expect(root.querySelector('h2')).toHaveTextContent('Water');
  // Searching the markup as a string covers attributes as well as elements.
  expect(root.innerHTML).not.toContain('alert');
});
