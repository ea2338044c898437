import { type FunctionalComponent, h } from '@stencil/core';

/**
 * Cards in a line that scrolls. `label` is a heading above it, `name` only what a screen reader calls it. The cards
 * need the list around them: Stencil fails to reorder children that it has moved into a slot.
 */
export const CardRow: FunctionalComponent<{ label?: string; name?: string }> = ({ label, name }, cards) => (
  <kv-scrollable-row label={label}>
    {/* biome-ignore lint/a11y/useSemanticElements: its items are custom elements, which no list element may hold */}
    <div role="list" aria-label={name}>
      {cards}
    </div>
  </kv-scrollable-row>
);
