/*
 * Shows a web page in a frame and, when asked through a prop, a modal about what lies beyond the
 * curriculum. The address is read before the first render, the texts of the modal only when it is
 * due. Both the entering of the view and a change of the prop lead to the same method, which
 * clears the prop before it waits for anything.
 */
import { Component, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { trackEvent } from '../../../../global/analytics/analytics';
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';
import { renderMenuHeader } from '../../../shared/page-frames/menu-header/menu-header';
import { readCurriculumNotice, readCurriculumUrl } from './curriculum-config';

/** The curriculum for schools, a web page of its own in a frame. */
@Component({ tag: 'curriculum-page', styleUrl: 'curriculum-page.css' })
export class CurriculumPage {
  /** The page stands in for one that the account may not see, and says so once. */
  @Prop({ mutable: true }) showCurriculumOnlyModal = false;

  @State() iframeUrl?: string;

  /**
   * Stencil holds back the first render until this promise settles, so the frame starts with its
   * address and not with an empty one.
   */
  async componentWillLoad() {
    this.iframeUrl = await readCurriculumUrl();
  }

  /**
   * Stencil does not call a watcher for the value a prop starts with; that case is left to
   * `ionViewDidEnter`. The watcher serves a page that is already open.
   */
  @Listen('ionViewDidEnter')
  @Watch('showCurriculumOnlyModal')
  async launchCurriculumOnlyModal() {
    if (!this.showCurriculumOnlyModal) return;
    // Cleared before the first `await`, so that a second event during the reading finds false and
    // opens no second modal. The change calls the watcher again, which returns at the check above.
    this.showCurriculumOnlyModal = false;
    const { title, message, messageImageUrl, learnMoreUrl } = await readCurriculumNotice();
    const goToLearnMore = () => {
      void trackEvent('curriculum_only_learn_more');
      // The tap is counted even when no usable address is configured; then nothing opens.
      // `noopener` keeps the new page from reaching this window.
      if (learnMoreUrl) window.open(learnMoreUrl, '_blank', 'noopener');
    };
    void trackEvent('curriculum_only_popup');
    await presentModal(
      'kv-small-modal',
      {
        messageTitle: title,
        titleCenter: true,
        message,
        messageImageUrl,
        primaryCTAText: translate('CURRICULUM_LEARN_MORE'),
        primaryCTAFunction: goToLearnMore,
      },
      { cssClass: 'kv-small-modal center-text', backdropDismiss: false },
    );
  }

  render() {
    return (
      <Host>
        {renderMenuHeader(translate('CURRICULUM'))}
        <ion-content scrollY={false}>
          <iframe title={translate('CURRICULUM')} src={this.iframeUrl} />
        </ion-content>
      </Host>
    );
  }
}
