/*
 * Checks the small modal in a real browser, opened through Ionic's controller as an app would open
 * it. The tests share `open`, which returns only once the body has rendered, and a cleanup that
 * closes what is left and restores the viewport. They cover the single answer, the handling of
 * title and markup, and the layout with a long message.
 */
import { modalController } from '@ionic/core';
import { afterEach, describe, expect, it, vi } from '@stencil/vitest';
import '../../../kv-app/styles/call-to-action.css';
import '../../../kv-app/styles/modals.css';
import { page } from 'vitest/browser';
import { startUiKit } from '../../testing/ui-kit';
import './kv-small-modal';

startUiKit();

async function open(componentProps: Partial<HTMLKvSmallModalElement>) {
  const modal = await modalController.create({
    component: 'kv-small-modal',
    cssClass: 'kv-small-modal',
    componentProps,
  });
  await modal.present();
  // Presenting doesn't prove that the component has rendered. The `.buttons` box is drawn even
  // without any button text, so it serves every set of props.
  await expect.poll(() => modal.querySelector('.buttons')).not.toBeNull();
  return { modal, find: (selector: string) => modal.querySelector(selector) as HTMLElement };
}

describe('kv-small-modal', () => {
  afterEach(async () => {
    await modalController.getTop().then((modal) => modal?.dismiss());
    await page.viewport(390, 844);
  });

  it('runs the work of the first button that is tapped, once, and closes', async () => {
    const [yes, no] = [vi.fn(), vi.fn()];
    const { modal } = await open({
      primaryCTAText: 'Yes',
      primaryCTAFunction: yes,
      secondaryCTAText: 'No',
      secondaryCTAFunction: no,
    });
    // Asked for before the clicks, because the promise listens for an event and would miss one
    // that had already passed.
    const closed = modal.onDidDismiss();
    const [primary, secondary] = modal.querySelectorAll<HTMLElement>('.buttons ion-button');
    // The clicks follow each other without a pause, so the second and third arrive while the modal
    // is still there.
    for (const button of [primary, primary, secondary]) button.click();
    await closed;
    expect(yes).toHaveBeenCalledOnce();
    expect(no).not.toHaveBeenCalled();
  });

  it('shows a title only with a message, and no markup that could act', async () => {
    const { find } = await open({ messageTitle: 'Title' });
    expect(find('h2')).toBeNull();
    // The message is added to the open modal, so the same instance shows that the title waits for
    // it; the new render comes later, hence the poll.
    Object.assign(find('kv-small-modal'), { message: '<b>Bold</b><img src="/x" onerror="alert(1)">' });
    await expect.poll(() => find('.message')?.innerHTML).toBe('<b>Bold</b><img src="/x">');
    expect(find('h2')).toHaveTextContent('Title');
  });

  it.each([
    [390, 844, undefined],
    [1280, 800, undefined],
    [844, 390, 'data:,'],
  ])('keeps its button in sight below a long message, at %d by %d', async (width, height, backgroundImage) => {
    await page.viewport(width, height);
    const { modal, find } = await open({ backgroundImage, message: 'Word '.repeat(900), primaryCTAText: 'Yes' });
    const buttons = find('.buttons').getBoundingClientRect();
    expect(buttons.top).toBeGreaterThanOrEqual(find('.message').getBoundingClientRect().bottom);
    expect(buttons.bottom).toBeLessThanOrEqual(find('kv-small-modal').getBoundingClientRect().bottom);

    const closed = modal.onDidDismiss();
    await page.getByRole('button', { name: 'CLOSE' }).click();
    // The close button gives no result, unlike a popover's choice.
    expect((await closed).data).toBeUndefined();
  });
});
