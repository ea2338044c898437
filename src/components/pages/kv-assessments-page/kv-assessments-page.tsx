/*
 * Lists the assessments as cards in a picture page. The header image and the release data arrive
 * separately, through the picture's callback and the store, and each sets a state that renders the
 * page again. Until there are cards, placeholders take their place.
 */
import { Component, Host, h, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { ASSESSMENTS_IMAGE } from '../../../global/assessments/assessment-content';
import { navigationHistory } from '../../../global/routing/navigation-history';
import { translate } from '../../../global/translations/translate';
import type { ReleaseData } from '../../../global/user-doc/user-doc';
import { LocalPicture } from '../../../global/workouts/local-picture';
import { appStore } from '../../../stores/app-store';
import {
  renderAssessmentCards,
  renderAssessmentCorner,
} from '../../shared/assessments/assessment-parts/assessment-parts';
import { renderCardPlaceholders } from '../../shared/catalogue/card-placeholders/card-placeholders';
import { PicturePage, renderShareButton } from '../../shared/page-frames/picture-page/picture-page';

/** Never to an assessment, whose own back button leads here. */
function backTarget(): string {
  // Two steps are looked at because the last page may have been an assessment that was opened from
  // here.
  const before = [navigationHistory.getPreviousUrl(), navigationHistory.getPreviousUrl(2)];
  if (before.some((path) => path?.includes('/my-kavora'))) return '/my-kavora';
  // After an assessment and '/my-kavora' the target is '/my-kavora'; after an assessment and
  // '/workouts' it is '/'. With '/workouts' last and no assessment before it, the target is
  // '/workouts', and with no history '/'.
  return before.some((path) => path?.includes('/assessments')) ? '/' : (before[0] ?? '/');
}

/** All camera assessments. */
@Component({ tag: 'kv-assessments-page', styleUrl: 'kv-assessments-page.css' })
export class KvAssessmentsPage {
  @State() headerBackground?: string;
  @State() releaseData: ReleaseData | undefined;

  private picture = new LocalPicture((address) => (this.headerBackground = address));
  private releaseStore?: () => void;

  /**
   * Runs each time the element is attached, unlike componentWillLoad, so a page that is put back
   * subscribes again after disconnectedCallback has unsubscribed it.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ releaseData: user.meta?.releaseData }));
  }

  componentWillLoad() {
    void this.picture.resolve(ASSESSMENTS_IMAGE);
    // Recorded once per load, so that later pages find this one in the history.
    navigationHistory.push(location.pathname);
  }

  componentDidLoad() {
    void trackEvent('viewed_assessments_page');
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    const title = translate('ASSESSMENT_S', 2);
    // The release data goes into the cards, so they are built anew when the store delivers it.
    const cards = renderAssessmentCards(this.releaseData);
    return (
      <Host>
        <PicturePage
          title={title}
          image={this.headerBackground}
          showDonut={false}
          backHref={backTarget()}
          buttons={renderShareButton('/assessments', translate('CHECK_OUT_FROM_KAVORA', { name: title }))}
          onPicture={renderAssessmentCorner()}
        >
          {cards.length ? (
            <main>
              <p>{translate('FITNESS_ASSESSMENT_DESC_LONG')}</p>
              <ul class="workouts-wrapper-grid">{cards}</ul>
            </main>
          ) : (
            renderCardPlaceholders()
          )}
        </PicturePage>
      </Host>
    );
  }
}
