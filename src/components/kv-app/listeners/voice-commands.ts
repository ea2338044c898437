import type { Thunk } from '../../../actions/thunk';
import { endWorkout, pauseWorkout, playWorkout, previousExercise, skipExercise } from '../../../actions/workout-player';
import { kvApi } from '../../../global/content/content-client';

/** What browsers have of speech recognition; the standard library doesn't name it yet. */
interface SpeechRecogniser {
  continuous: boolean;
  lang: string;
  maxAlternatives: number;
  onresult: ((event: { resultIndex: number; results: ArrayLike<ArrayLike<{ transcript: string }>> }) => void) | null;
  onend: (() => void) | null;
  onerror: ((event: { error: string }) => void) | null;
  start(): void;
  abort(): void;
}

declare global {
  interface Window {
    SpeechRecognition?: new () => SpeechRecogniser;
    webkitSpeechRecognition?: new () => SpeechRecogniser;
  }
}

interface VoiceCommand {
  phrases: string[];
  run: () => Thunk<unknown>;
}

/** The music's code is fetched when it is first called for, and so stays out of the application's start. */
const music = (verb: 'playMusic' | 'pauseMusic' | 'skipMusic') => (): Thunk<Promise<void>> => async (dispatch) => {
  const thunks = await import('../../../actions/music');
  await dispatch(thunks[verb]());
};

/** What members can say while they exercise. "Weight" is how "wait" is often heard. */
const VOICE_COMMANDS: VoiceCommand[] = [
  { phrases: ['play music', 'play song'], run: music('playMusic') },
  { phrases: ['pause music', 'stop music'], run: music('pauseMusic') },
  { phrases: ['skip music', 'next music', 'skip song', 'skip this song', 'next song'], run: music('skipMusic') },
  { phrases: ['skip', 'next'], run: skipExercise },
  { phrases: ['previous', 'back', 'go back'], run: previousExercise },
  {
    phrases: ['pause', 'wait', 'weight', 'break', 'stop', 'hold on', 'pause exercise', 'rest'],
    run: pauseWorkout,
  },
  { phrases: ['play', 'resume', 'start', 'continue', 'keep going', 'ready'], run: playWorkout },
  { phrases: ['stop workout', 'quit', 'end workout'], run: endWorkout },
];

/** Browsers stop listening after a silence; this long after that we listen again. */
const RESTART_DELAY_MS = 1000;

let recogniser: SpeechRecogniser | undefined;

/** Listens for commands. Only members of the beta can switch it on. */
export const startVoiceCommands = (): Thunk => (dispatch, getState) => {
  // Two players can follow each other: the first one's recogniser would go on listening.
  dispatch(stopVoiceCommands());
  if (!getState().localSettings.voiceCommandsEnabled || kvApi?.env !== 'beta') return;
  const Recogniser = window.SpeechRecognition ?? window.webkitSpeechRecognition;
  if (!Recogniser) return;

  const current = new Recogniser();
  recogniser = current;
  current.continuous = true;
  current.lang = 'en-US';
  current.maxAlternatives = 5;
  current.onresult = ({ results, resultIndex }) => {
    const heard = Array.from(results[resultIndex], ({ transcript }) => transcript);
    console.debug('heard', heard);
    const command = findVoiceCommand(heard);
    if (command) dispatch(command.run());
  };
  current.onerror = ({ error }) => {
    console.debug('speech recognition', error);
    // Without a permission there is no use in asking again every second.
    if (['not-allowed', 'service-not-allowed'].includes(error) && recogniser === current) recogniser = undefined;
  };
  current.onend = () => {
    setTimeout(() => {
      if (recogniser === current) current.start();
    }, RESTART_DELAY_MS);
  };
  current.start();
};

export const stopVoiceCommands = (): Thunk => () => {
  const current = recogniser;
  recogniser = undefined;
  current?.abort();
};

/** The command of the likeliest thing heard that is one. */
export function findVoiceCommand(heard: string[]): VoiceCommand | undefined {
  for (const transcript of heard) {
    const phrase = transcript.trim().toLowerCase();
    const command = VOICE_COMMANDS.find(({ phrases }) => phrases.includes(phrase));
    if (command) return command;
  }
  return undefined;
}
