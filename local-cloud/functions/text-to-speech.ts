import { readFile } from 'node:fs/promises';
import { buildAiAudioPath } from '../../src/global/ai-audio/ai-audio-item';
import { contentTypeOf } from '../server/file-types';
import { callable, Refusal } from './cloud-function';

const TONES = new URL('../voices/en/lumi/beep-change.mp3', import.meta.url);
const MOST_WORDS = 100;

/** The name of one folder or file, so that the path stays where its other parts say. */
const isName = (text: unknown): text is string => typeof text === 'string' && /^(?!\.+$)[^/\\]+$/.test(text);

/** Two short tones for each word. The frames of an MP3 file can be strung together, without the tag before them. */
async function soundOf(script: string): Promise<Buffer> {
  const tones = await readFile(TONES);
  const words = Math.min(script.trim().split(/\s+/).length, MOST_WORDS);
  return Buffer.concat(Array(words).fill(tones.subarray(tones.indexOf(0xff))));
}

/** In place of the speech service: stores a sound as long as the script, where the script's file belongs. */
export const textToSpeech = callable(
  async ({ script, language, voiceId, useType, slug, filename }, caller, { bucket }) => {
    if (!caller.isStaff) throw new Refusal('permission-denied', 'Only staff have scripts spoken.');
    if (typeof script !== 'string' || !script.trim()) throw new Refusal('invalid-argument', 'There is no script.');
    if (!isName(language) || !isName(voiceId) || !isName(useType) || !isName(filename) || (slug && !isName(slug))) {
      throw new Refusal(
        'invalid-argument',
        'A file needs a language, a voice, a data type and a name, each without "/".',
      );
    }
    const assetFilePath = buildAiAudioPath({ language, voiceId, useType, filename, slug: isName(slug) ? slug : null });
    bucket.upload(assetFilePath, { body: await soundOf(script), contentType: contentTypeOf('sound.mp3') });
    return { assetFilePath };
  },
);
