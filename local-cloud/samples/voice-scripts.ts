/*
 * Seeds the sample voice scripts of the aiAudio collection, together with the recordings at hand.
 * A fixed list and the phrases of the assessments are turned into documents keyed by path, which
 * collect in one map. Recordings found in the bucket are uploaded along the way under the path
 * from buildAiAudioPath, and the documents are written last, in a single call.
 */
import { buildAiAudioPath } from '../../src/global/ai-audio/ai-audio-item';
import { DEFAULT_AI_VOICE_ID } from '../../src/global/media/ai-audio-folder';
import type { Cloud } from '../cloud';
import { readContent } from '../content/read-content';
import { writeDocuments } from '../documents';
import { assessmentPhrases } from '../voices/assessment-phrases';

interface SampleScript {
  filename: string;
  useType: string;
  script: string;
  /** A trainer's cue with the same words, which serves as its file. */
  cue?: string;
  /**
   * Keyed by language code; becomes a subcollection, not a field of the script.
   */
  translations?: Record<string, string>;
}

const SCRIPTS: SampleScript[] = [
  {
    filename: 'sample-take-a-break.mp3',
    useType: 'assessments',
    script: 'Take a break',
    cue: 'take-break',
    translations: { de: 'Mach eine Pause', es: 'Tómate un descanso' },
  },
  {
    filename: 'sample-congratulations.mp3',
    useType: 'assessments',
    script: 'Congratulations, you did it!',
    cue: 'congrats',
  },
  {
    filename: 'sample-change-sides.mp3',
    useType: 'assessment-exercises',
    script: 'Change sides',
    cue: 'change',
    translations: { de: 'Seite wechseln' },
  },
  {
    filename: 'sample-last-round.mp3',
    useType: 'assessment-exercises',
    script: 'This is your last round',
    cue: 'last-round',
  },
  { filename: 'sample-stand-tall.mp3', useType: 'assessment-exercises', script: 'Stand tall and look ahead' },
];

/** Five scripts, of which two are translated and one has not been spoken yet, and those of the sample assessments. */
export async function seedVoiceScripts({ firestore, bucket }: Cloud): Promise<void> {
  const documents = new Map<string, object>();
  // Taking cue and translations out here keeps both from the stored record, which gets only the
  // rest.
  for (const { cue, translations = {}, ...fields } of SCRIPTS) {
    const id = fields.filename.replace('.mp3', '');
    const record = { ...fields, id, voiceId: DEFAULT_AI_VOICE_ID, slug: null };
    documents.set(`aiAudio/${id}`, record);
    for (const [language, script] of Object.entries(translations)) {
      documents.set(`aiAudio/${id}/translations/${language}`, { language, script });
    }
    // Without a cue this stays undefined and nothing is uploaded, so 'Stand tall and look ahead'
    // gets a document without a recording.
    const recording = cue && (await bucket.find(`voices/en/lumi/${cue}.mp3`));
    if (recording) bucket.upload(buildAiAudioPath({ ...record, language: 'en' }), recording);
  }
  for (const [path, script] of Object.entries(assessmentPhrases(readContent().documents))) {
    // The editors show the recordings that belong to one assessment or exercise.
    const [useType, slug, id] = path.split('/');
    // A path needs three parts, as in useType/slug/id; a shorter one is skipped, since it has no
    // id to store it under.
    if (!id) continue;
    const record = { id, filename: `${id}.mp3`, useType, slug, script, voiceId: DEFAULT_AI_VOICE_ID };
    documents.set(`aiAudio/${id}`, record);
    const recording = await bucket.find(`ai-audio/${path}.mp3`);
    if (recording) bucket.upload(buildAiAudioPath({ ...record, language: 'en' }), recording);
  }
  await writeDocuments(firestore, documents);
}
