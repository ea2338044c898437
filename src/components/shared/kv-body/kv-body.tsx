/*
 * Draws the front, the back or both sides of a body from path data, with muscles and care areas
 * that can be lit and tapped. The lists given by the page become records of flags, which the
 * render methods read to mark shapes as lit. A tap goes out as an event and changes no flag, so a
 * region lights up once the page passes a new list. Muscles and joints are switched on separately.
 */
import { Component, Event, type EventEmitter, Host, h, Prop, State, Watch } from '@stencil/core';
import { type CareArea, DEFAULT_CARE_AREAS } from '../../../global/body/care-areas';
import { defaultMuscles, type FocusArea, type Muscle } from '../../../global/body/muscles';
import { CARE_AREA_NAMES, FOCUS_AREA_NAMES } from '../../../global/body/region-names';
import { translate } from '../../../global/translations/translate';
import { BACK_VIEW } from './back-view';
import { type BodyView, LIMB_JOINTS, MIRROR } from './body-view';
import { FRONT_VIEW } from './front-view';

/** The whole arm is chosen and named together. */
const focusAreaOf = (muscle: Muscle): FocusArea => (muscle === 'arms' ? 'biceps' : muscle);

/**
 * Makes flags from keys: ['abs'] becomes { abs: true }. A missing list gives no flags.
 */
const lit = (keys?: string[] | null) => Object.fromEntries((keys ?? []).map((key) => [key, true]));

/** A human figure whose muscles and joints light up and can be tapped. What is lit, the page decides. */
@Component({ tag: 'kv-body', styleUrl: 'kv-body.css' })
export class KvBody {
  /** Muscles to light. */
  @Prop() bodyParts?: string[] = [];

  /** Joints and areas of the back to light. */
  @Prop() careAreas?: string[] = [];

  /** "front", "back" or "both". */
  @Prop() side = 'front';

  /** Keeps the muscles active while none is lit. */
  @Prop() showMuscles = false;

  /** Shows the joints while none is lit. */
  @Prop() showJoints = false;

  @State() muscles: Record<string, boolean> = defaultMuscles;

  @State() joints: Record<string, boolean> = DEFAULT_CARE_AREAS;

  /**
   * Carries the focus area and not the single muscle, so a tap on a shape of "arms" reports
   * "biceps".
   */
  @Event() kvTapMuscle!: EventEmitter<{ value: FocusArea }>;

  @Event() kvTapJoint!: EventEmitter<{ value: CareArea }>;

  /**
   * Watchers run on later changes and not for the first values, so both records are filled here
   * before the first render.
   */
  componentWillLoad() {
    this.lightMuscles();
    this.lightJoints();
  }

  @Watch('bodyParts')
  lightMuscles() {
    // The spread makes a new object, which triggers the redraw and keeps the shared defaults
    // unchanged. The page has to pass a new array too, as a change inside the old one isn't
    // noticed.
    this.muscles = { ...defaultMuscles, ...lit(this.bodyParts) };
    // Biceps stand for the whole arm, so ['biceps'] lights both keys while ['arms'] lights one.
    // Writing into the new object is enough, because the assignment above has already asked for a
    // redraw that comes later.
    if (this.muscles.biceps) this.muscles.arms = true;
  }

  @Watch('careAreas')
  lightJoints() {
    this.joints = { ...DEFAULT_CARE_AREAS, ...lit(this.careAreas) };
  }

  private renderButton(name: string, isLit: boolean, tap: () => void, shapes: unknown) {
    const pressKey = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      // Keeps the space bar from scrolling the page.
      event.preventDefault();
      tap();
    };
    // The pressed state is written as text because a plain false would leave the attribute out.
    return (
      // biome-ignore lint/a11y/useSemanticElements: a drawing can't hold the page's own buttons
      <g role="button" tabindex={0} aria-label={name} aria-pressed={String(isLit)} onClick={tap} onKeyDown={pressKey}>
        {shapes}
      </g>
    );
  }

  /**
   * Draws the left paths, the same paths mirrored, then those across the middle. The mirror turns
   * x into 155 - x, so 37.5 lands at 117.5. The flag is that of the muscle itself, not of its
   * focus area.
   */
  private renderMuscle(muscle: Muscle, view: BodyView) {
    const draw = (path: string) => <path class={{ muscle: true, 'is-lit': this.muscles[muscle] }} d={path} />;
    const left = view.leftMuscles[muscle] ?? [];
    return [left.map(draw), <g transform={MIRROR}>{left.map(draw)}</g>, view.middleMuscles[muscle]?.map(draw)];
  }

  /**
   * Groups muscles by focus area, so "arms" and "biceps" share one button. The keys of leftMuscles
   * decide what is drawn and in which order; a muscle listed in middleMuscles alone would not
   * appear.
   */
  private renderMuscles(view: BodyView, areActive: boolean) {
    const muscles = Object.keys(view.leftMuscles) as Muscle[];
    return [...new Set(muscles.map(focusAreaOf))].map((area) => {
      const shapes = muscles
        .filter((muscle) => focusAreaOf(muscle) === area)
        .map((muscle) => this.renderMuscle(muscle, view));
      // Without a button around them the shapes can be neither tapped nor focused.
      if (!areActive) return shapes;
      const tap = () => this.kvTapMuscle.emit({ value: area });
      return this.renderButton(FOCUS_AREA_NAMES[area](), this.muscles[area], tap, shapes);
    });
  }

  private renderCareArea(careArea: CareArea, draw: (className: Record<string, boolean>) => unknown) {
    const isLit = this.joints[careArea];
    const tap = () => this.kvTapJoint.emit({ value: careArea });
    return this.renderButton(CARE_AREA_NAMES[careArea](), isLit, tap, draw({ joint: true, 'is-lit': isLit }));
  }

  /**
   * SVG paints in document order: the body's outline covers the muscles and care areas, and the
   * limb joints lie on top. A view with nothing active is hidden from screen readers.
   */
  private renderView(name: string, view: BodyView, hasMuscles: boolean, hasJoints: boolean) {
    const areas = Object.entries(view.careAreas) as [CareArea, { path: string; isMirrored?: boolean }][];
    const description = hasMuscles || hasJoints ? { role: 'group', 'aria-label': name } : { 'aria-hidden': 'true' };
    return (
      // biome-ignore lint/a11y/noSvgWithoutTitle: it has a label; a title would pop up under the pointer
      <svg viewBox="0 0 155 390" {...description}>
        <g class="muscles">{this.renderMuscles(view, hasMuscles)}</g>
        <path class="outline" d={view.head} />
        {hasJoints &&
          areas.map(([careArea, { path, isMirrored }]) =>
            this.renderCareArea(careArea, (className) => (
              <path class={className} d={path} transform={isMirrored ? MIRROR : undefined} />
            )),
          )}
        <path class="outline" d={view.body} />
        {hasJoints &&
          LIMB_JOINTS.map(({ careArea, x, y, radius }) =>
            this.renderCareArea(careArea, (className) => <circle class={className} cx={x} cy={y} r={radius} />),
          )}
      </svg>
    );
  }

  render() {
    const { side } = this;
    // An empty list switches the muscles off unless showMuscles is set. A missing list has no
    // length, which differs from 0, so they stay active with none lit. The joints follow the same
    // rule.
    const hasMuscles = this.showMuscles || this.bodyParts?.length !== 0;
    const hasJoints = this.showJoints || this.careAreas?.length !== 0;
    return (
      <Host class={{ 'hide-muscles': !hasMuscles, 'hide-joints': !hasJoints }}>
        {(side === 'front' || side === 'both') &&
          this.renderView(translate('FRONT'), FRONT_VIEW, hasMuscles, hasJoints)}
        {(side === 'back' || side === 'both') &&
          this.renderView(translate('BACK_SIDE'), BACK_VIEW, hasMuscles, hasJoints)}
      </Host>
    );
  }
}
