/*
 * Shows one assignment in a modal, with its due date, required minutes and workouts, and leads
 * from there to where a workout starts. Tapping a workout works out its route from the content
 * lookup, closes the modal and then navigates. The number of workouts decides the button below:
 * one workout gets a button that starts it, none gets a button to the home page, and with several
 * the list itself is the choice.
 */
import { Component, Element, Host, h, Prop } from '@stencil/core';
import type { Assignment } from '../../../global/organizations/organization';
import { goTo } from '../../../global/routing/go-to';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { searchContent } from '../../../global/workouts/lookups';
import { itemRoute, workoutRoute } from '../../../global/workouts/slugs';
import { FormSection } from '../../shared/inputs/form/form';

/** One assignment, from which the student starts a workout. */
@Component({ tag: 'kv-user-assignment-modal', styleUrl: '../../shared/inputs/form/form.css' })
export class KvUserAssignmentModal {
  @Element() el!: HTMLElement;

  @Prop() assignment!: Assignment;

  /**
   * Waits until the modal is closed before it navigates, so that the new page does not open
   * beneath it. If closing fails, the navigation does not happen.
   */
  private async leaveFor(path: string) {
    await closeModal(this.el);
    await goTo(path);
  }

  /**
   * The route is looked up at the moment of the tap, not at render, so it uses the content known
   * by then.
   */
  private goToWorkout = (entry: string) => this.leaveFor(startRoute(entry));

  render() {
    // The workouts must be an array, if an empty one, as its length is read without a check.
    // Title, description and required minutes may be missing.
    const { title, description, dueDate, requiredMinutes, workouts } = this.assignment;
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-title>{title || translate('UNTITLED_ASSIGNMENT')}</ion-title>
            <ion-buttons slot="end">
              <ion-button onClick={() => closeModal(this.el)}>{translate('CLOSE')}</ion-button>
            </ion-buttons>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          <div class="kv-form">
            {description && <p class="ion-no-margin">{description}</p>}
            <FormSection>
              {renderFact(translate('DUE_DATE'), formatDate(dueDate, 'MM/dd/yyyy'))}
              {renderFact(translate('REQUIRED_MINUTES'), requiredMinutes)}
            </FormSection>
            {workouts.length > 0 && (
              <FormSection title={translate('WORKOUTS', 1)}>
                {workouts.map((entry) => (
                  <kv-workout-item
                    key={entry}
                    workoutSlug={entry}
                    icon="play"
                    onClick={() => this.goToWorkout(entry)}
                  />
                ))}
              </FormSection>
            )}
            {workouts.length === 1 && (
              <ion-button onClick={() => this.goToWorkout(workouts[0])}>{translate('LETS_GO')}</ion-button>
            )}
            {!workouts.length && (
              <ion-button onClick={() => this.leaveFor('/')}>{translate('CHOOSE_A_WORKOUT')}</ion-button>
            )}
          </div>
        </ion-content>
      </Host>
    );
  }
}

/** Classes, meditations and assessments have no length to choose. They begin on their own pages. */
function startRoute(entry: string): string {
  const item = searchContent(entry);
  // An entry that the lookup does not find is treated as a workout and goes to the choice of
  // length, which needs no more than the slug. That also means itemRoute receives an item that was
  // found.
  const hasLength = !item || item.dataType === 'workouts';
  return hasLength ? workoutRoute('custom', entry, 'time-select') : itemRoute('custom', item);
}

/**
 * A null or undefined value leaves the right side empty, while 0 is shown as a number. As a const
 * it exists once the module has run, which is early enough because render calls it later.
 */
const renderFact = (label: string, value?: string | number | null) => (
  <ion-item>
    <ion-label>{label}</ion-label>
    <span slot="end">{value}</span>
  </ion-item>
);
