import { Component, Element, Event, type EventEmitter, Host, h, Prop, State, Watch } from '@stencil/core';
import { CIRCUMFERENCE, dashOffset, dialValue, filledShare, labelSize, RADIUS, secondsAsClock, textSize } from './ring';

/** How long a ring that starts anew stays hidden, and how long it takes to come back. */
const HIDDEN_MS = 100;
const FADE_MS = 350;

/** A count-down or progress ring with a number in its middle; with input enabled, a dial to set that number. */
@Component({ tag: 'kv-progress-arc', styleUrl: 'kv-progress-arc.css' })
export class KvProgressArc {
  @Element() el!: HTMLKvProgressArcElement;

  /** Lets the member drag a handle along the ring or type a number. */
  @Prop() enableInput = false;

  /** "minutes" shows the value, given in seconds, as a clock. */
  @Prop() format = 'seconds';

  /** Shows a sweep in place of progress. */
  @Prop() loading = false;

  /** Seconds, minutes, rounds or repetitions. The dial changes it itself. */
  @Prop({ mutable: true }) value?: number;

  /** The value of a full ring. */
  @Prop() maxValue?: number;

  /** Colour of the ring and the number. */
  @Prop() color = '#FF8614';

  /** Text under the number. */
  @Prop() label?: string;

  @Prop() backgroundStrokeWidth = 1;

  @Prop() mainStrokeWidth = 2;

  /** A change to true lets the ring reappear in its new state in place of sweeping back. */
  @Prop() resetTimer = false;

  /** The two steps of a reset: the ring is hidden, then it fades in. */
  @State() addingResetClass = false;

  @State() resetClassAdded = false;

  /** A drag is under way. */
  @State() isMouseMove = false;

  /** A drag ended; typed numbers arrive as the field's own event of the same name. */
  @Event() kvChange!: EventEmitter<{ value: number }>;

  private resetStep?: ReturnType<typeof setTimeout>;

  disconnectedCallback() {
    this.endReset();
    this.stopDrag();
  }

  @Watch('resetTimer')
  fadeIn() {
    if (!this.resetTimer) return;
    this.endReset();
    this.addingResetClass = true;
    this.resetStep = setTimeout(() => {
      this.resetClassAdded = true;
      this.resetStep = setTimeout(() => this.endReset(), FADE_MS);
    }, HIDDEN_MS);
  }

  private endReset() {
    clearTimeout(this.resetStep);
    this.addingResetClass = false;
    this.resetClassAdded = false;
  }

  private startDrag = (event: PointerEvent) => {
    if (!this.enableInput || event.button !== 0) return;
    event.preventDefault();
    this.isMouseMove = true;
    this.drag(event);
    window.addEventListener('pointermove', this.drag);
    window.addEventListener('pointerup', this.endDrag);
    window.addEventListener('pointercancel', this.endDrag);
  };

  private drag = (event: PointerEvent) => {
    const { left, top, width } = (this.el.querySelector('svg') as SVGSVGElement).getBoundingClientRect();
    this.value = dialValue(event.clientX - left, event.clientY - top, width, this.maxValue ?? 0);
  };

  private endDrag = () => {
    this.stopDrag();
    this.kvChange.emit({ value: this.value ?? 0 });
  };

  private stopDrag() {
    this.isMouseMove = false;
    window.removeEventListener('pointermove', this.drag);
    window.removeEventListener('pointerup', this.endDrag);
    window.removeEventListener('pointercancel', this.endDrag);
  }

  private takeTypedNumber = (event: CustomEvent<{ value: number }>) => {
    this.value = event.detail.value;
  };

  private get text() {
    const { format, value } = this;
    if (value === undefined || value === null) return '';
    return format === 'minutes' ? secondsAsClock(value) : String(value);
  }

  private renderNumber() {
    const { text, value = 0 } = this;
    if (this.enableInput || !text) return;
    const { fontSize, y } = textSize(text, Boolean(this.label));
    // A leading 1 is narrow, so the number looks centred a little further left.
    const x = value > 9 && value < 20 ? '48%' : '50%';
    return (
      <text class="number" x={x} y={y} font-size={fontSize} fill={this.color}>
        {text}
      </text>
    );
  }

  private renderHandle() {
    const degrees = filledShare(this.value, this.maxValue) * 360 - 90;
    return (
      <circle
        class="handle"
        cx="30"
        cy="30"
        r="4.3"
        style={{ transform: `rotate(${degrees}deg) translateX(${RADIUS}px)` }}
      />
    );
  }

  render() {
    const { color, enableInput, label, loading, value } = this;
    const ring = { cx: '30', cy: '30', r: String(RADIUS) };
    return (
      <Host
        class={{
          'is-dial': enableInput,
          'is-dragging': this.isMouseMove,
          'is-reset': this.addingResetClass && !this.resetClassAdded,
          'is-appearing': this.resetClassAdded,
        }}
      >
        <svg
          viewBox="0 0 60 60"
          role="img"
          aria-label={[this.text, label].join(' ').trim()}
          // A ring without figures says nothing.
          aria-hidden={this.text || label ? undefined : 'true'}
          aria-busy={String(loading)}
          onPointerDown={this.startDrag}
        >
          <circle class="background" {...ring} stroke-width={this.backgroundStrokeWidth} />
          {this.renderNumber()}
          {label && (
            <text class="label" x="50%" y="78%" font-size={enableInput ? 4.5 : labelSize(label)}>
              {label}
            </text>
          )}
          <circle
            class="progress"
            {...ring}
            stroke={color}
            stroke-width={this.mainStrokeWidth}
            stroke-dasharray={CIRCUMFERENCE}
            stroke-dashoffset={loading ? CIRCUMFERENCE : dashOffset(value, this.maxValue)}
          />
          {loading && (
            <circle
              class="loading"
              {...ring}
              stroke={color}
              stroke-width={this.mainStrokeWidth}
              stroke-dasharray={CIRCUMFERENCE}
            />
          )}
          {enableInput && !loading && this.renderHandle()}
        </svg>
        {enableInput && (
          <kv-number-input
            class={{ 'is-long': (value ?? 0) > 99 }}
            label={label}
            value={value}
            onKvChange={this.takeTypedNumber}
          />
        )}
      </Host>
    );
  }
}
