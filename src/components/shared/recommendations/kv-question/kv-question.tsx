import { Component, Event, type EventEmitter, h, Prop, State } from '@stencil/core';
import { type AnalyticsEvent, trackEvent } from '../../../../global/analytics/analytics';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';

export interface QuestionAction {
  label: string;
  run: () => unknown;
  isSecondary?: boolean;
  disabled?: boolean;
}

/** How far down in a picture its people's heads begin. */
const UPRIGHT = '0.17';
const HEADS: Record<string, string> = {
  gender: '0.31',
  'goal-female': '0.34',
  'goal-male': '0.57',
  'help-female': '0.54',
  kids: '0.35',
};

/**
 * The frame of the questionnaire's pages: the trainer asks on a picture, and the answers follow.
 *
 * @slot - The answers.
 */
@Component({ tag: 'kv-question', styleUrl: 'kv-question.css' })
export class KvQuestion {
  /** What the trainer says. */
  @Prop() question?: string;

  /** The address of the picture; "{gender}" in it stands for "male" or "female". */
  @Prop() picture?: string;

  /** Leaves the picture lighter. */
  @Prop() plainPicture = false;

  /** From 0 to 1. Without it there is no bar. */
  @Prop() progress?: number;

  /** Where the back button leads when the page was opened by its address. */
  @Prop() backHref = '/';

  /** The analytics event which says that the page was seen. */
  @Prop() viewedEvent?: AnalyticsEvent;

  /** The buttons: at the screen's foot on a phone, else under the answers. */
  @Prop() actions: QuestionAction[] = [];

  @State() isMale = false;

  /** The picture was tapped. */
  @Event() headerTapped!: EventEmitter<void>;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ isMale: user.profile.gender === 'MALE' }));
  }

  componentDidLoad() {
    if (this.viewedEvent) void trackEvent(this.viewedEvent);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private renderAction = ({ label, run, isSecondary, disabled }: QuestionAction) => (
    <ion-button key={label} fill={isSecondary ? 'outline' : 'solid'} disabled={!!disabled} onClick={() => run()}>
      {label}
    </ion-button>
  );

  render() {
    const picture = this.picture?.replace('{gender}', this.isMale ? 'male' : 'female');
    const heads = HEADS[picture?.match(/([\w-]+)\.jpg$/)?.[1] ?? ''] ?? UPRIGHT;
    return (
      <ion-content>
        <main class="sheet">
          <kv-page-header
            showLogo
            showOverlay={!this.plainPicture}
            defaultBackHref={this.backHref}
            background={picture}
            style={{ '--heads': heads }}
            onClick={() => this.headerTapped.emit()}
          >
            <kv-trainer-conversation message={this.question} />
          </kv-page-header>
          {this.progress !== undefined && (
            <ion-progress-bar value={this.progress} aria-label={translate('QUESTIONNAIRE_PROGRESS')} />
          )}
          <div class="answers" key="answers">
            <slot />
          </div>
          {this.actions.length > 0 && (
            <div class="actions" key="actions">
              {this.actions.map(this.renderAction)}
            </div>
          )}
        </main>
      </ion-content>
    );
  }
}
