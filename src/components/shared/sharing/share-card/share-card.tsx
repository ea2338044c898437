import { type FunctionalComponent, h } from '@stencil/core';
import { renderLogo } from '../../kv-logo/wordmark';

/** The page's own faces, which the converter puts into the picture. */
export const CARD_FONT = "Muli, 'Muli Extended', sans-serif";

interface ShareCardProps {
  id: string;
  /** What a screen reader says of the card. */
  label: string;
  /** The content's picture, which is blurred. */
  endWorkoutPhoto?: string | null;
  /** The member's own photo, which takes its place and stays sharp. */
  customImage?: string | null;
  /** Whether the picture fills the card, cut at its edges, or is shown whole. */
  isFilled?: boolean;
}

/**
 * An upright card to be shared as a picture. The share modal makes it square by resizing the card and the first `svg`
 * among its children, so whatever else it holds is measured in per cent.
 */
export const ShareCard: FunctionalComponent<ShareCardProps> = (props, children) => {
  const { id, label, endWorkoutPhoto, customImage, isFilled } = props;
  const picture = customImage || endWorkoutPhoto;
  // Past every edge, where the blur frays.
  const backdrop = { x: '-5%', y: '-5%', width: '110%', height: '110%' };
  return (
    <svg
      id={id}
      role="img"
      aria-label={label}
      width="1080"
      height="1920"
      viewBox="0 0 1080 1920"
      font-family={CARD_FONT}
    >
      <defs>
        <filter id="image-blur" color-interpolation-filters="sRGB">
          <feGaussianBlur stdDeviation="10" />
        </filter>
      </defs>
      <rect {...backdrop} fill="var(--color-kv-blue-steel)" />
      {picture && (
        <image
          {...backdrop}
          href={picture}
          opacity="0.5"
          preserveAspectRatio={isFilled ? 'xMidYMid slice' : 'xMidYMid meet'}
          filter={customImage ? undefined : 'url(#image-blur)'}
        />
      )}
      {children}
    </svg>
  );
};

/** The wordmark in the middle of a card's layer, so far from its top. */
export const renderCardLogo = (y: string) =>
  renderLogo({ color: 'var(--color-kv-white)', attrs: { width: 374, height: 65, x: (1080 - 374) / 2, y } });
