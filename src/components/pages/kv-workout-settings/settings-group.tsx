import { h, type VNode } from '@stencil/core';

/** Rows under a heading. `aside` is a note or a button that belongs to all of them. */
export const renderGroup = (title: string, rows: unknown, aside?: VNode | false) => (
  <section>
    <header>
      <h2>{title}</h2>
      {aside}
    </header>
    <ion-list lines="full">{rows}</ion-list>
  </section>
);
