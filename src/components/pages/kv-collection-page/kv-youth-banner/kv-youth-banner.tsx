/*
 * Renders the text at once and adds the video button's address and the link when the settings have
 * been read.
 */
import { Component, h, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { renderYouthButton } from '../../../shared/marketing/marketing-panels';
import { getYouthLink } from './youth-links';

/** Says that children's workouts are free. It offers the video and the page only where their addresses are set. */
@Component({ tag: 'kv-youth-banner', styleUrl: 'kv-youth-banner.css' })
export class KvYouthBanner {
  /**
   * Both stay undefined when a setting is absent, unreadable or not a web address.
   */
  @State() pageUrl?: string;
  @State() videoUrl?: string;

  componentWillLoad() {
    // Not awaited, so that a slow read of the settings doesn't hold back the banner's text.
    void this.readLinks();
  }

  private async readLinks() {
    this.pageUrl = await getYouthLink('kyiCollectionDescUrl');
    this.videoUrl = await getYouthLink('kyiCollectionVideoUrl');
  }

  render() {
    const { pageUrl, videoUrl } = this;
    return [
      renderYouthButton(videoUrl),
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
