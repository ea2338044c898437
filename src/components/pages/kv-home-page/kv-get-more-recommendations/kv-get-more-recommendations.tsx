import { Component, h, Prop } from '@stencil/core';
import { QUESTIONNAIRE_ROUTE } from '../../../../global/recommendations/recommended-card';
import { translate } from '../../../../global/translations/translate';
import { contentImageUrl } from '../../../../global/workouts/images';
import { renderCardLink, renderCover } from '../../../shared/catalogue/picture-card/picture-card';

/** Stands in for the recommendations of a member who has told us nothing yet, and leads to the questionnaire. */
@Component({ tag: 'kv-get-more-recommendations', styleUrl: 'kv-get-more-recommendations.css' })
export class KvGetMoreRecommendations {
  /** The heading over the card. */
  @Prop() collectionsTitle?: string;

  render() {
    const invitation = translate('BUILD_RECOMMENDATIONS');
    return [
      <h2 class="kv-section-title">{this.collectionsTitle}</h2>,
      <div class="kv-picture-card banner">
        {renderCover(contentImageUrl('get-more-recommendations', 'collections'))}
        <p>{translate('HELP_US')}</p>
        <span class="invitation" aria-hidden="true">
          {invitation}
        </span>
        {renderCardLink(QUESTIONNAIRE_ROUTE, invitation)}
      </div>,
    ];
  }
}
