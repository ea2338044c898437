/** The sections of the exercise editor. They show the document and report changes. */
import { h } from '@stencil/core';
import { kvApi } from '../../../../global/content/content-client';
import type { ExerciseDoc } from '../../../../global/content-administration/exercise-doc';
import { deployment } from '../../../../global/deployment/deployment';
import { isWebAddress } from '../../../../global/routing/address';
import { askForText } from '../../../../global/ui/ask-for-text';
import { bodyPartKeys, careAreaKeys, exercisePositionKeys, slugsToExerciseOptions } from '../../../../packages/kv-api';
import { renderRemoveButton } from '../../../shared/lists/reorder-list/reorder-list';
import { asOptions } from '../kit/editor-parts';
import { ChoicesRow, FormSection, LinkRow, RowGroup, SelectField, TextRow, TickRow } from '../kit/fields';
import { editExerciseList } from './edit-exercise-list';

/** What was made in a dialog names the record from before it. */
type Change = (fields: ExerciseDoc, madeFrom: ExerciseDoc) => unknown;

const CATEGORIES = asOptions(['barre', 'cardio', 'core', 'lower', 'pilates', 'pt', 'stretch', 'upper', 'yoga']);
const CLASSIFICATIONS = asOptions(['kids', 'standard', 'pt'] as const);
/**
 * Pairs each label with its index: 0 is Low Impact, 1 Easy, 2 Normal and 3 Hard. The document
 * stores the number, so reordering the labels or inserting one before the end would change what
 * stored exercises mean.
 */
const DIFFICULTIES = [...['Low Impact', 'Easy', 'Normal', 'Hard'].entries()];

/**
 * Ties a form field to one key of the document. With it, bind('isQuiet') gives the current value
 * and a handler that calls change({ isQuiet: true }, doc) when ticked. The field name types both,
 * so a control can't report a value of another field's type.
 */
const binding =
  (doc: ExerciseDoc, change: Change) =>
  <Field extends keyof ExerciseDoc>(field: Field) => ({
    value: doc[field],
    // Reports just the one field, with the document that this render showed as the record it was
    // made from. The result of change is dropped, so a handler doesn't wait for a write.
    onChange: (value: ExerciseDoc[Field]) => void change({ [field]: value }, doc),
  });

export function renderDetails(doc: ExerciseDoc, change: Change) {
  const bind = binding(doc, change);
  return [
    <FormSection title="Details">
      <SelectField label="Exercise Category" options={CATEGORIES} {...bind('category')} />
      <SelectField label="Classification" options={CLASSIFICATIONS} {...bind('classification')} />
      <SelectField label="Difficulty" options={DIFFICULTIES} {...bind('difficulty')} />
    </FormSection>,
    <FormSection title="Attributes">
      <RowGroup>
        <TickRow label="Active" {...bind('isActive')} />
        <TickRow label="Low Impact" {...bind('isLowImpact')} />
        <TickRow label="High Impact" {...bind('isHighImpact')} />
        <TickRow label="Pushup" {...bind('isPushup')} />
        <TickRow label="Quiet" {...bind('isQuiet')} />
      </RowGroup>
    </FormSection>,
    <FormSection title="Good for warmup/cooldown?">
      <RowGroup>
        <TickRow label="Warmup" {...bind('isWarmup')} />
        <TickRow label="Cooldown" {...bind('isCooldown')} />
      </RowGroup>
    </FormSection>,
  ];
}

/**
 * Avoidance areas and care areas offer the same keys but are stored in separate fields, so a
 * choice in one leaves the other alone.
 */
export function renderBodyAreas(doc: ExerciseDoc, change: Change) {
  const bind = binding(doc, change);
  return (
    <FormSection title="Body Areas">
      <ChoicesRow label="Avoidance Areas" options={asOptions(careAreaKeys)} {...bind('avoidanceAreas')} />
      <ChoicesRow label="Body Parts" options={asOptions(bodyPartKeys)} {...bind('bodyPart')} />
      <ChoicesRow label="Care Area" options={asOptions(careAreaKeys)} {...bind('careArea')} />
      <ChoicesRow label="Stance" options={asOptions(exercisePositionKeys)} {...bind('stance')} />
    </FormSection>
  );
}

/** The harder or the easier exercises. One that isn't deployed shows by its slug. */
export function renderVariations(kind: 'progression' | 'regression', doc: ExerciseDoc, change: Change) {
  // The kind leads to two fields of the document: for 'progression' the slugs are in
  // progressionExercises and the description in progressions. Renaming a kind would therefore read
  // and write other fields.
  const title = kind === 'progression' ? 'Progression' : 'Regression';
  // Without "as const" the type would be a plain string, which can't index the document.
  const field = `${kind}Exercises` as const;
  const edit = async () => {
    // The dialog works on exercises with options, while the document holds bare slugs, so the list
    // is converted on the way in and reduced to slugs on the way out.
    const entries = await editExerciseList(slugsToExerciseOptions(doc[field]), `${kind} exercises`);
    // Cancelling gives nothing and changes nothing. An emptied list is still truthy, so removing
    // the last exercise is reported as []. The document passed along is the one from before the
    // dialog opened.
    if (entries) change({ [field]: entries.map(({ slug }) => slug) }, doc);
  };
  return (
    <FormSection title={`${title}s`}>
      <TextRow
        label={`${title} Description`}
        placeholder={`Add Details about the ${kind} exercises and how to use them`}
        {...binding(doc, change)(`${kind}s`)}
      />
      <LinkRow label={`${title} Exercises`} onClick={edit}>
        <ion-icon slot="end" name="pencil" size="small" color="danger" aria-hidden="true" />
      </LinkRow>
      {doc[field]?.map((slug) => (
        <kv-exercise-item exercise={kvApi.exercises?.data.find((item) => item.slug === slug) ?? { slug, name: slug }} />
      ))}
    </FormSection>
  );
}

/**
 * The keys are also the names of the document's fields, and renderTextList uses them to read and
 * to report.
 */
const TEXT_LISTS = {
  aliases: { title: 'Aliases', noun: 'Alias' },
  links: { title: 'Links', noun: 'Link' },
};

/**
 * Shows one list of texts with a remove button for each and a row that asks for another. Both
 * actions report the whole new list, not the single text. A link becomes an anchor just when
 * isWebAddress accepts it; otherwise it appears as plain text.
 */
export function renderTextList(field: keyof typeof TEXT_LISTS, doc: ExerciseDoc, change: Change) {
  const { title, noun } = TEXT_LISTS[field];
  // A document without the field counts as an empty list. The array is not changed in place,
  // because the document goes along with each change as the record it was made from.
  const texts = doc[field] ?? [];
  const add = async () => {
    const text = await askForText({ header: `Add New ${noun}` }, { placeholder: noun }, 'Create');
    // A dialog that returns no text adds nothing. Otherwise the text goes to the end: ['plank']
    // and 'hover' become ['plank', 'hover'].
    if (text) change({ [field]: [...texts, text] }, doc);
  };
  // Removal goes by position, so of two equal texts just the tapped one disappears.
  return (
    <FormSection title={title}>
      {texts.map((text, index) => (
        <ion-item class="text-row">
          {renderRemoveButton(text, () => change({ [field]: texts.filter((_, position) => position !== index) }, doc))}
          <ion-label class="ion-text-wrap">
            {field === 'links' && isWebAddress(text) ? (
              <a href={text} target="_blank" rel="noopener noreferrer">
                {text}
              </a>
            ) : (
              text
            )}
          </ion-label>
        </ion-item>
      ))}
      <LinkRow label={`+ Add ${noun}`} onClick={add} />
    </FormSection>
  );
}

/**
 * Each voice has a full recording and a cue, told apart by the suffix alone. For the slug 'squat',
 * the second entry leads to voices/en/lumi/squat-cue.mp3.
 */
const VOICE_FILES = [
  { title: 'Lumi Audio', voice: 'lumi', suffix: '' },
  { title: 'Lumi Cue', voice: 'lumi', suffix: '-cue' },
  { title: 'Orvik Audio', voice: 'orvik', suffix: '' },
  { title: 'Orvik Cue', voice: 'orvik', suffix: '-cue' },
];

/**
 * Takes nothing but the slug, so changing the slug points all four players at other files. While
 * there is no slug, no file name is built; otherwise the path would contain the word "undefined".
 */
export const renderEnglishAudio = ({ slug }: ExerciseDoc) => (
  <FormSection title="English Audio">
    {VOICE_FILES.map(({ title, voice, suffix }) => (
      <gcs-audio-item
        gcsBucket={deployment.assetsBucket}
        gcsAudioFilename={slug && `voices/en/${voice}/${slug}${suffix}.mp3`}
        audioTitle={title}
      />
    ))}
  </FormSection>
);
