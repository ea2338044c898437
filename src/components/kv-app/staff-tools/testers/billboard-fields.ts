/*
 * Describes the fields of an announcement slide for the form, and applies one entered text to a
 * slide. The slide passed in is not changed: the caller gets a new one, or the same object when
 * the text is refused.
 */
import { type FeatureAnnouncement, versionToNumber } from '../../../../global/user-doc/feature-announcements';

export type BillboardField = keyof FeatureAnnouncement;

/**
 * The form shows the fields in this order.
 */
export const BILLBOARD_FIELDS: { field: BillboardField; label: string; explanation: string }[] = [
  { field: 'title', label: 'Title', explanation: 'Shows at the top (required)' },
  { field: 'subtitle', label: 'Subtitle', explanation: 'Shows below title (optional)' },
  { field: 'backgroundImage', label: 'Background Image URL', explanation: 'Shows behind text (optional)' },
  { field: 'featureImage', label: 'Feature Image URL', explanation: 'Shows below text, in foreground (optional)' },
  {
    field: 'timestampMillis',
    label: 'Timestamp (metadata)',
    explanation: "Won't show until after this timestamp. Used for content releases. (timestamp or version - not both)",
  },
  {
    field: 'version',
    label: 'Version (metadata)',
    explanation:
      "Enter version as 10.2.0 - it'll be converted into a number for you. Won't show unless the version downloaded is after this version number. Used for new feature releases. (timestamp or version - not both)",
  },
];

/** The slide with what was entered. It is announced by a time or by a version, so each takes the other's place. */
export function withField(
  slide: FeatureAnnouncement,
  field: BillboardField,
  text?: string | null,
): FeatureAnnouncement {
  // Empty input does not clear a field; the earlier value stays.
  if (!text) return slide;
  // Other fields are stored as typed; the two that go on from here need a number.
  if (field !== 'timestampMillis' && field !== 'version') return { ...slide, [field]: text };
  // By the spec, "10.2.0" becomes 100200.
  const number = field === 'version' ? versionToNumber(text) : Number(text);
  // "v11" would be copied as no version at all.
  if (!Number.isFinite(number)) return slide;
  // Both are taken out before one goes back in. A slide with a timestampMillis that gets the
  // version "10.2.0" ends with version 100200 and no timestampMillis key at all.
  const { timestampMillis: _time, version: _version, ...others } = slide;
  return { ...others, [field]: number };
}
