/*
 * Shows fixed sections of events in an accordion, where several sections can be open at once. Each
 * event record is spread onto a reward-event-select, which passes the terms on to reward-details.
 * A term that a record leaves out therefore gets its text from the defaults in reward-details.
 */
import { Component, h } from '@stencil/core';

/**
 * Both challenge events spread these in, since the defaults further down describe a weekly event.
 */
const CHALLENGE_TERMS = { frequency: 'Custom', syncUpload: 'End of Challenge' };

/**
 * The keys of an event must match the props of reward-event-select. The first workout event names
 * no terms and so reads "Weekly", "1 point" and "Once per week"; the one about 150 minutes
 * replaces only the reward with "5 points" and keeps the other two.
 */
const SECTIONS = [
  {
    value: 'first',
    header: 'Weekly Wellness Goals',
    events: [
      {
        eventName: 'Complete a Kavora Workout',
        eventDescription: 'Member completes at least one workout within Kavora (5+ minutes).',
      },
      {
        eventName: 'Complete a Kavora Meditation',
        eventDescription:
          'Member selects and completes at least one in-app meditation within Kavora from the meditation and mindfulness collection.',
      },
      {
        eventName: 'Complete 150 Minutes of Physical Activity Per Week',
        eventDescription:
          'Experts recommend striving for 150 minutes of physical activity each week. Complete Kavora Workouts or sync activity from other devices with Kavora.',
        rewardValue: '5 points',
      },
    ],
  },
  {
    value: 'second',
    header: 'Challenges',
    events: [
      {
        eventName: 'Reach Challenge Goal',
        eventDescription:
          'Each company-wide challenge will have a custom challenge goal for each individual. This event recognizes all who achieve the goal within the challenge time limit.',
        rewardValue: 'Custom',
        ...CHALLENGE_TERMS,
      },
      {
        eventName: 'Challenge Winners',
        eventDescription:
          'The top 3 winners of a company-wide challenge can be rewarded/recognized at the end of the challenge.',
        rewardValue: '1st, 2nd, 3rd Place',
        ...CHALLENGE_TERMS,
      },
    ],
  },
];

/** A sketch of the set-up step that chooses which events earn rewards. No page shows it yet. */
@Component({ tag: 'portal-integration-step-two', styleUrl: 'portal-integration-step-two.css' })
export class PortalIntegrationStepTwo {
  /**
   * The value identifies a section within its accordion group, so it has to differ from section to
   * section.
   */
  render() {
    return (
      <ion-accordion-group multiple>
        {SECTIONS.map(({ value, header, events }) => (
          <ion-accordion value={value} toggleIcon="caret-down-circle" toggleIconSlot="end">
            <ion-item slot="header">
              <ion-label>{header}</ion-label>
            </ion-item>
            <div slot="content">
              {events.map((event) => (
                <reward-event-select {...event} />
              ))}
            </div>
          </ion-accordion>
        ))}
      </ion-accordion-group>
    );
  }
}
