/*
 * Lists the challenge banners live and shows one of them as a preview. The listener replaces the
 * whole array with each update, and render looks the previewed banner up in it by id, so an update
 * reaches both the rows and the preview. Tapping a row opens an action sheet, whose choice
 * navigates, opens the editor or changes the previewed id.
 */
import { Component, h, State } from '@stencil/core';
import { listenChallengeBanners } from '../../../../global/challenges/banner-documents';
import type { ChallengeBanner } from '../../../../global/challenges/challenge-banner';
import { PageReads } from '../../../../global/pages/page-reads';
import { goTo } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { presentActionSheet } from '../../../../global/ui/action-sheet';
import { renderJoinChallengeBanner } from '../../../shared/challenges/challenge-card/join-challenge-banner';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';
import { openEditor } from '../kit/open-editor';
import { renderPlainList, writeListDay } from '../kit/plain-list';

/**
 * An environment without an entry here falls back to 'dark' in renderRow, so it still gets a
 * badge.
 */
const ENVIRONMENT_COLORS: Partial<Record<string, string>> = { prod: 'success', beta: 'danger', alpha: 'warning' };

/**
 * Called without a banner, it passes undefined, and the editor page then starts from its defaults;
 * this is how a new banner is added.
 */
const editBanner = (editChallengeBanner?: ChallengeBanner) =>
  openEditor('kv-edit-banner-page', { editChallengeBanner });

/** Staff's list of challenge banners, one of which can be seen as members see it. */
@Component({ tag: 'kv-view-challenge-banners-page', styleUrl: 'kv-view-challenge-banners-page.css' })
export class KvViewChallengeBannersPage {
  @State() challengeBanners?: ChallengeBanner[];

  /** Only the id, so that the preview follows an edit. */
  @State() previewedId?: string | null;

  private reads = new PageReads(this);

  /**
   * Runs at each attachment, unlike componentWillLoad, so a page put back into the document
   * listens again after disconnectedCallback has ended its reads.
   */
  connectedCallback() {
    this.reads.live<ChallengeBanner[]>(
      'banners',
      listenChallengeBanners,
      (banners) => (this.challengeBanners = banners),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private async showOptions(banner: ChallengeBanner) {
    const preview =
      banner.id === this.previewedId
        ? { text: 'Show Live Banner', icon: 'flash' }
        : { text: 'Preview Challenge Banner', icon: 'eye' };
    // Each choice carries a function as its data, and none of them runs until the sheet has
    // returned it. The preview and hide choices only set this page's previewedId and store
    // nothing.
    const go = await presentActionSheet<() => unknown>({
      buttons: [
        { text: 'View Challenge Options Page', icon: 'albums', data: () => goTo(`/choose-challenge/${banner.id}`) },
        { text: 'Edit Banner', icon: 'pencil', data: () => editBanner(banner) },
        { ...preview, data: () => (this.previewedId = banner.id) },
        { text: 'Hide Banner', icon: 'eye-off', data: () => (this.previewedId = undefined) },
        { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
      ],
    });
    // Cancel carries no data, so there may be no function to call.
    await go?.();
  }

  private renderRow = (banner: ChallengeBanner) => (
    <ion-item key={banner.id ?? undefined} button detail={false} onClick={() => this.showOptions(banner)}>
      <ion-label>
        <div class="name">{banner.title?.en || 'Without a title'}</div>
        <div class="kv-quiet">Starts on {writeListDay(banner.challengeStartDate)}</div>
        <div class="environments">
          {banner.active?.map((environment) => (
            <ion-badge key={environment} color={ENVIRONMENT_COLORS[environment] ?? 'dark'}>
              {environment}
            </ion-badge>
          ))}
        </div>
      </ion-label>
      {banner.id === this.previewedId && <ion-icon slot="end" name="eye" aria-label="Previewed" />}
    </ion-item>
  );

  render() {
    const { challengeBanners: rows, reads, renderRow } = this;
    // Undefined until the list has arrived, and again once the previewed banner is no longer in
    // it.
    const previewed = rows?.find(({ id }) => id === this.previewedId);
    const lead = renderJoinChallengeBanner(previewed, undefined, null);
    // onAdd is wrapped in a function of its own, so that an argument it may be called with, such
    // as a click event, is not taken for a banner to edit.
    return [
      <ion-header>{renderBackToolbar('Challenge Banners', '/settings')}</ion-header>,
      renderPlainList({ rows, reads, renderRow, lead, onAdd: () => editBanner() }),
    ];
  }
}
