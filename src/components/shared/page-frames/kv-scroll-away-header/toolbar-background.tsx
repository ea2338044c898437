import { type FunctionalComponent, h } from '@stencil/core';

/** The page's picture, dimmed, behind the toolbar. Without one, the white title still needs its dark ground. */
export const ToolbarBackground: FunctionalComponent<{ image?: string }> = ({ image }) => (
  <div class="toolbar-background">{image && <img src={image} alt="" />}</div>
);
