/*
 * Draws the middle of the player: name, clip, timer, the card of the next item, round counter and
 * pulse. The player's state is held as one object, and the functions below the class derive their
 * parts from that snapshot alone, without touching the component. Parts that don't apply are left
 * out, and the keys let the others keep their elements meanwhile. Sideways swipes on the stage
 * dispatch the previous or the next exercise, whose result comes back through the same snapshot.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { previousExercise, skipExercise } from '../../../../actions/workout-player';
import { translate } from '../../../../global/translations/translate';
import { initialWorkoutPlayerState, type WorkoutPlayerSliceState } from '../../../../reducers/workout-player';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { followWorkout } from '../follow-workout';
import { exerciseHint, isRepExercise, showsCircuitCounter } from '../player-rules';
import { onSwipes } from './swipes';

/** What the member follows from across the room: the name, the clip, the timer and what comes next. */
@Component({ tag: 'kv-player-stage', styleUrl: 'kv-player-stage.css' })
export class KvPlayerStage {
  @Element() el!: HTMLElement;

  /** The camera's picture lies behind, in place of the clip. */
  @Prop() live = false;

  /**
   * Begins with the reducer's initial state, so that render has a complete object even before a
   * snapshot has arrived.
   */
  @State() workoutPlayer: WorkoutPlayerSliceState = initialWorkoutPlayerState();

  skipExercise!: Dispatched<typeof skipExercise>;
  previousExercise!: Dispatched<typeof previousExercise>;

  private releaseStore?: () => void;
  private stopSwipes?: () => void;

  connectedCallback() {
    // Has to come before the swipes: onSwipes is handed these two functions as values, and they
    // exist only once this call has put them on the component.
    appStore.mapDispatchToProps(this, { skipExercise, previousExercise });
    this.releaseStore = followWorkout(this, (workoutPlayer) => ({ workoutPlayer }));
    // Here and not on the whole page: the playlist and the volume are dragged sideways too.
    this.stopSwipes = onSwipes(this.el, this.previousExercise, this.skipExercise);
  }

  /**
   * Moving the element within the document disconnects and connects it again, so both are released
   * here and set up anew in connectedCallback.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.stopSwipes?.();
  }

  render() {
    const { live, workoutPlayer } = this;
    // Worked out once for both the card and the status text, so that the two agree. The card is
    // hidden from screen readers, which get the same words from the status text.
    const next = nextUp(workoutPlayer);
    return (
      <Host class={{ 'is-live': live }}>
        {renderName(workoutPlayer)}
        {!live && (
          <kv-video
            key="video"
            poster={workoutPlayer.currentVideoPoster ?? undefined}
            videoURL={workoutPlayer.currentVideoURL ?? undefined}
            workoutPlaying={!!workoutPlayer.isPlaying}
          />
        )}
        {renderTimer(workoutPlayer)}
        {next && renderNextCard(next, workoutPlayer, live)}
        {renderCircuitCounter(workoutPlayer)}
        <kv-watch-heartbeat key="heartbeat" />
        {/* Always there: screen readers speak what changes in it. */}
        <p key="next-name" class="kv-visually-hidden" role="status">
          {next && `${next.heading} ${next.name ?? ''}`}
        </p>
      </Host>
    );
  }
}

/** Tells the styles how much has to fit, in letters. */
function lengths(name: string | null | undefined) {
  // "Push-ups left" splits into 4, 3 and 4 letters, which gives --letters 13 and --longest-word 4.
  // A missing or empty name gives 1 for both, so neither is ever 0.
  const words = (name ?? '').split(/[\s-]/).map(({ length }) => length);
  return { '--letters': String(name?.length || 1), '--longest-word': String(Math.max(1, ...words)) };
}

/**
 * The container is kept by its key and is a polite live region, so a changed name or hint is
 * spoken once the screen reader has finished its sentence.
 */
function renderName(workoutPlayer: WorkoutPlayerSliceState) {
  const { workoutStarted, exerciseName, workoutName } = workoutPlayer;
  const name = workoutStarted ? exerciseName : workoutName;
  const hint = exerciseHint(workoutPlayer);
  return (
    <div key="name" class="exercise-name" aria-live="polite">
      <h1 style={lengths(name)}>{name}</h1>
      {hint && <span class="hint">{translate(hint)}</span>}
    </div>
  );
}

function renderTimer(workoutPlayer: WorkoutPlayerSliceState) {
  const { exerciseReps, exerciseTime, exerciseTotalTime, isTimerReset, timerColor, timerType } = workoutPlayer;
  // The phase label is nested in the timer's block, so it disappears along with the arc.
  if (timerType === 'lead-out') return undefined;
  // Undefined means that the arc shows seconds. A missing number of repetitions therefore becomes
  // 0 and not undefined, or the arc would fall back to the time. With 12 repetitions both value
  // and maxValue are 12, so nothing counts down.
  const reps = isRepExercise(workoutPlayer) ? (exerciseReps ?? 0) : undefined;
  return (
    <div key="timer" class="timer">
      <div id="kv-progress-arc">
        <kv-progress-arc
          class={{ 'rep-pulse': reps !== undefined }}
          value={reps ?? exerciseTime ?? undefined}
          maxValue={reps ?? exerciseTotalTime ?? undefined}
          label={reps === undefined ? undefined : translate('REP', reps)}
          color={timerColor ?? undefined}
          resetTimer={!!isTimerReset}
          mainStrokeWidth={4.5}
          backgroundStrokeWidth={4.5}
        />
      </div>
      {renderPhase(workoutPlayer)}
    </div>
  );
}

function renderPhase({ isWarmUp, isCooldown, currentWarmup, warmUpCount }: WorkoutPlayerSliceState) {
  // The warm-up wins if both flags are set. Outside both phases the falsy isCooldown itself is
  // returned, for which nothing is drawn.
  if (isWarmUp) {
    const text = translate('WARM_UP_OF', { current: currentWarmup ?? 0, total: warmUpCount ?? 0 });
    return <span class="phase is-warm-up">{text}</span>;
  }
  return isCooldown && <span class="phase is-cooldown">{translate('COOLDOWN')}</span>;
}

/** During the seconds in which what comes next is announced. */
function nextUp(player: WorkoutPlayerSliceState) {
  // The cool-down comes first: if both flags are set, its first exercise is announced and not the
  // ordinary next one.
  if (player.showCooldownNext) {
    const { firstCooldownExerciseName: name, firstCooldownExerciseImage: image } = player;
    return { heading: translate('COOLDOWN_NEXT'), name, image };
  }
  // Undefined removes the card and empties the status text, while the status element itself stays.
  if (!player.showNextExercise) return undefined;
  return { heading: translate('NEXT_COLON'), name: player.nextExerciseName, image: player.nextExerciseImage };
}

type Next = NonNullable<ReturnType<typeof nextUp>>;

/**
 * The lengths are those of the next name, not of the current one in the heading. Null from the
 * store is turned into undefined, which leaves the property unset.
 */
function renderNextCard({ heading, name, image }: Next, { timerColor }: WorkoutPlayerSliceState, live: boolean) {
  return (
    <kv-player-next-exercise-card
      key="next"
      aria-hidden="true"
      class={{ 'live-next-exercise': live }}
      style={lengths(name)}
      nextText={heading}
      name={name ?? undefined}
      image={image ?? undefined}
      color={timerColor ?? undefined}
    />
  );
}

/**
 * With currentCircuit 2 and circuitCount 3 the text reads 2/3. Whether it is shown at all is
 * decided by showsCircuitCounter.
 */
function renderCircuitCounter(workoutPlayer: WorkoutPlayerSliceState) {
  if (!showsCircuitCounter(workoutPlayer)) return undefined;
  return (
    <div key="circuit" class="circuit-counter kv-figure">
      <ion-icon name="repeat" role="img" aria-label={translate('ROUND', 1)} />
      {`${workoutPlayer.currentCircuit}/${workoutPlayer.circuitCount}`}
    </div>
  );
}
