/*
 * Shows a banner and the challenges it offers, each as a card that leads to its own page. The
 * banner is read once when the page is attached, and its state tells three cases apart: undefined
 * while waiting, null when there is none, and the banner itself. The cards read their own
 * challenges, so this page handles nothing but ids.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { getChallengeBanner } from '../../../global/challenges/banner-documents';
import { type ChallengeBanner, offeredChallengeIds } from '../../../global/challenges/challenge-banner';
import { isPermissionDenied } from '../../../global/cloud/is-permission-denied';
import { kvApi } from '../../../global/content/content-client';
import { PageReads } from '../../../global/pages/page-reads';
import type { Language } from '../../../global/translations/languages';
import { translate } from '../../../global/translations/translate';
import { ChallengeBadge } from '../../shared/challenges/challenge-badge';
import { PrivateChallengeNotice } from '../../shared/challenges/notice/notice';
import { renderWaiting } from '../../shared/challenges/waiting';
import { PicturePage, renderShareButton } from '../../shared/page-frames/picture-page/picture-page';

/** A banner that is shown nowhere yet is refused like one that doesn't exist. */
const findBanner = (id: string) =>
  getChallengeBanner(id).catch((error) => (isPermissionDenied(error) ? undefined : Promise.reject(error)));

/** What a banner is about, and the challenges that it offers. */
@Component({
  tag: 'kv-choose-challenge-page',
  styleUrls: [
    'kv-choose-challenge-page.css',
    '../../shared/challenges/challenge-card/challenge-card.css',
    '../../shared/challenges/notice/notice.css',
  ],
})
export class KvChooseChallengePage {
  /** From the address. */
  @Prop() challengeBannerId = '';

  /** Null when there is none. */
  @State() challengeBanner?: ChallengeBanner | null;

  private reads = new PageReads(this);

  connectedCallback() {
    // A missing or refused banner comes back as undefined and is stored as null, or the page would
    // go on waiting. Other errors stay rejections and are left to the reads.
    void this.reads.once(
      'banner',
      () => findBanner(this.challengeBannerId),
      (banner) => (this.challengeBanner = banner ?? null),
    );
  }

  /**
   * Runs once after the first render, so the visit is counted whether or not the banner has been
   * found by then.
   */
  componentDidLoad() {
    void trackEvent('viewed_choose_challenge_page', { challengeBannerId: this.challengeBannerId });
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private renderBanner() {
    const banner = this.challengeBanner;
    // Undefined has to be caught before the general check below, which would show the private
    // notice while the banner is still being read.
    if (banner === undefined) return renderWaiting(this.reads);
    if (!banner) return <PrivateChallengeNotice />;
    const description = banner.description?.[kvApi.language as Language];
    const challengeIds = offeredChallengeIds(banner);
    // The page isn't told when an option is gone, as each card hides itself. The closing notice is
    // therefore rendered along with the options whenever there is at least one id.
    return [
      description && <quill-viewer quillHtml={description} />,
      <div class="options">
        {challengeIds.map((challengeId) => (
          <kv-join-challenge-banner key={challengeId} challengeId={challengeId} href={`/challenges/${challengeId}`} />
        ))}
      </div>,
      // Seen once every option has turned out to be gone.
      challengeIds.length > 0 && <PrivateChallengeNotice />,
    ];
  }

  render() {
    // Falls back to an empty name while the banner is being read, or when it has no title in the
    // current language.
    const name = this.challengeBanner?.title?.[kvApi.language as Language] ?? '';
    return (
      <PicturePage
        title={name}
        image={this.challengeBanner?.backgroundImageUrl ?? undefined}
        buttons={renderShareButton(
          `/choose-challenge/${this.challengeBannerId}`,
          translate('CHECK_OUT_FROM_KAVORA', { name }),
        )}
        onPicture={<ChallengeBadge />}
      >
        <main>{this.renderBanner()}</main>
      </PicturePage>
    );
  }
}
