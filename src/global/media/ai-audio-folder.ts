import { assetsBaseUrl, deployment } from '../deployment/deployment';

/** The public address of the spoken files, without a slash at its end. */
export const AI_AUDIO_BASE_URL = `${assetsBaseUrl}/ai-audio`;

/** The voice of every new recording. */
export const DEFAULT_AI_VOICE_ID = `elevenlabs-${deployment.aiVoiceId}`;
