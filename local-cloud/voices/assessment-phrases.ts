/*
 * Builds a table from file path to spoken sentence, out of two fixed lists and the content
 * documents. The fixed lines come first, then a welcome for each assessment, then name,
 * instruction and length for each exercise. The keys carry neither the voice's folder nor a file
 * extension, which the caller has to add.
 */
import type { readContent } from '../content/read-content';

const SETUP = {
  'welcome-screen': 'All you need is some room to move.',
  'optional-equipment': 'Have the equipment on the screen at hand, if you like.',
  'volume-screen': 'Turn up the volume until you can hear me from a few steps away.',
  'video-screen': 'Allow the camera, so that I can count for you. The picture stays on your device.',
  'camera-setup-screen': 'Stand your device upright, facing the place where you will move.',
  'enter-frame': 'Now face me, and step back until I can see all of you.',
  'enter-frame-troubleshooting':
    'I need to see you from head to toe, facing me. Step further back, or switch on more light.',
};

const RUN = {
  'first-exercise': 'First exercise:',
  'next-exercise': 'Next exercise:',
  'final-exercise': 'Final exercise:',
  begin: 'Begin!',
  'motivation-1': 'Looking good. Keep going!',
  'motivation-2': 'Nice and steady.',
  'motivation-3': 'You can do this!',
  'halfway-there': 'Halfway there.',
  '10-seconds-left': 'Ten seconds left.',
  'assessment-complete': 'Assessment complete. Well done!',
};

/** What is said before and during the sample assessments, by the file's path below a voice's folder. */
export function assessmentPhrases(content: ReturnType<typeof readContent>['documents']): Record<string, string> {
  // The slug of an assessment exercise is looked up as the id of an ordinary exercise, whose
  // description supplies the instruction.
  const descriptionOf = (slug: string) => String(content.exercises.find(({ id }) => id === slug)?.description);
  // Exercises of equal length repeat a key with the same text, so one entry remains. Of a
  // description only the first sentence is spoken: "Stand tall. Breathe out." gives "Stand tall.",
  // as the lookbehind leaves the full stop in place.
  return Object.fromEntries([
    ...Object.entries(SETUP).map(([name, text]) => [`assessments/fa-${name}`, text]),
    ...Object.entries(RUN).map(([name, text]) => [`assessment-exercises/fa-${name}`, text]),
    ...content.assessments.map(({ id, name }) => [`assessments/${id}/fa-welcome-${id}`, `Welcome to the ${name}.`]),
    ...content.assessmentExercises.flatMap(({ id, name, defaultExerciseLength: length }) => [
      [`assessment-exercises/${id}/fa-ex-name-${id}`, name],
      [`assessment-exercises/${id}/fa-ex-instructions-${id}`, descriptionOf(id).split(/(?<=[.!?])\s/)[0]],
      [`assessment-exercises/fa-${length}-seconds`, `${length} seconds.`],
    ]),
  ]);
}
