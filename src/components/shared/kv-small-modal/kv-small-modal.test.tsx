/*
 * Checks the order of work and closing in the small modal, and what it shows of its title and
 * message.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import './kv-small-modal';

describe('kv-small-modal', () => {
  it('runs the button’s work, then closes its own modal', async () => {
    const steps: string[] = [];
    const { root, waitForChanges } = await render(
      <ion-modal>
        <kv-small-modal message="Sure?" primaryCTAText="Yes" primaryCTAFunction={() => steps.push('work')} />
      </ion-modal>,
      { waitForReady: false },
    );
    await waitForChanges();
    // The recorder replaces the modal's own dismiss, so the list shows both that the right modal
    // is closed and that this happens after the work.
    Object.assign(root, { dismiss: () => steps.push('close') });
    root.querySelector<HTMLElement>('.buttons ion-button')?.click();
    expect(steps).toEqual(['work', 'close']);
  });

  it('shows a title only with a message, and no markup that could act', async () => {
    const { root, setProps } = await render(<kv-small-modal messageTitle="Title" />);
    expect(root.querySelector('h2')).toBeNull();
    // Harmless markup stays, while the event handler is removed from the image.
    await setProps({ message: '<b>Bold</b><img src="/x" onerror="alert(1)">' });
    expect(root.querySelector('h2')).toHaveTextContent('Title');
    expect(root.querySelector('.message')?.innerHTML).toBe('<b>Bold</b><img src="/x">');
  });
});
