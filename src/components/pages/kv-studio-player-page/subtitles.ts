import { translate } from '../../../global/translations/translate';
import { presentPopover } from '../../../global/ui/popover';

export interface LanguageOption {
  displayName: string;
  /** The track's language code. */
  value: string;
  /** The language's name, by which the options are sorted. */
  locale: string;
}

interface Track {
  label: string;
  language: string;
  mode: TextTrackMode;
}

/** No track has this language. */
const NO_SUBTITLES = 'off';

/** Shows the track of exactly that language, and no other. */
export function showSubtitles(tracks: Track[], language: string): void {
  for (const track of tracks) track.mode = track.language === language ? 'showing' : 'disabled';
}

export const subtitleOptions = (tracks: Omit<Track, 'mode'>[]): LanguageOption[] =>
  tracks
    .map(({ label, language }) => ({ displayName: label, value: language, locale: translate(language.split('-')[0]) }))
    .sort((a, b) => a.locale.localeCompare(b.locale));

/** Resolves to the language that the member chose; to nothing after a tap outside. */
export async function pickSubtitles(tracks: Track[], tap: MouseEvent): Promise<string | undefined> {
  const off = { displayName: translate('SUBTITLES_OFF'), value: NO_SUBTITLES, locale: '' };
  const kvLanguageOptions = [off, ...subtitleOptions(tracks)];
  const language = tracks.find(({ mode }) => mode === 'showing')?.language ?? NO_SUBTITLES;
  return presentPopover<string>(
    'kv-language',
    { kvLanguageOptions, language },
    { event: tap, backdropDismiss: true, dismissOnSelect: true, side: 'left', alignment: 'start' },
  );
}
