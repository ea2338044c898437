/*
 * Draws the common frame of the wizard's pages around what each page supplies. `renderStep` lets
 * the builder provide the challenge, asks the page's `look` for its parts and passes both to
 * `renderFrame`. The footer helper gives the steps their button for going on.
 */
import { Host, h } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { translate } from '../../../../../global/translations/translate';
import { renderFooter } from '../builder-footer';
import type { BuilderPage } from '../builder-page';

const DEFAULT_PICTURE = '/assets/img/onboarding/activity-male.jpg';

/** Six steps, and the finished challenge. */
const STEP_COUNT = 7;

interface StepLook {
  /** From 1. The overview has none. */
  step?: number;
  title: string;
  /** At the end of the toolbar. */
  button?: unknown;
  fields: unknown;
  footer: unknown;
}

/** The frame of the wizard's pages. Whoever shows it adds builder.css to their styles. */
export const renderStep = (builder: BuilderPage, look: (challenge: Challenge) => StepLook) =>
  builder.render((challenge) => renderFrame(builder, challenge, look(challenge)));

/**
 * `step` decides two things: with one, the way back defaults to the builder and the bar shows, at
 * 3 / 7 for step 3; without one, neither. The footer stands outside `ion-content`, so it doesn't
 * scroll away with the fields.
 */
const renderFrame = (builder: BuilderPage, challenge: Challenge, { step, title, button, fields, footer }: StepLook) => (
  <Host class="kv-builder-step">
    <ion-content key="step">
      <kv-page-header
        showLogo
        showOverlay
        background={challenge.backgroundImageUrl || DEFAULT_PICTURE}
        headerTitle={title}
        defaultBackHref={builder.path(step ? '/challenge-builder' : '/challenges')}
      >
        <div slot="buttons-end">{button}</div>
      </kv-page-header>
      {step && (
        <ion-progress-bar
          value={step / STEP_COUNT}
          aria-label={translate('BUILDER_STEP', { step, steps: STEP_COUNT })}
        />
      )}
      <div class="kv-form">{fields}</div>
    </ion-content>
    {footer}
  </Host>
);

export const renderNextFooter = (next: () => unknown, above?: unknown) =>
  renderFooter(
    above,
    <ion-button key="next" onClick={next}>
      {translate('NEXT')}
    </ion-button>,
  );
