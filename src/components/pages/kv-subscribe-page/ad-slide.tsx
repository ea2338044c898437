/*
 * Draws a paywall ad as a slide, leaving out the parts that the ad lacks.
 */
import { h } from '@stencil/core';
import type { PaywallAd } from '../../../global/paywall/paywall-ad';
import { translate } from '../../../global/translations/translate';

/**
 * WORKOUTS_LEFT is a key, not a text to show: with 0 free workouts left it is translated, with 3
 * it gives an empty string. Other subheadings pass through unchanged.
 */
function subheadingText(subheading: string, freeWorkoutsLeft: number): string {
  if (subheading !== 'WORKOUTS_LEFT') return subheading;
  return freeWorkoutsLeft === 0 ? translate('WORKOUTS_LEFT', 0) : '';
}

function renderReview({ stars, review, name, subtext }: NonNullable<PaywallAd['review']>) {
  // Without both stars and a text there is no quote. The icons are hidden from screen readers,
  // which get the count from the label instead.
  if (!stars || !review) return undefined;
  return (
    <blockquote>
      <div role="img" aria-label={translate('STARS_COUNT', stars)}>
        {Array.from({ length: stars }, () => (
          <ion-icon name="star" aria-hidden="true" />
        ))}
      </div>
      <p>{review}</p>
      {name && <strong>{name}</strong>} {subtext && <small>{subtext}</small>}
    </blockquote>
  );
}

export const renderPaywallAdSlide = (ad: PaywallAd, freeWorkoutsLeft: number) => (
  <section class="kv-paywall-ad">
    {/* It names the page. */}
    {ad.heading && <h3 aria-level="1">{ad.heading}</h3>}
    {ad.subheading && <p>{subheadingText(ad.subheading, freeWorkoutsLeft)}</p>}
    {ad.img && <img src={ad.img} alt="" />}
    {ad.review && renderReview(ad.review)}
    {ad.imgText && <p class="large">{ad.imgText}</p>}
  </section>
);
