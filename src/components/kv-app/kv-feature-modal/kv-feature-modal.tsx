/*
 * Shows a set of announcements one at a time and closes the modal after the last. A single index
 * decides everything: the classes of slides and backgrounds, which slide is hidden from screen
 * readers, the filled dot and what the footer button does. Swipes, dots and that button only
 * change the index, and the next render follows from it. The swipe gesture lives as long as one
 * connection to the page and is made anew with the next.
 */
import type { Gesture } from '@ionic/core';
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { createSwipeGesture } from '../../../global/ui/swipe-gesture';
import type { FeatureAnnouncement } from '../../../global/user-doc/feature-announcements';

/** What is new in a release, slide by slide. The opener keeps note of who has seen it. */
@Component({ tag: 'kv-feature-modal', styleUrl: 'kv-feature-modal.css' })
export class KvFeatureModal {
  @Element() el!: HTMLElement;

  /** One for each slide. */
  @Prop() features: FeatureAnnouncement[] = [];

  @State() activeIndex = 0;

  private swipe?: Gesture;

  // Not when it loads: the UI kit may move a modal's content, which ends the gesture.
  async connectedCallback() {
    // Making the gesture takes time, and the element can leave the page or move meanwhile. Hence
    // the checks after this line.
    const swipe = await createSwipeGesture(this.el, this.prevSlide, this.nextSlide);
    // After a quick move two calls may be waiting here. The one that finishes later ends the
    // gesture that the earlier one stored, so two never listen together.
    this.swipe?.destroy();
    this.swipe = swipe;
    // The modal may have been closed while the gesture was made.
    if (this.el.isConnected) swipe.enable();
    else swipe.destroy();
  }

  disconnectedCallback() {
    // There may be no gesture yet if it is still being made; connectedCallback then destroys it on
    // arrival.
    this.swipe?.destroy();
  }

  /**
   * An arrow function, as it is handed over as a callback and needs its `this`. A swipe back on
   * the first slide changes nothing.
   */
  private prevSlide = () => {
    if (this.activeIndex > 0) this.activeIndex -= 1;
  };

  private nextSlide = () => {
    if (!this.isLast()) this.activeIndex += 1;
  };

  /**
   * With three slides this holds from index 2. With none it compares 0 >= -1 and holds too, so an
   * empty modal can still be finished.
   */
  private isLast = () => this.activeIndex >= this.features.length - 1;

  private closeModal = () => closeModal(this.el);

  /** Coming slides wait on the right, those that were seen lie on the left. */
  private slideState = (index: number) => ({
    entering: index > this.activeIndex,
    leaving: index < this.activeIndex,
  });

  /**
   * Backgrounds and slides take their classes from the same index: at index 1 of three, number 0
   * is leaving, 1 has neither class and 2 is entering.
   */
  render() {
    return (
      <Host>
        <div class="backgrounds" aria-hidden="true">
          {this.features.map(({ backgroundImage }, i) => (
            <div class={{ background: true, ...this.slideState(i) }}>
              {backgroundImage && <img src={backgroundImage} alt="" />}
            </div>
          ))}
        </div>

        <ion-header translucent class="ion-no-border">
          <ion-toolbar>
            <ion-buttons slot="start">
              <ion-button fill="clear" aria-label={translate('CLOSE')} onClick={this.closeModal}>
                <ion-icon slot="icon-only" name="close" aria-hidden="true" />
              </ion-button>
            </ion-buttons>
            <ion-title>
              <kv-logo color="#FFF" />
            </ion-title>
            <span slot="end" class="kv-new-badge">
              {translate('NEW')}
            </span>
          </ion-toolbar>
        </ion-header>

        <ion-content scrollY={false}>
          <div class="slides" aria-live="polite">
            {this.features.map(({ title, subtitle, featureImage }, i) => (
              <section class={{ slide: true, ...this.slideState(i) }} aria-hidden={String(i !== this.activeIndex)}>
                {title && <h1>{title}</h1>}
                {subtitle && <p>{subtitle}</p>}
                {featureImage && (
                  <div class="feature-image">
                    <img src={featureImage} alt="" draggable={false} />
                  </div>
                )}
              </section>
            ))}
          </div>
        </ion-content>

        <ion-footer class="footer-cta no-animation ion-no-border">
          <div class="dots">
            {this.features.map((_feature, i) => (
              <ion-button
                fill="clear"
                size="small"
                aria-label={`${i + 1} / ${this.features.length}`}
                aria-current={i === this.activeIndex ? 'true' : undefined}
                onClick={() => {
                  // A dot may skip slides. Those in between change from entering to leaving in the
                  // same render.
                  this.activeIndex = i;
                }}
              >
                <ion-icon
                  slot="icon-only"
                  color="primary"
                  name={i === this.activeIndex ? 'ellipse' : 'ellipse-outline'}
                  aria-hidden="true"
                />
              </ion-button>
            ))}
          </div>
          <ion-button expand="block" onClick={this.isLast() ? this.closeModal : this.nextSlide}>
            {translate(this.isLast() ? 'FINISH_FEATURE' : 'NEXT_FEATURE')}
          </ion-button>
        </ion-footer>
      </Host>
    );
  }
}
