import { h } from '@stencil/core';

/** Opens in a new window. */
export const renderOutsideLink = (href: string, text = href) => (
  <a href={href} target="_blank" rel="noopener noreferrer" style={{ color: 'var(--kv-text-blue)' }}>
    {text}
  </a>
);
