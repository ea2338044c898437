import { type FunctionalComponent, Host, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import type { LogSave } from '../../../../global/workout-logs/log-saves';
import { openWorkoutLogQrModal } from '../../../../global/workout-logs/workout-log-qr';
import { showStandInPicture } from '../../../../global/workouts/local-picture';
import { renderIconButton } from '../../page-frames/back-header/back-header';

interface EndPageProps {
  /** Fills the page, blurred. */
  image?: string;
  /** The member's own picture takes the place of `image`, and stays sharp. */
  photo?: string | null;
  altText?: string;
  startButtons?: unknown;
  endButtons?: unknown;
  /** The wordmark between the buttons, which leads home. */
  showLogo?: boolean;
  /** Under the centre, at the content's lower edge. */
  bottom?: unknown;
  /** How far the log has got on its way to the member's account. */
  saveState?: LogSave['state'];
  /** The buttons that lead on, and a paragraph above them. */
  footer?: unknown;
}

/**
 * The frame of the pages on which a workout, a meditation or a lesson ends; its children stand in the centre. It is all
 * that such a page renders, and the page lists end-page.css among its `styleUrls`.
 */
export const EndPage: FunctionalComponent<EndPageProps> = ({ showLogo = true, ...props }, children) => {
  const picture = props.photo ?? props.image;
  return (
    <Host class="kv-end-page">
      <div class={{ 'end-picture': true, blurred: !props.photo }}>
        {picture && <img src={picture} alt={props.altText ?? ''} onError={showStandInPicture} />}
      </div>
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <div class="end-toolbar">
            {renderButtons(props.startButtons)}
            <ion-router-link class="ion-focusable" href="/" routerDirection="root" hidden={!showLogo}>
              <kv-logo color="var(--color-kv-white)" />
            </ion-router-link>
            {renderButtons(props.endButtons)}
          </div>
        </ion-toolbar>
      </ion-header>
      <ion-content>
        <div class="end-content">
          <div class="end-centre">{children}</div>
          {props.bottom}
        </div>
      </ion-content>
      <ion-footer class="ion-no-border">
        {/* Always there: the kit's footer would put a child that comes later at its end. */}
        <div role="status">{renderSaveState(props.saveState)}</div>
        <div class="end-actions">{props.footer}</div>
      </ion-footer>
    </Host>
  );
};

/** In an element of our own: the kit's would put a button that comes later in front, under the finger on another one. */
const renderButtons = (buttons: unknown) => (
  <ion-buttons>
    <span class="end-buttons">{buttons}</span>
  </ion-buttons>
);

function renderSaveState(state?: LogSave['state']) {
  if (!state || state === 'written') return undefined;
  return (
    <div class="end-saving">
      {state === 'saving' && translate('SAVING_WORKOUT_LOG')}
      {state === 'pending' && translate('LOG_PENDING')}
      {state === 'failed' && translate('LOG_NOT_SAVED')}
      {state === 'saving' && <ion-progress-bar type="indeterminate" color="warning" aria-hidden="true" />}
    </div>
  );
}

/** What was done: an emoji or an icon, a line in capitals such as "I just completed", and the name. */
export const renderEndHeadline = (symbol: unknown, line: string | false, name?: string) => [
  <div class="end-symbol" aria-hidden="true">
    {symbol}
  </div>,
  line && <p class="end-line">{line}</p>,
  name && <h1>{name}</h1>,
];

/** A toolbar's button among others that come and go. The kit reads a label once, so none may take over another's place. */
export const renderEndButton = (icon: string, label: string, onClick: () => void) => (
  <span key={icon}>{renderIconButton(icon, label, onClick)}</span>
);

/** Lets a companion claim the same workout, once there is a log of it. */
export const renderInviteButton = (workoutLogId?: string | null) =>
  workoutLogId &&
  renderEndButton('person-add', translate('INVITE_COMPANION'), () => openWorkoutLogQrModal(workoutLogId));

export const renderMyKavoraButton = (onClick?: () => void) => (
  <ion-button key="my-kavora" href="/my-kavora" color="warning" onClick={onClick}>
    {translate('GO_TO_MY_KAVORA')}
  </ion-button>
);

export const renderShareWorkoutButton = (onClick: () => void) => (
  <ion-button key="share" id="share-workout-button" fill="outline" onClick={onClick}>
    <ion-icon slot="start" name="share-social" aria-hidden="true" />
    {translate('SHARE_WORKOUT')}
  </ion-button>
);
