import { describe, expect, h, it, render } from '@stencil/vitest';
import './quill-viewer';
import { find } from '../testing/parts';

describe('quill-viewer', () => {
  it('shows the text, else what stands in for it, and no markup that could act', async () => {
    const { root, setProps } = await render(<quill-viewer />);
    const shown = () => find(root, '.ql-editor').innerHTML;
    expect(shown()).toBe('');
    await setProps({ quillNullHtml: '<p class="ql-placeholder">Describe it</p>' });
    expect(shown()).toBe('<p class="ql-placeholder">Describe it</p>');
    // The data-list attribute has to survive, as Quill's style sheet tells bullets from numbers by
    // it.
    await setProps({
      quillHtml: '<ol><li data-list="bullet" onclick="alert(1)">Walk</li></ol><iframe src="/"></iframe>',
    });
    expect(shown()).toBe('<ol><li data-list="bullet">Walk</li></ol>');
  });
});
