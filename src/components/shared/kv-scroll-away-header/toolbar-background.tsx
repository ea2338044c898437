import { type FunctionalComponent, h } from '@stencil/core';

/** The page's picture, dimmed, behind the toolbar. */
export const ToolbarBackground: FunctionalComponent<{ image?: string }> = ({ image }) =>
  image && (
    <div class="toolbar-background">
      <img src={image} alt="" />
    </div>
  );
