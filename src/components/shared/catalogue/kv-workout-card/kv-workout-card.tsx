import { Component, Element, Event, type EventEmitter, Host, h, Prop, State, Watch } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { onLongPress } from '../../../../global/ui/long-press';
import { contentImageUrl } from '../../../../global/workouts/images';
import { LocalPicture, showStandInPicture } from '../../../../global/workouts/local-picture';

/** The badge of these data types counts minutes. */
const MINUTES_ICONS: Record<string, { name?: string; src?: string }> = {
  studioWorkouts: { name: 'videocam' },
  meditations: { src: '/assets/icons/workouts.svg' },
};

/** A picture with a name under it that leads to a piece of content. Without any property it is a placeholder. */
@Component({ tag: 'kv-workout-card', styleUrl: 'kv-workout-card.css' })
export class KvWorkoutCard {
  @Element() el!: HTMLKvWorkoutCardElement;

  /** Classes, meditations, lessons and assessments each have a badge of their own. */
  @Prop() dataType?: string;

  /** The collection in which the card stands, kept for the page. */
  @Prop() collectionSlug?: string;

  /** What a screen reader says of the picture. */
  @Prop() description?: string;

  /** The note under the name of a meditation or lesson. */
  @Prop() shortDescription?: string;

  /** Covers the picture with a lock. */
  @Prop() locked?: boolean;

  /** Covers the picture with a tick. */
  @Prop() completed?: boolean;

  /** The name under the picture. */
  @Prop() lowerLabel?: string;

  /** Address of the picture; goes before `workoutSlug`. */
  @Prop() image?: string;

  /** The workout whose picture is shown. */
  @Prop() workoutSlug?: string;

  /** Written across the picture. */
  @Prop() overlayTitle?: string;

  /** In the picture's upper left corner; nothing and 0 show no badge. */
  @Prop() badgeText?: string | number;

  /** Where a tap leads. */
  @Prop() href?: string;

  /** Tells of long presses. */
  @Prop() enableLongPress = false;

  /** The long press ticks the card: adds a check box that does the same for keyboard, mouse and screen reader. */
  @Prop() tickable = false;

  /** Called once, when the card has been drawn. */
  @Prop() componentReady?: () => void;

  @State() localImage?: string;

  /** The card was held for half a second, or its check box was used. */
  @Event() longPress!: EventEmitter<void>;

  private picture = new LocalPicture((address) => (this.localImage = address));
  private stopPress?: () => void;

  connectedCallback() {
    this.resolveImage();
    this.listenForPress();
  }

  componentDidLoad() {
    this.componentReady?.();
  }

  disconnectedCallback() {
    this.stopPress?.();
  }

  @Watch('image')
  @Watch('workoutSlug')
  resolveImage() {
    void this.picture.resolve(this.image || (this.workoutSlug && contentImageUrl(this.workoutSlug)));
  }

  @Watch('enableLongPress')
  listenForPress() {
    this.stopPress?.();
    this.stopPress = this.enableLongPress ? onLongPress(this.el, () => this.longPress.emit()) : undefined;
  }

  private tick = (click: MouseEvent) => {
    // Not a tap on the card, to which the page may listen.
    click.stopPropagation();
    this.longPress.emit();
  };

  private renderBadge() {
    if (!this.badgeText) return null;
    const icon = MINUTES_ICONS[this.dataType ?? ''];
    if (!icon) {
      return <span class={{ badge: true, 'kv-new-badge': this.dataType !== 'learningLibrary' }}>{this.badgeText}</span>;
    }
    return (
      <span class={{ badge: true, minutes: true, studio: this.dataType === 'studioWorkouts' }}>
        <ion-icon {...icon} aria-hidden="true" />
        {this.badgeText} {translate('MINS')}
      </span>
    );
  }

  private renderPicture() {
    const isAssessment = this.dataType === 'assessments';
    return (
      <span class={{ picture: true, 'ion-activatable': true, assessment: isAssessment }}>
        {this.localImage ? (
          <img
            key={this.localImage}
            // Before the address: a browser that knows the address first fetches at once.
            loading="lazy"
            decoding="async"
            draggable={false}
            src={this.localImage}
            alt={this.description ?? this.overlayTitle ?? ''}
            onError={showStandInPicture}
          />
        ) : (
          <span class="kv-skeleton image" />
        )}
        {this.overlayTitle && <span class="overlay-title">{this.overlayTitle}</span>}
        {(this.completed || this.locked) && (
          <span class="workout-completed-overlay">
            <ion-icon
              key={this.locked ? 'lock' : 'tick'}
              name={this.locked ? 'lock-closed' : 'checkmark-circle-outline'}
              aria-label={this.locked ? translate('CARD_LOCKED') : translate('CARD_DONE')}
            />
          </span>
        )}
        {this.renderBadge()}
        {isAssessment && (
          <span class="kv-assessment-badge">
            <ion-icon src="/assets/icons/doc-magic.svg" aria-hidden="true" />
          </span>
        )}
        <ion-ripple-effect />
      </span>
    );
  }

  render() {
    const hasNote = this.dataType === 'meditations' || this.dataType === 'learningLibrary';
    // The name comes first for a screen reader; the style puts the picture above it.
    const face = [
      <span class="label">{this.lowerLabel}</span>,
      hasNote && this.shortDescription && <span class="note">{this.shortDescription}</span>,
      this.renderPicture(),
    ];
    return (
      <Host>
        {this.href ? (
          <a class="face" href={this.href} draggable={false}>
            {face}
          </a>
        ) : this.locked ? (
          // Its tap goes to the page, which says why.
          <button class="face" type="button">
            {face}
          </button>
        ) : (
          <div class="face">{face}</div>
        )}
        {this.tickable && (
          <button
            class="tick"
            type="button"
            aria-pressed={String(!!this.completed)}
            aria-label={translate('MARK_AS_DONE', { name: this.lowerLabel })}
            onClick={this.tick}
          >
            <ion-icon name="checkmark" aria-hidden="true" />
          </button>
        )}
      </Host>
    );
  }
}
