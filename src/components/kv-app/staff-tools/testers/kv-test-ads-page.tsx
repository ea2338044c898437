/*
 * Previews a paywall ad together with its JSON. The segment picks the source: the running
 * experiment's ad, followed through the app store, or one built from the form's texts and stars.
 * Either goes through getPaywallAd with the chosen gender and language, and that one result feeds
 * both the slide and the JSON. The sources are held in separate state, so a half-written ad
 * survives a look at the current one.
 */
import { Component, h, State } from '@stencil/core';
import { getPaywallAd, type PaywallAd } from '../../../../global/paywall/paywall-ad';
import { SUPPORTED_LANGUAGES } from '../../../../global/translations/languages';
import { translate } from '../../../../global/translations/translate';
import { integerRange } from '../../../../global/utils/lists';
import { appStore } from '../../../../stores/app-store';
import { renderPaywallAdSlide } from '../../../pages/kv-subscribe-page/ad-slide';
import { FormSection, SelectField, TextField } from '../../../shared/inputs/form/form';
import { renderToolPage } from '../tool-page';
import { JsonBox } from './tester-fields';

/**
 * Each pair is a value and its label, here the same string.
 */
const GENDERS = ['FEMALE', 'MALE', 'UNKNOWN'].map((gender) => [gender, gender] as const);
/**
 * The value stays a number, so the state set from it needs no parsing.
 */
const UP_TO_FIVE = integerRange(0, 5).map((count) => [count, String(count)] as const);

/**
 * Kept flat so that renderText can edit any of them by key; getAdToDisplay nests the parts of the
 * review later.
 */
const BLANK_TEXTS = {
  heading: '',
  subheading: '',
  img: '',
  imgText: '',
  review: '',
  reviewName: '',
  reviewSubtext: '',
};

/** Shows the paywall's ad, that of the running experiment or one composed here, as a chosen member would get it. */
@Component({
  tag: 'kv-test-ads-page',
  styleUrls: ['../../../shared/inputs/form/form.css', '../../../pages/kv-subscribe-page/ad-slide.css', 'testers.css'],
})
export class KvTestAdsPage {
  @State() activeSegment = 'currentExperiment';
  /**
   * Written by the store subscription, not by the form.
   */
  @State() kavoraAd: PaywallAd | null = null;
  @State() gender = 'FEMALE';
  @State() language = 'en';
  @State() freeWorkoutsLeft = 1;
  /**
   * Starts as the shared constant itself, so an edit must replace the object and not write into
   * it.
   */
  @State() texts = BLANK_TEXTS;
  @State() reviewStars = 5;

  private unsubscribe?: () => void;

  connectedCallback() {
    // The function returned here is kept because disconnecting has to call it to end the
    // subscription.
    this.unsubscribe = appStore.mapStateToProps(this, ({ experiments }) => ({ kavoraAd: experiments.kavoraAd }));
  }

  disconnectedCallback() {
    this.unsubscribe?.();
  }

  private getAdToDisplay(): PaywallAd {
    // The rest pattern leaves heading, subheading, img and imgText for the top level, while
    // reviewName and reviewSubtext become name and subtext inside review. With 5 stars and the
    // review "Great", the ad holds stars 5 and review "Great" in its nested review object.
    const { review, reviewName: name, reviewSubtext: subtext, ...texts } = this.texts;
    return { id: 'INSERT_UNIQUE_ID_HERE', ...texts, review: { stars: this.reviewStars, review, name, subtext } };
  }

  private renderText(label: string, field: keyof typeof BLANK_TEXTS) {
    return (
      <TextField
        label={label}
        value={this.texts[field]}
        onInput={(text) => (this.texts = { ...this.texts, [field]: text })}
      />
    );
  }

  private renderCustomAd() {
    return (
      <FormSection title="Custom Ad">
        {this.renderText('Heading', 'heading')}
        {this.renderText('SubHeading', 'subheading')}
        {this.renderText('Image URL', 'img')}
        {this.renderText('Image Text', 'imgText')}
        <SelectField
          label="Review Stars"
          value={this.reviewStars}
          options={UP_TO_FIVE}
          onChange={(stars) => (this.reviewStars = stars)}
        />
        {this.renderText('Review Review', 'review')}
        {this.renderText('Review Name', 'reviewName')}
        {this.renderText('Review Subtext', 'reviewSubtext')}
      </FormSection>
    );
  }

  /**
   * By its type the event's value need not be a string, hence the conversion before it is stored.
   */
  private renderSegments() {
    return (
      <ion-toolbar>
        <ion-segment
          value={this.activeSegment}
          onIonChange={({ detail }) => (this.activeSegment = String(detail.value))}
        >
          <ion-segment-button value="custom">Custom</ion-segment-button>
          <ion-segment-button value="currentExperiment">Current</ion-segment-button>
        </ion-segment>
      </ion-toolbar>
    );
  }

  render() {
    const isCustom = this.activeSegment === 'custom';
    // Worked out at each render, so a change of text, gender or language shows at once.
    const ad = getPaywallAd(isCustom ? this.getAdToDisplay() : this.kavoraAd, this.gender, this.language);
    // The number of free workouts goes to the slide alone; the JSON does not change with it.
    const content = [
      <FormSection>
        <SelectField
          label="Gender"
          value={this.gender}
          options={GENDERS}
          onChange={(gender) => (this.gender = gender)}
        />
        <SelectField<string>
          label="Language"
          value={this.language}
          options={SUPPORTED_LANGUAGES.map((code) => [code, translate(code)])}
          onChange={(language) => (this.language = language)}
        />
        <SelectField
          label="Free Workouts Left"
          value={this.freeWorkoutsLeft}
          options={UP_TO_FIVE}
          onChange={(count) => (this.freeWorkoutsLeft = count)}
        />
      </FormSection>,
      isCustom && this.renderCustomAd(),
      <div class="paywall">{renderPaywallAdSlide(ad, this.freeWorkoutsLeft)}</div>,
      <JsonBox record={ad} />,
    ];
    return renderToolPage('Test Ad', content, this.renderSegments());
  }
}
