import type { AiAudioItem } from '../../../../../global/ai-audio/ai-audio-item';

const valuesOf = ({ voiceId, useType, language }: AiAudioItem): string[] =>
  [voiceId, useType, language].flatMap((value) => value || []);

/** Every voice, use and language that occurs, once. */
export const chipsOf = (items: readonly AiAudioItem[]): string[] => [...new Set(items.flatMap(valuesOf))];

/** Selected chips are alternatives; without any, everything is shown. */
export const filterByChips = (items: readonly AiAudioItem[], selected: readonly string[]): readonly AiAudioItem[] =>
  selected.length ? items.filter((item) => valuesOf(item).some((value) => selected.includes(value))) : items;
