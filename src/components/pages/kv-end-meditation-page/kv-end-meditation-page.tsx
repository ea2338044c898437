/*
 * Shows a finished meditation with its name and length, and ways to share it. What is known of its
 * log comes from endedLog, which is asked by id or, after a reload, by collection and slug too.
 * The log's state decides whether an invitation is offered, and its minutes are used only when the
 * opener passed none. The store contributes just whether somebody is signed in, on which the
 * favourite button depends.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { findContent } from '../../../global/content/content';
import { endedLog } from '../../../global/media/ended-log';
import { shareCompleted } from '../../../global/media/share-completed';
import { translate } from '../../../global/translations/translate';
import { cachedContentImageUrl } from '../../../global/workouts/images';
import { appStore } from '../../../stores/app-store';
import {
  EndPage,
  renderEndHeadline,
  renderInviteButton,
  renderMyKavoraButton,
  renderShareWorkoutButton,
} from '../../shared/media/end-page/end-page';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';

/** Where a meditation ends. The player has kept its log. */
@Component({ tag: 'kv-end-meditation-page', styleUrls: ['../../shared/media/end-page/end-page.css'] })
export class KvEndMeditationPage {
  /** To the nearest half. A page that was reloaded has only its address, and looks for the log. */
  @Prop() minutesCompleted?: number;

  /** The meditation's slug. */
  @Prop() slug!: string;

  /** The id of the log, when one was kept. */
  @Prop() meditationId?: string | null;

  /** Where the meditation was opened from. */
  @Prop() collectionSlug!: string;

  /** The meditation's name. */
  @Prop() name?: string;

  @State() backgroundImage?: string;
  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ isAuthenticated: auth.isAuthenticated }));
  }

  async componentDidLoad() {
    // Fetched after the first render, so the page appears without waiting for the picture; setting
    // it renders the page again.
    this.backgroundImage = await cachedContentImageUrl(this.slug);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** A page that was reloaded has only its address. */
  private get meditationName() {
    // An empty name leads to the lookup as well as a missing one.
    return this.name || findContent('meditations', this.slug)?.name;
  }

  private get endedLog() {
    const { collectionSlug, slug } = this;
    // Undefined minutes mark a reload. Zero does not, so a meditation broken off at once is not
    // mistaken for one and no log is searched for by collection and slug.
    const isReloaded = this.minutesCompleted === undefined;
    return endedLog(this.meditationId, isReloaded ? { collectionSlug, slug } : undefined);
  }

  private get minutes() {
    // Passed minutes win even when they are 0; only undefined or null falls through to the log.
    return this.minutesCompleted ?? this.endedLog.minutesCompleted;
  }

  /**
   * Unknown minutes are left out of what is shared and not written as zero.
   */
  private share = () =>
    shareCompleted(
      {
        justCompleted: translate('I_JUST_COMPLETED'),
        workoutName: this.meditationName,
        minutes: this.minutes === undefined ? undefined : translate('SMART_MIN', this.minutes),
        endWorkoutPhoto: this.backgroundImage,
      },
      this.collectionSlug,
      this.slug,
    );

  render() {
    // The headline depends on the minutes: 0.5 or 1 reads as just visiting, 1.5 as completed, and
    // unknown minutes leave that line out while the name still shows.
    const { isAuthenticated, minutes } = this;
    const { id: logId, state: saveState } = this.endedLog;
    return (
      <EndPage
        image={this.backgroundImage}
        startButtons={saveState === 'written' && renderInviteButton(logId)}
        endButtons={[
          isAuthenticated && <kv-favorite-button key="heart" slug={this.slug} location="meditation-page" />,
          renderIconButton('share-social', translate('SHARE'), this.share),
        ]}
        saveState={saveState}
        footer={[renderMyKavoraButton(), renderShareWorkoutButton(this.share)]}
      >
        {renderEndHeadline(
          <ion-icon src="/assets/icons/mindfulness-icon.svg" />,
          minutes !== undefined && (minutes > 1 ? translate('I_JUST_COMPLETED') : translate('JUST_VISITING')),
          this.meditationName,
        )}
      </EndPage>
    );
  }
}
