import { Component, Element, h, Method, Prop } from '@stencil/core';
import { closeModal } from '../../../global/ui/modals';

/** The workout library for a modal, with a selection to start from. */
@Component({ tag: 'kv-select-workouts-page' })
export class KvSelectWorkoutsPage {
  @Element() el!: HTMLKvSelectWorkoutsPageElement;

  /** Handed on to the library. */
  @Prop() selectedWorkoutSlugs: string[] = [];

  /** Closes the modal that holds the page. */
  @Method()
  async close() {
    await closeModal(this.el);
  }

  render() {
    return <kv-workout-library-page class="ion-page" selectedWorkoutSlugs={this.selectedWorkoutSlugs} />;
  }
}
