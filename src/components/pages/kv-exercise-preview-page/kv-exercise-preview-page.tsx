/*
 * Looks up one exercise by its slug in kvApi and renders it, with parts left out according to the
 * props. A load sets the page meta, resolves the media addresses and then stores the exercise,
 * which triggers the render; an unknown slug ends it early. Loads run before the first render,
 * when the slug changes and when the content is refreshed. Tapping an easier or harder exercise
 * opens it in the surrounding nav or by its route.
 */
import { Component, Element, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { toggleShowPreviewPanel } from '../../../actions/workout-player';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import { isSignInKnown } from '../../../global/auth/sign-in-known';
import type { FocusArea } from '../../../global/body/muscles';
import { FOCUS_AREA_NAMES } from '../../../global/body/region-names';
import { resolveLocalMediaUrl } from '../../../global/cloud/device-services';
import { kvApi } from '../../../global/content/content-client';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { goTo, pushPage } from '../../../global/routing/go-to';
import { updatePageMeta } from '../../../global/routing/page-meta';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { prefersReducedMotion } from '../../../global/ui/reduced-motion';
import { exerciseImageUrl, exerciseVideoUrl } from '../../../global/workouts/images';
import type { ContentExercise } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderBackButton, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderShareButton } from '../../shared/page-frames/picture-page/picture-page';
import { ExerciseDetails } from './exercise-details';

/** The rests of a workout are exercises too, which train nothing. */
const RESTS = ['break', 'rest-break-kids'];

/**
 * Keeps the order of the slugs and drops those without an exercise, as flatMap flattens the empty
 * array away. While kvApi.exercises is not set, each slug counts as missing; undefined slugs give
 * an empty list.
 */
const findExercises = (slugs: string[] = []) => slugs.flatMap((slug) => kvApi.exercises?.get(slug) ?? []);

/** One exercise: how it looks, what it trains, and its easier and harder kin. A page, a modal or a panel. */
@Component({ tag: 'kv-exercise-preview-page', styleUrl: 'kv-exercise-preview-page.css' })
export class KvExercisePreviewPage {
  @Element() el!: HTMLElement;

  /** The exercise to show. */
  @Prop() exerciseSlug!: string;

  /** Leaves the video out, where the player shows it already. */
  @Prop() hideVideoPreview = false;

  /** Stands beside the player, and leads nowhere. */
  @Prop() sidePanel = false;

  /** Is the root of a modal of its own, or was opened from one that is. */
  @Prop() standalone = false;

  @State() exercise?: ContentExercise & { image?: string; video?: string };
  /**
   * Kept apart from an empty exercise, which may also mean that the first load is not finished.
   */
  @State() isUnknown = false;
  @State() isVisitor = false;
  /**
   * Set by the play and pause events of the video and not by the button, so it is also right when
   * autoplay starts or the browser stops playback.
   */
  @State() isPlaying = false;

  toggleShowPreviewPanel!: Dispatched<typeof toggleShowPreviewPanel>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { toggleShowPreviewPanel });
    // A visitor is someone known not to be signed in. While isSignInKnown gives false the sign-in
    // footer stays away, so members do not see it flash.
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      isVisitor: !auth.isAuthenticated && isSignInKnown(auth),
    }));
  }

  /**
   * A Stencil watcher does not run for the initial value of a prop, so the first load must be
   * started here.
   */
  componentWillLoad() {
    return this.loadExercise();
  }

  /**
   * Runs once per element: when the slug changes later, as it can beside the player, no further
   * view is tracked.
   */
  componentDidLoad() {
    trackEvent(AnalyticsEvent.viewed_exercise_preview, { exercise_slug: this.exerciseSlug });
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('exerciseSlug')
  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadExercise() {
    // Remembered because the prop may change during the await below; the result is stored only if
    // both still agree.
    const slug = this.exerciseSlug;
    const [exercise] = findExercises([slug]);
    this.isUnknown = !exercise;
    if (!exercise) {
      this.exercise = undefined;
      return;
    }

    updatePageMeta(this.el, {
      href: location.href,
      title: exercise.name,
      description: `Kavora | ${exercise.name}`,
      keywords: [...(exercise.bodyPart ?? []), ...(exercise.aliases ?? [])],
      image: exerciseImageUrl(slug),
      imageAlt: exercise.name,
    });
    // Both addresses resolve side by side, and each falls back to its own original url: a local
    // image can go with a remote video. Meanwhile an exercise already shown stays in place.
    const [image, video] = await Promise.all(
      [exerciseImageUrl(slug), exerciseVideoUrl(slug)].map(async (url) => (await resolveLocalMediaUrl(url)) ?? url),
    );
    // Beside the player, the workout may have moved on meanwhile.
    if (slug === this.exerciseSlug) this.exercise = { ...exercise, image, video };
  }

  /**
   * Inside an ion-nav the variant is pushed as a new page, and standalone is passed on so that it
   * too gets the close button. Elsewhere the route changes.
   */
  private openVariant(exerciseSlug: string) {
    if (this.el.closest('ion-nav'))
      void pushPage(this.el, 'kv-exercise-preview-page', { exerciseSlug, standalone: this.standalone });
    else void goTo(`/exercise-library/${exerciseSlug}`);
  }

  render() {
    const { exercise } = this;
    // A rest loses the details and the focus areas but can keep its video and description. With no
    // exercise yet, the empty string matches neither entry.
    const isRest = RESTS.includes(exercise?.slug ?? '');
    return (
      <Host class={{ 'side-panel': this.sidePanel }}>
        {this.renderHeader()}
        <ion-content>
          {exercise && (
            <div class="column">
              <div class="overview">
                {!this.hideVideoPreview && this.renderVideo()}
                {!isRest && <ExerciseDetails exercise={exercise} />}
              </div>
              {!isRest && this.renderFocusAreas(exercise)}
              {exercise.description && kvApi.language === 'en' && (
                <section>
                  <h2>{translate('INSTRUCTIONS')}</h2>
                  <p class="instructions">{exercise.description}</p>
                </section>
              )}
              {this.renderVariants(
                translate('MAKE_EASIER', { exerciseName: exercise.name }),
                exercise.regressionExercises,
              )}
              {this.renderVariants(
                translate('MAKE_HARDER', { exerciseName: exercise.name }),
                exercise.progressionExercises,
              )}
            </div>
          )}
          {this.isUnknown && !this.sidePanel && (
            <kv-zero-state labelText={translate('EXERCISE_NOT_AVAILABLE')} namesPage />
          )}
        </ion-content>
        {this.isVisitor && (
          <ion-footer class="footer-cta">
            <p innerHTML={sanitizeHtml(translate('EXERCISE_SIGN_UP_PROMPT'))} />
            <ion-button href="/onboarding/profile" onClick={() => closeModal(this.el)}>
              {translate('SIGN_IN')}
            </ion-button>
          </ion-footer>
        )}
      </Host>
    );
  }

  /**
   * The close button of the side panel turns the panel off in the store, while that of a
   * standalone page closes its modal. The share button waits for a name, so an unknown exercise
   * offers none.
   */
  private renderHeader() {
    const name = this.exercise?.name;
    return (
      <ion-header>
        <ion-toolbar>
          {!this.sidePanel && (
            <ion-buttons slot="start">
              {renderBackButton(this.standalone ? undefined : '/exercise-library')}
              {this.standalone && (
                <ion-button class="close" onClick={() => closeModal(this.el)}>
                  {translate('CLOSE')}
                </ion-button>
              )}
            </ion-buttons>
          )}
          <ion-title>{name}</ion-title>
          <ion-buttons slot="end">
            {this.sidePanel
              ? renderIconButton('close', translate('CLOSE'), () => this.toggleShowPreviewPanel(false))
              : name &&
                renderShareButton(`/exercise-library/${this.exerciseSlug}`, name, translate('EXERCISE_LIBRARY'))}
          </ion-buttons>
        </ion-toolbar>
      </ion-header>
    );
  }

  /**
   * The address serves as key, so another video gets a new element rather than a changed src on
   * the old one.
   */
  private renderVideo() {
    const { image, video } = this.exercise ?? {};
    const { isPlaying } = this;
    return (
      <div class="clip" key="clip">
        <video
          id="workout-video"
          key={video}
          poster={image}
          src={video}
          muted
          loop
          autoplay={!prefersReducedMotion()}
          playsinline
          onPlay={() => (this.isPlaying = true)}
          onPause={() => (this.isPlaying = false)}
        >
          Your browser does not support HTML5 video.
        </video>
        <button type="button" aria-label={translate(isPlaying ? 'PAUSE' : 'PLAY')} onClick={this.playOrPause}>
          <ion-icon name={isPlaying ? 'pause' : 'play'} aria-hidden="true" />
        </button>
      </div>
    );
  }

  private playOrPause = () => {
    const video = this.el.querySelector('video');
    // play() returns a promise that rejects when the browser refuses or a pause interrupts it. The
    // catch keeps that from surfacing as an unhandled rejection.
    if (this.isPlaying) video?.pause();
    else void video?.play().catch(() => {});
  };

  private renderFocusAreas({ bodyPart = [], careArea }: ContentExercise) {
    // Parts without an entry in FOCUS_AREA_NAMES yield no chip, though kv-body still receives
    // them.
    const names = bodyPart.flatMap((part) => FOCUS_AREA_NAMES[part as FocusArea]?.() ?? []);
    return (
      <section class="focus-areas">
        <h2>{translate('FOCUS_AREAS')}</h2>
        {/* Only a picture here: the chips say the same in words. */}
        <kv-body side="both" bodyParts={bodyPart} careAreas={careArea} inert />
        <ul>
          {names.map((name) => (
            <li>{name}</li>
          ))}
        </ul>
      </section>
    );
  }

  private renderVariants(heading: string, slugs?: string[]) {
    // The slugs may be undefined or all unknown; either way the heading is left out with the list.
    // In the side panel the cards stay visible but disabled.
    const variants = findExercises(slugs);
    if (!variants.length) return null;
    return (
      <section class="variants">
        <h2>{heading}</h2>
        <div class="workouts-wrapper-grid">
          {variants.map(({ slug, name }) => (
            <button type="button" key={slug} disabled={this.sidePanel} onClick={() => this.openVariant(slug)}>
              <kv-workout-card lowerLabel={name} image={exerciseImageUrl(slug)} />
            </button>
          ))}
        </div>
      </section>
    );
  }
}
