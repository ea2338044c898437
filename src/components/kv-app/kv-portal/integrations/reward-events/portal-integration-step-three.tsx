/*
 * Lays out five fixed fields as a list of reward-event-input elements. The records below are
 * spread onto the element as they are, so their keys must match its props. No listener is
 * attached, so what is typed stays within the fields.
 */
import { Component, h } from '@stencil/core';
import { EXAMPLE_KEY } from '../reward-platforms';

const ABOUT_THE_KEY =
  'This key allows Kavora to communicate with Awardco. Please ensure you keep your API key confidential to protect your data';

/**
 * The input element picks its kind by "input-amount" first and "radio" second. Every other record,
 * including the one with "email", gets the plain text field.
 */
const FIELDS = [
  {
    eventName: 'From User*',
    eventDescription: 'The employee id or email of the giver. can be a bot.',
    placeholder: 'rewards@company.example',
    inputType: 'email',
  },
  { eventName: 'Program Name', eventDescription: ABOUT_THE_KEY, placeholder: EXAMPLE_KEY },
  { eventName: 'Budget Name', eventDescription: ABOUT_THE_KEY, placeholder: 'Name of Budget' },
  {
    eventName: 'Amount',
    eventDescription: 'Optional. How much the award is worth? Leave blank if not tied to an amount.',
    placeholder: '$0.00',
    inputType: 'number',
    inputClass: 'input-amount',
  },
  {
    eventName: 'Type of Event',
    eventDescription: 'Optional. Determines whether the recognition will be public or private.',
    inputType: 'radio',
  },
];

/** A sketch of the set-up step with an award's details. No page shows it yet, and nothing is stored. */
@Component({ tag: 'portal-integration-step-three', styleUrl: 'portal-integration-step-three.css' })
export class PortalIntegrationStepThree {
  /**
   * The divider comes before each field except the first, where the condition yields false and
   * draws nothing.
   */
  render() {
    return (
      <ion-item-group>
        {FIELDS.map((field, index) => [index > 0 && <ion-item-divider />, <reward-event-input {...field} />])}
      </ion-item-group>
    );
  }
}
