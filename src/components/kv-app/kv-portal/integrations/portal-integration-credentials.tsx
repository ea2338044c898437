/*
 * Collects a reward platform's credentials and saves them to the organisation, in one step that is
 * either open or completed. The platform's description supplies the input fields and texts; what
 * is typed gathers in entered under the names of the fields. A confirmed write empties entered and
 * completes the step, and the update button opens it again with nothing filled in.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { deployment } from '../../../../global/deployment/deployment';
import type { RewardCredentials } from '../../../../global/organizations/organization';
import { saveOrganization } from '../../../../global/organizations/organizations';
import { translate } from '../../../../global/translations/translate';
import { whileLoading } from '../../../../global/ui/loading';
import { submitting } from '../../../shared/inputs/form/form';
import { type RewardPlatform, type RewardPlatformId, rewardPlatforms } from './reward-platforms';

/** The step in which an administrator enters a reward platform's credentials. Stored ones are never shown. */
@Component({ tag: 'portal-integration-credentials', styleUrl: 'portal-integration-credentials.css' })
export class PortalIntegrationCredentials {
  @Prop() orgId!: string;

  @Prop() platform!: RewardPlatformId;

  /**
   * Replaced by a new object at each input and never changed in place; handleConnect relies on
   * this to notice later typing.
   */
  @State() entered: RewardCredentials = {};
  @State() stepCompleted = false;

  private handleConnect = submitting(() => {
    const { orgId, entered } = this;
    // Offline that may be long after the page has gone on, and other credentials stand there by then.
    const onWritten = () => {
      // Compares the objects themselves, not their contents: one more keystroke after sending
      // makes a new object, and the late confirmation then neither wipes it nor completes the
      // step.
      if (this.entered !== entered) return;
      this.entered = {};
      this.stepCompleted = true;
    };
    return whileLoading(() => saveOrganization(orgId, entered, { onWritten }));
  });

  /**
   * Connecting needs a non-empty value for each field: of two entries with one filled in, the
   * button stays disabled. After an update all fields must be entered again, because entered was
   * emptied.
   */
  private renderStepOne({ entries, texts }: RewardPlatform) {
    return [
      entries.map(({ field, description, placeholder, isSecret }) => (
        <reward-event-input
          key={field}
          eventDescription={description}
          placeholder={placeholder}
          masked={isSecret}
          onInputValueChanged={({ detail }) => (this.entered = { ...this.entered, [field]: detail })}
        />
      )),
      <ion-button
        key="connect"
        disabled={entries.some(({ field }) => !this.entered[field])}
        onClick={this.handleConnect}
      >
        {texts.connect}
      </ion-button>,
    ];
  }

  /**
   * Updating only switches the view back; what is stored stays until new credentials are saved.
   */
  private renderStepCompleted({ texts }: RewardPlatform) {
    return [
      <p key="completed" class="ion-no-margin" role="status">
        {texts.completed}
      </p>,
      <ion-button key="update" fill="outline" onClick={() => (this.stepCompleted = false)}>
        {texts.update}
      </ion-button>,
    ];
  }

  render() {
    const platform = rewardPlatforms()[this.platform];
    return (
      <ion-accordion-group multiple value={FIRST_SECTION}>
        <ion-accordion value="first">
          <ion-item slot="header" lines="none">
            <span slot="start">
              {this.stepCompleted ? (
                <ion-icon name="checkmark-circle" color="primary" size="large" aria-hidden="true" />
              ) : (
                <portal-integration-step-button step={1} />
              )}
            </span>
            <ion-label>{this.stepCompleted ? translate('SUCCESS_CONNECT') : platform.texts.step}</ion-label>
          </ion-item>
          <div slot="content" class="step">
            <a href={deployment.productPages.rewardPlatformHelp[this.platform]} target="_blank" rel="noopener">
              {platform.texts.help}
              <ion-icon name="open-outline" aria-hidden="true" />
            </a>
            {this.stepCompleted ? this.renderStepCompleted(platform) : this.renderStepOne(platform)}
          </div>
        </ion-accordion>
      </ion-accordion-group>
    );
  }
}

/**
 * One array shared by all renders. A new one each time would count as a changed value and could
 * open a section that the user has closed. It may stand below the class because it is read only
 * when rendering.
 */
const FIRST_SECTION = ['first'];
