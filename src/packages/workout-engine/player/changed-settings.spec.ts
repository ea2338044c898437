/*
 * Changes settings while a workout is paused and checks where the member is afterwards. `pausedAt`
 * plays a seeded workout up to a wanted item, `placeOf` takes down the place, and the tables say
 * which changes keep it, begin the item again or lead back to the start. The later tests cover
 * which pose length wins and countdown styles that make no sound.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { WorkoutRecord, WorkoutSettings } from '../records';
import { exercises } from '../testing/sample-workout';
import { Diary, seededRandom } from './testing/diary';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Paused twelve seconds into the first item at which `isThere` holds. */
async function pausedAt(
  record: Partial<WorkoutRecord>,
  isThere: (diary: Diary) => boolean | undefined,
  settings: Partial<WorkoutSettings> = {},
) {
  // The seed makes the shuffled order the same in every run. Settings of the single test come last
  // and override these.
  const diary = new Diary(
    { shouldShuffleExercises: true, userCircuitRounds: 3, userWorkoutLength: 15, ...settings },
    { random: seededRandom() },
  );
  // The string is spread into eight slugs, one per letter. A record with exercises of its own
  // replaces them.
  await diary.load({ exercises: exercises(...'abcdefgh'), ...record });
  diary.player.play();
  // The loop has no limit of its own, so `isThere` must come true at some point of the workout.
  while (!isThere(diary)) diary.wait(1);
  // Twelve seconds in, the timer no longer shows its first value, so staying in place can be told
  // from beginning again.
  diary.wait(12);
  diary.player.pause();
  return diary;
}

function placeOf({ player }: Diary) {
  // The state record is the player's own and changes as it plays. Taking the values out keeps the
  // former place; a kept reference would be compared with itself.
  const { exerciseName, exerciseTime, currentCircuit, nextExerciseName } = player.workoutPlayerState;
  return { exerciseName, exerciseTime, currentCircuit, nextExerciseName };
}

const CIRCUIT = { timingStyle: 'circuit' };
const atC = ({ player }: Diary) => player.currentExercise().slug === 'c';
/**
 * `c` comes once in every round, so the round has to be checked as well.
 */
const inRound3 = (diary: Diary) => atC(diary) && diary.player.currentExercise().currentCircuit === 3;
/**
 * The `break` in the list gives each round a rest that belongs to the workout itself.
 */
const INTERVALS = { ...CIRCUIT, exercises: exercises('a', 'b', 'c', 'break') };
const inLast = ({ player }: Diary) => player.workoutPlayerState.isLastExercise;
const onBreak = ({ player }: Diary) => player.onBreak;
const coolingDown = ({ player }: Diary) => player.currentExercise().isWorkoutCooldown;

describe('settings saved in the middle of a workout', () => {
  it.each<[string, Partial<WorkoutRecord>, Parameters<typeof pausedAt>[1], Partial<WorkoutSettings>]>([
    ['a voice in round 3', CIRCUIT, inRound3, { trainerVoice: 'orvik' }],
    ['rest breaks in round 3', CIRCUIT, inRound3, { shouldPlayRestBreaks: false }],
    ['rest breaks where rounds have a rest of their own', INTERVALS, inRound3, { shouldPlayRestBreaks: false }],
    ['a sound at the end of seven minutes', { slug: 'seven-abs' }, inLast, { countdownAudioStyle: 'beeps' }],
    ['cool-downs that have begun', CIRCUIT, coolingDown, { shouldPerformCooldown: false }],
  ])('leave the member where they are: %s', async (_name, record, isThere, changes) => {
    const diary = await pausedAt(record, isThere);
    const place = placeOf(diary);
    diary.player.updateWorkoutSettings(changes);
    expect(placeOf(diary)).toEqual(place);
    // Playing on shows that the renewed playlist still leads to an end, and that the end is logged
    // just once.
    diary.playToTheEnd();
    expect(diary.logs).toHaveLength(1);
  });

  // The number is the time the timer must show afterwards: 5 for the usual transition, 15 for the
  // newly chosen one. A rest break starts again at its own 30, whatever the transition.
  it.each<[string, Parameters<typeof pausedAt>[1], Partial<WorkoutSettings>, number]>([
    ['a sound', atC, { countdownAudioStyle: 'beeps' }, 5],
    ['a transition', atC, { leadInBreakSeconds: 15 }, 15],
    ['a transition during a rest break', onBreak, { leadInBreakSeconds: 15 }, 30],
  ])('begin the item again where minutes are counted: %s', async (_name, isThere, changes, exerciseTime) => {
    const diary = await pausedAt({}, isThere);
    const place = placeOf(diary);
    // The spy is set after the pause, so only calls made by the change of settings count.
    const stopAudio = vi.spyOn(diary.player, 'stopAudio');
    diary.player.updateWorkoutSettings(changes);
    expect(placeOf(diary)).toEqual({ ...place, exerciseTime });
    // The sentence that was paused would go on beside the new one.
    expect(stopAudio).toHaveBeenCalled();
  });

  it.each<[string, Partial<WorkoutRecord>, Parameters<typeof pausedAt>[1], Partial<WorkoutSettings>, string]>([
    ['no warm-ups', {}, atC, { shouldPerformWarmUp: false }, 'A'],
    ['no warm-ups during a rest break', {}, onBreak, { shouldPerformWarmUp: false }, 'A'],
    ['no warm-ups in round 3', CIRCUIT, inRound3, { shouldPerformWarmUp: false }, 'A'],
    ['another order', {}, atC, { shouldShuffleExercises: false }, 'A'],
  ])('lead to the first item: %s', async (_name, record, isThere, changes, exerciseName) => {
    const diary = await pausedAt(record, isThere);
    const { player } = diary;
    player.updateWorkoutSettings(changes);
    // Index 0 with the five seconds of a transition on the timer means a fresh start, not merely a
    // move to another item.
    expect(player.workoutPlayerState).toMatchObject({ currentExerciseIndex: 0, exerciseTime: 5, exerciseName });
  });

  it.each<[string, Partial<WorkoutRecord>, number | undefined]>([
    ['into its round', CIRCUIT, 2],
    ['to the next exercise', {}, undefined],
  ])('lead from a break that is switched off %s', async (_name, record, currentCircuit) => {
    const diary = await pausedAt(record, ({ player }) => player.currentExercise().isBreak());
    // Read before the change, while the break still names the exercise behind it. Afterwards that
    // exercise must be the current one.
    const { nextExerciseName } = placeOf(diary);
    diary.player.updateWorkoutSettings({ shouldPlayRestBreaks: false });
    expect(placeOf(diary)).toMatchObject({ exerciseName: nextExerciseName, currentCircuit, exerciseTime: 5 });
  });
});

describe('the pose length of a yoga workout', () => {
  // What the settings show and what the last timer of the exercise really uses are compared
  // together, as both must follow the same choice.
  const shownAndPlayed = ({ player }: Diary) => [
    player.workoutPlayerState.workoutSettings.poseLength,
    player.currentExercise().secondsList?.at(-1)?.maxSeconds,
  ];

  it('outlasts the stored one, until the member chooses that', async () => {
    const diary = new Diary({ poseLength: 20 });
    await diary.load({ category: 'yoga', defaultExerciseLength: 40 });
    // The stored 20 is sent along with another change. That doesn't count as a choice, so the
    // workout's 40 stays until `setPoseLength` is called.
    diary.player.updateWorkoutSettings({ poseLength: 20, userYogaRounds: 1 });
    expect(shownAndPlayed(diary)).toEqual([40, 40]);
    diary.player.setPoseLength(20);
    expect(shownAndPlayed(diary)).toEqual([20, 20]);
  });

  it('is not handed on to the next workout', async () => {
    const diary = new Diary({ poseLength: 25 });
    await diary.load({ category: 'yoga', defaultExerciseLength: 40 });
    await diary.player.setWorkoutLength(2);
    // This record brings no length, so the stored 25 must return; 40 would be a remnant of the
    // workout before.
    await diary.load({ category: 'yoga' });
    expect(shownAndPlayed(diary)).toEqual([25, 25]);
  });
});

it.each([null, 'whistle'])('the countdown style %s counts nothing down', async (style) => {
  // The cast lets values through that the type of the setting forbids.
  const diary = new Diary({ countdownAudioStyle: style as never });
  await diary.load({}, 2);
  diary.playToTheEnd();
  expect(diary.lines.join()).not.toMatch(/countdown|beep/);
});
