import { type FunctionalComponent, h } from '@stencil/core';

interface CollectionCornerProps {
  slot?: string;
  /** The address of an SVG file, or the name of an icon. */
  icon: string;
  color?: string;
}

/** A triangle with an icon in the lower right corner of the nearest positioned element. */
export const CollectionCorner: FunctionalComponent<CollectionCornerProps> = ({ slot, icon, color }) => (
  <div slot={slot} class="kv-collection-corner">
    <ion-icon {...(icon.includes('.svg') ? { src: icon } : { name: icon })} color={color} aria-hidden="true" />
  </div>
);
