import { Component, h, Prop, State } from '@stencil/core';
import { kvApi } from '../../../global/content/content-client';
import { shareCompleted } from '../../../global/media/share-completed';
import { translate } from '../../../global/translations/translate';
import { logSaveOf } from '../../../global/workout-logs/log-saves';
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
  /** To the nearest half. */
  @Prop() minutesCompleted = 0;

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
    this.backgroundImage = await cachedContentImageUrl(this.slug);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** A page that was reloaded has only its address. */
  private get meditationName() {
    return this.name || kvApi.meditations?.get(this.slug)?.name;
  }

  private share = () =>
    shareCompleted(
      {
        justCompleted: translate('I_JUST_COMPLETED'),
        workoutName: this.meditationName,
        minutes: translate('SMART_MIN', this.minutesCompleted),
        endWorkoutPhoto: this.backgroundImage,
      },
      this.collectionSlug,
      this.slug,
    );

  render() {
    const { isAuthenticated, meditationId, minutesCompleted } = this;
    const saveState = logSaveOf(meditationId)?.state;
    return (
      <EndPage
        image={this.backgroundImage}
        startButtons={saveState === 'written' && renderInviteButton(meditationId)}
        endButtons={[
          isAuthenticated && <kv-favorite-button key="heart" slug={this.slug} location="meditation-page" />,
          renderIconButton('share-social', translate('SHARE'), this.share),
        ]}
        saveState={saveState}
        footer={[renderMyKavoraButton(), renderShareWorkoutButton(this.share)]}
      >
        {renderEndHeadline(
          <ion-icon src="/assets/icons/mindfulness-icon.svg" />,
          minutesCompleted > 1 ? translate('I_JUST_COMPLETED') : translate('JUST_VISITING'),
          this.meditationName,
        )}
      </EndPage>
    );
  }
}
