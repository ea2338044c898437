/*
 * Puts the assessment player in a modal page under a bar with a cancel button, passing on the slug
 * and the edited data as they came. Nothing here stores a result; the button only closes the modal
 * around the host element.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import type { AssessmentExerciseObject } from '../../../../packages/pose-library';

/** Lets staff try an exercise's criteria on themselves before saving them. */
@Component({ tag: 'kv-test-assessment-exercise-modal' })
export class KvTestAssessmentExerciseModal {
  @Element() host!: HTMLElement;

  @Prop() exerciseSlug?: string;

  /** Holds the exercise as it is being edited. */
  @Prop() exerciseData?: AssessmentExerciseObject[];

  render() {
    // An array makes header and content direct children of the host, with no wrapper between them.
    return [
      <ion-header>
        <ion-toolbar color="dark">
          <ion-title>Test exercise</ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={() => closeModal(this.host)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content scrollY={false}>
        <kv-assessment-exercise-player exerciseSlug={this.exerciseSlug} exerciseData={this.exerciseData} />
      </ion-content>,
    ];
  }
}
