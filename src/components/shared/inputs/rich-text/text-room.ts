/** A document of the database holds 1 MiB. What its rich texts leave of that is for its other fields. */
export const RICH_TEXT_BYTES = 850_000;

export const bytesOf = (text = ''): number => new TextEncoder().encode(text).length;

/** How large the text of one language may be, beside those of the others in the same document. */
export const roomFor = (language: string, texts: Record<string, string | undefined>): number =>
  Object.entries(texts).reduce(
    (room, [other, text]) => (other === language ? room : room - bytesOf(text)),
    RICH_TEXT_BYTES,
  );
