import { CueAudio, loadMediaPipePose, systemClock, VoDoveVezida } from '../../packages/pose-library';
import { AI_AUDIO_BASE_URL, DEFAULT_AI_VOICE_ID } from '../media/ai-audio-folder';

/** The build copies the detector's files there. */
const DETECTOR_FOLDER = '/pose-detector/';

/** The one pose library of the application. Its detector loads on first use, and stays. */
export const poseLibrary = new VoDoveVezida({
  loadDetector: () => loadMediaPipePose(DETECTOR_FOLDER),
  clock: systemClock,
  sounds: new CueAudio(),
  voice: { baseUrl: AI_AUDIO_BASE_URL, voiceId: DEFAULT_AI_VOICE_ID },
});
