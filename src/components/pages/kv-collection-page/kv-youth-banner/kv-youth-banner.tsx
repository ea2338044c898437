import { Component, h, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { showPromoVideo } from '../../../../global/ui/modals';
import { getYouthLink } from './youth-links';

/** Says that children's workouts are free. It offers the video and the page only where their addresses are set. */
@Component({ tag: 'kv-youth-banner', styleUrl: 'kv-youth-banner.css' })
export class KvYouthBanner {
  @State() pageUrl?: string;
  @State() videoUrl?: string;

  componentWillLoad() {
    void this.readLinks();
  }

  private async readLinks() {
    this.pageUrl = await getYouthLink('kyiCollectionDescUrl');
    this.videoUrl = await getYouthLink('kyiCollectionVideoUrl');
  }

  render() {
    const { pageUrl, videoUrl } = this;
    return [
      <button type="button" disabled={!videoUrl} onClick={() => videoUrl && showPromoVideo(videoUrl)}>
        <ion-icon name="play-circle" aria-hidden="true" />
        <span>
          <strong>{translate('KAVORA_YOUTH_INITIATIVE')}</strong>
          {translate('KYI_DESC')} {videoUrl && <u>{translate('WATCH_VIDEO')}</u>}
        </span>
      </button>,
      <p>
        {translate('KYI_COLLECTION_DESC')}{' '}
        {pageUrl && (
          <a href={pageUrl} target="_blank" rel="noopener noreferrer">
            {translate('LEARN_MORE')}
          </a>
        )}
      </p>,
    ];
  }
}
