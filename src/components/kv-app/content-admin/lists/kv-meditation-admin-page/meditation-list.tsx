/*
 * Tells the shared content list how meditations are listened to, edited, pictured and played. It
 * is an object of settings and callbacks. The list hands each callback a row, and most of them
 * build on its slug, which names the editor's address, the pictures and the audio file.
 */
import { h } from '@stencil/core';
import { listenEnglishMeditationDocs } from '../../../../../global/content-administration/docs-by-type';
import {
  MEDITATION_AUDIO_BASE_URL,
  MEDITATION_DEFAULTS,
} from '../../../../../global/content-administration/meditation-doc';
import { contentImageUrl } from '../../../../../global/workouts/images';
import { editorPath, openEditor } from '../../kit/open-editor';
import { openRowTranslations } from '../../translations/open-translation-editor';
import { type ListKind, translationsButton } from '../kv-content-list/list-kind';

export const MEDITATION_LIST: ListKind = {
  dataType: 'meditations',
  listen: listenEnglishMeditationDocs,
  firstEnvironment: 'all',
  // No row means a new meditation. The defaults are spread first, so its `customKeys` holds just
  // the given customer, whatever the defaults say.
  edit: (row, customer) =>
    openEditor(
      'kv-edit-meditation',
      { meditation: row ?? { ...MEDITATION_DEFAULTS, customKeys: [customer] } },
      { address: editorPath('meditations', row?.slug), backdropDismiss: true },
    ),
  leadingButtons: [translationsButton((row) => openRowTranslations('meditations', row))],
  renderPictures: ({ slug = '' }) => [
    <img class="card-picture" src={contentImageUrl(slug, 'workouts')} alt="" loading="lazy" />,
    <kv-background-image-inspector slug={slug} />,
  ],
  // The `!!` turns a missing or zero timestamp into `false`, which JSX leaves out, where a bare 0
  // would be printed.
  renderNote: ({ releaseTimestamp }) =>
    !!releaseTimestamp && `, released ${new Date(releaseTimestamp).toLocaleDateString()}`,
  // A <source> element would go on playing the file of a slug that has been changed.
  renderExtra: ({ name, language, slug }) => (
    // biome-ignore lint/a11y/useMediaCaption: a meditation has no text track
    <audio controls preload="none" aria-label={name} src={`${MEDITATION_AUDIO_BASE_URL}/${language}/${slug}.mp3`}>
      Your browser does not support the audio element.
    </audio>
  ),
};
