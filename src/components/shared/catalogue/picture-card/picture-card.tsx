import { h } from '@stencil/core';
import { showStandInPicture } from '../../../../global/workouts/local-picture';

// The parts of a block with the class "kv-picture-card".

/** The picture, which loads when it comes near. `loading` must be set before `src`, or it starts at once. */
export const renderCover = (src?: string | null) => [
  src && <img class="cover" loading="lazy" decoding="async" src={src} alt="" onError={showStandInPicture} />,
  <div class="shade" />,
];

/** Makes the whole card a link. */
export const renderCardLink = (href: string, label: string) => (
  <a class="opener ion-activatable" href={href} aria-label={label}>
    <ion-ripple-effect />
  </a>
);

/** The three dots in the card's corner. Their tap doesn't reach the card. */
export const renderCardMenu = (label: string, open: () => void) => (
  <ion-button
    class="card-menu"
    fill="clear"
    aria-label={label}
    onClick={(tap) => {
      tap.stopPropagation();
      open();
    }}
  >
    <ion-icon slot="icon-only" name="ellipsis-vertical" aria-hidden="true" />
  </ion-button>
);
