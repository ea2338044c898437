/*
 * Renders a form row inside a small wrapper component, whose property lets the note change after
 * the first render.
 */
import { defineCustomElement } from '@ionic/core/components/ion-label.js';
import { Component, Prop } from '@stencil/core';
import { expect, h, it, render } from '@stencil/vitest';
import { LinkRow } from './form';

// biome-ignore lint/suspicious/noExportsInTest: the component compiler wants an exported class.
@Component({ tag: 'test-link' })
export class TestLink {
  @Prop() note?: string;

  render() {
    return <LinkRow label="Body Parts" note={this.note} />;
  }
}

it('puts a note that comes later under its label', async () => {
  defineCustomElement();
  const { root, setProps } = await render(<test-link />);
  // The first render had no note, so this one has to insert it. textContent joins both texts
  // without a space, which also shows their order.
  await setProps({ note: 'abs' });
  expect(root.textContent).toBe('Body Partsabs');
});
